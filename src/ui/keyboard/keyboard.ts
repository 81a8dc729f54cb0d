import { use, useEffect, useState } from 'react';
import { Keyboard, Platform, type KeyboardEvent } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { IsAboveKeyboard } from './IsAboveKeyboard';

/** Android tells of its keyboard only once that has moved. */
const getMoment = () => (Platform.OS === 'ios' ? 'Will' : 'Did');

/** Whether the software keyboard is up. */
export function useKeyboardShown(): boolean {
  const [isShown, setIsShown] = useState(false);

  useEffect(() => {
    const listeners = [
      Keyboard.addListener(`keyboard${getMoment()}Show`, () => setIsShown(true)),
      Keyboard.addListener(`keyboard${getMoment()}Hide`, () => setIsShown(false)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);

  return isShown;
}

/** How much of a screen's lower end lies under the keyboard. Screens end above the system's own bar. */
export function useKeyboardOverlap(): number {
  const systemBar = use(SafeAreaInsetsContext)?.bottom ?? 0;
  const isAbove = use(IsAboveKeyboard);
  const [height, setHeight] = useState(() => Keyboard.metrics()?.height ?? 0);
  useEffect(() => {
    function move(event: KeyboardEvent, to: number): void {
      Keyboard.scheduleLayoutAnimation(event);
      setHeight(to);
    }
    const listeners = [
      Keyboard.addListener(`keyboard${getMoment()}Show`, (event) => move(event, event.endCoordinates.height)),
      Keyboard.addListener(`keyboard${getMoment()}Hide`, (event) => move(event, 0)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  if (isAbove) return 0;
  // iOS measures its keyboard from the display's edge, Android from the top of the system's bar.
  return Platform.OS === 'ios' ? Math.max(height - systemBar, 0) : height;
}
