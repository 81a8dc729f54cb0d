import type { OverModalsProps } from './OverModals';

/** In a browser the overlays lie above the modals anyway. */
export const OverModals = ({ children }: OverModalsProps) => children;

export const OverlayOutlet = () => null;
