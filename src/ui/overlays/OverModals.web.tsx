import type { ReactNode } from 'react';

/** In a browser the overlays lie above the modals anyway. */
export const OverModals = ({ children }: { children: ReactNode }) => children;

export const NoticeOutlet = () => null;
