import { use, useSyncExternalStore } from 'react';
import { Keyboard, Platform, type KeyboardEvent } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboardContext } from './IsAboveKeyboardContext';

/** iOS reports a movement of the keyboard before it begins, but Android only afterwards. */
const EVENT_MOMENT = Platform.OS === 'ios' ? 'Will' : 'Did';

/**
 * The height of the open keyboard, or 0. While the keyboard moves, this is already its new height, but
 * `Keyboard.metrics()` still has the old one.
 */
let keyboardHeight = 0;
const listeners = new Set<(event: KeyboardEvent) => void>();

function setKeyboardHeight(height: number, event: KeyboardEvent): void {
  keyboardHeight = height;
  listeners.forEach((listener) => listener(event));
}
Keyboard.addListener(`keyboard${EVENT_MOMENT}Show`, (event) =>
  setKeyboardHeight(event.endCoordinates.height, event),
);
Keyboard.addListener(`keyboard${EVENT_MOMENT}Hide`, (event) => setKeyboardHeight(0, event));

/** Calls the listener when the keyboard opens, closes or changes its height. Returns a cleanup function. */
function subscribe(listener: (event: KeyboardEvent) => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    // There is no listener only while Android restarts the app's user interface. The restart closes the keyboard
    // without an event.
    if (listeners.size === 0) keyboardHeight = 0;
  };
}

/**
 * Like `subscribe`. Also animates the change that `onChange` makes to the layout, at the same speed as the keyboard.
 */
const subscribeAndMoveWithKeyboard = (onChange: () => void) =>
  subscribe((event) => {
    Keyboard.scheduleLayoutAnimation(event);
    onChange();
  });

/** True while the on-screen keyboard is open. */
export const useKeyboardShown = (): boolean => useSyncExternalStore(subscribe, () => keyboardHeight > 0);

/** Returns how many points of a screen's content the keyboard covers. */
export function useKeyboardOverlap(): number {
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0;
  const isAboveKeyboard = use(IsAboveKeyboardContext);
  const height = useSyncExternalStore(subscribeAndMoveWithKeyboard, () => keyboardHeight);
  if (isAboveKeyboard) return 0;
  // The content ends above the free space at the lower edge of the screen (`bottomInset`). Only on iOS does the height
  // of the keyboard include this space.
  const overlap = Platform.OS === 'ios' ? height - bottomInset : height;
  // A floating keyboard covers nothing, and its overlap can be negative.
  return Math.max(overlap, 0);
}
