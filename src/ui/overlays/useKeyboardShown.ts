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
