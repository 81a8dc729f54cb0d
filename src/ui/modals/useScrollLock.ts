import { useEffect } from 'react';

import { isWeb } from '@/core/config/platformFlags';

/** How many open modals lock the page. The page can scroll again when the last of them has closed. */
let lockCount = 0;

/** Prevents a browser from scrolling the page behind an open modal. */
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
