import type { ReactNode } from 'react';

/** Only pages in a browser have landmarks. */
export const MainLandmark = ({ children }: { children: ReactNode }) => children;
