import { use, useSyncExternalStore } from 'react';
import { Keyboard, Platform, type KeyboardEvent } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboardContext } from './IsAboveKeyboardContext';

/** Android tells of its keyboard only once that has moved. */
const MOMENT = Platform.OS === 'ios' ? 'Will' : 'Did';

/**
 * Of the keyboard as it will stand in a moment. It is the same for all, also for a screen or a sheet that opens while
 * the keyboard moves. `Keyboard.metrics()` changes only once that has come to rest.
 */
let height = 0;
const followers = new Set<(event: KeyboardEvent) => void>();

function move(event: KeyboardEvent, to: number): void {
  height = to;
  followers.forEach((follow) => follow(event));
}
Keyboard.addListener(`keyboard${MOMENT}Show`, (event) => move(event, event.endCoordinates.height));
Keyboard.addListener(`keyboard${MOMENT}Hide`, (event) => move(event, 0));

function watch(follow: (event: KeyboardEvent) => void): () => void {
  followers.add(follow);
  return () => {
    followers.delete(follow);
    // The app's screens have all gone. Android doesn't tell the next ones that the keyboard went with them.
    if (followers.size === 0) height = 0;
  };
}

const slideAlong = (onChange: () => void) =>
  watch((event) => {
    Keyboard.scheduleLayoutAnimation(event);
    onChange();
  });

/** Whether the software keyboard is up. */
export const useKeyboardShown = (): boolean => useSyncExternalStore(watch, () => height > 0);

/** How much of a screen's lower end lies under the keyboard. Screens end above the system's own bar. */
export function useKeyboardOverlap(): number {
  const systemBar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  const isAbove = use(IsAboveKeyboardContext);
  const covered = useSyncExternalStore(slideAlong, () => height);
  if (isAbove) return 0;
  // iOS measures its keyboard from the display's edge, Android from the top of the system's bar. One that floats
  // covers nothing, which on Android is less than that bar.
  return Math.max(Platform.OS === 'ios' ? covered - systemBar : covered, 0);
}
