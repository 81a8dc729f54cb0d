import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';

const openOverlays = new Set<() => void>();

/** For a modal, which gets the back key instead of the app. */
export const closeOverlays = () => openOverlays.forEach((close) => close());

/** While something is open, Android's back key closes it, and what lies below goes back too. */
export function useBackClose(isOpen: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close);

  useEffect(() => {
    if (!isOpen) return;
    const closeThis = () => closeNow();
    openOverlays.add(closeThis);
    const listener = BackHandler.addEventListener('hardwareBackPress', () => {
      closeThis();
      return false; // The app's own listener goes back.
    });
    return () => {
      openOverlays.delete(closeThis);
      listener.remove();
    };
  }, [isOpen]);
}
