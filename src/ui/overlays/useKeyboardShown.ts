import { useEffect, useState } from 'react';
import { Keyboard, Platform } from 'react-native';

const when = Platform.OS === 'ios' ? 'Will' : 'Did';

/** Whether the software keyboard is up. */
export function useKeyboardShown(): boolean {
  const [isShown, setIsShown] = useState(false);

  useEffect(() => {
    const listeners = [
      Keyboard.addListener(`keyboard${when}Show`, () => setIsShown(true)),
      Keyboard.addListener(`keyboard${when}Hide`, () => setIsShown(false)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);

  return isShown;
}
