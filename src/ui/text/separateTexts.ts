import type { ReactNode } from 'react';

/** Only browsers translate the app: see the file for them. */
export const separateTexts = (children: ReactNode): ReactNode => children;
