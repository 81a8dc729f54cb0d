import { useEffect, useEffectEvent } from 'react';

import { navigationRef } from '@/core/navigation/navigation';

/** A browser has no such key, and the Escape key goes to the topmost layer alone. */
export const closeOverlays = () => undefined;

/** While something is open, the browser's back button closes it and goes back. */
export function useBackClose(isOpen: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close);

  useEffect(() => {
    if (!isOpen) return;
    return navigationRef.addListener('state', () => {
      // Only for the browser's buttons: code may open another screen under a dialog that stays.
      if (window.event?.type === 'popstate') closeNow();
    });
  }, [isOpen]);
}
