import type { ReactNode } from 'react';

/**
 * Marks the main content of a page for screen readers. Only browsers have such landmarks, so this does nothing here.
 */
export const MainLandmark = ({ children }: { children: ReactNode }) => children;
