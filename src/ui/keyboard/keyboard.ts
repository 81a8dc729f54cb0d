import { useEffect, useState } from 'react';
import { Keyboard, Platform } from 'react-native';

/** Whether the software keyboard is up. */
export function useKeyboardShown(): boolean {
  const [isShown, setIsShown] = useState(false);

  useEffect(() => {
    const when = Platform.OS === 'ios' ? 'Will' : 'Did';
    const listeners = [
      Keyboard.addListener(`keyboard${when}Show`, () => setIsShown(true)),
      Keyboard.addListener(`keyboard${when}Hide`, () => setIsShown(false)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);

  return isShown;
}

/** The height of the open keyboard on the given system; 0 on every other. */
export function useKeyboardHeightOn(system: 'ios' | 'android'): number {
  const [height, setHeight] = useState(0);

  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', ({ endCoordinates }) => setHeight(endCoordinates.height)),
      Keyboard.addListener('keyboardDidHide', () => setHeight(0)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);

  return Platform.OS === system ? height : 0;
}

export const useKeyboardHeight = (): [number] => [useKeyboardHeightOn('ios')];
