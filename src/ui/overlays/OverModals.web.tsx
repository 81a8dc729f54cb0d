import { useLayoutEffect } from 'react';

import type { OverModalsProps } from './OverModals';

let openModals = 0;

export const hasOpenModal = (): boolean => openModals > 0;

/** In a browser the overlays lie above the modals anyway. */
export const OverModals = ({ children }: OverModalsProps) => children;

export function OverlayOutlet() {
  useLayoutEffect(() => {
    openModals += 1;
    return () => {
      openModals -= 1;
    };
  }, []);
  return null;
}
