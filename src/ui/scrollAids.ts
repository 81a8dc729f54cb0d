import { useEffect, useRef, useState } from 'react';
import { Keyboard, Platform, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

/** Which way the content last moved: 'up' as the user reads on. At the top it is always 'up'. */
export function useScrollDirection() {
  const [direction, setDirection] = useState<'up' | 'down'>('up');
  const previous = useRef(0);

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    const { y } = nativeEvent.contentOffset;
    if (y <= 0) setDirection('up');
    else if (y !== previous.current) setDirection(y > previous.current ? 'up' : 'down');
    previous.current = y;
  }

  return { direction, onScroll };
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

/** False during the first drawing, true from then on. */
export function useIsMounted(): boolean {
  const [isMounted, setIsMounted] = useState(false);
  // eslint-disable-next-line react-hooks/set-state-in-effect -- Callers want the second drawing.
  useEffect(() => setIsMounted(true), []);
  return isMounted;
}
