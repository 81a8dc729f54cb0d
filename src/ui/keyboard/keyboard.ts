import { use, useSyncExternalStore } from 'react';
import { Keyboard, Platform, type KeyboardEvent } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboardContext } from './IsAboveKeyboardContext';

/** iOS reports each movement of the keyboard before it begins. Android reports it only when the keyboard has moved. */
const EVENT_MOMENT = Platform.OS === 'ios' ? 'Will' : 'Did';

/**
 * The height that the keyboard has after its current movement, or 0 if it is closed then. So a screen that opens during
 * the movement has the right size at once. `Keyboard.metrics()` changes only when the keyboard has stopped.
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

/** Calls the listener when the keyboard opens, closes or changes its height. Returns a function that removes it. */
function subscribe(listener: (event: KeyboardEvent) => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    // If no component listens any more, Android has restarted the app's user interface. That closes the keyboard
    // without an event.
    if (listeners.size === 0) keyboardHeight = 0;
  };
}

/** Like `subscribe`, but the layout of the listening component also changes with the same animation as the keyboard. */
const subscribeToKeyboardWithAnimation = (onChange: () => void) =>
  subscribe((event) => {
    Keyboard.scheduleLayoutAnimation(event);
    onChange();
  });

/** True while the on-screen keyboard is open. */
export const useKeyboardShown = (): boolean => useSyncExternalStore(subscribe, () => keyboardHeight > 0);

/**
 * Returns how many points of the screen the keyboard covers. Screens end above the safe area at the lower edge, so the
 * part of the keyboard in that area doesn't count.
 */
export function useKeyboardOverlap(): number {
  const bottomInset = use(SafeAreaInsetsContext)?.bottom ?? 0;
  const isAboveKeyboard = use(IsAboveKeyboardContext);
  const height = useSyncExternalStore(subscribeToKeyboardWithAnimation, () => keyboardHeight);
  if (isAboveKeyboard) return 0;
  // On iOS the height of the keyboard includes this safe area, but not on Android.
  const overlap = Platform.OS === 'ios' ? height - bottomInset : height;
  // A floating keyboard covers nothing, and its overlap can be negative.
  return Math.max(overlap, 0);
}
