import { useEffect } from 'react';

import { isWeb } from '@/core/config/platformFlags';

/** Modals may overlap: the page scrolls again once the last one has closed. */
let lockCount = 0;

/** Keeps the browser's page behind a modal from scrolling. Phones need no help with that. */
export function useScrollLock(isLocked: boolean): void {
  useEffect(() => {
    if (!isWeb || !isLocked) return;
    lockCount += 1;
    document.body.style.overflow = 'hidden';
    return () => {
      lockCount -= 1;
      if (lockCount === 0) document.body.style.overflow = 'auto';
    };
  }, [isLocked]);
}
