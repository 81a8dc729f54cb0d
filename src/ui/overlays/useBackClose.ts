import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

/** While something is open, Android's back key closes it, and the screen below goes back too. */
export function useBackClose(isOpen: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close);

  useEffect(() => {
    if (!isOpen) return;
    const listener = BackHandler.addEventListener('hardwareBackPress', () => {
      closeNow();
      return false; // The app's own listener goes back.
    });
    return () => listener.remove();
  }, [isOpen]);
}
