import type { ReactNode } from 'react';

/** Changes nothing on phones. In a browser it keeps React working while the page is translated. */
export const makeTranslationSafe = (children: ReactNode): ReactNode => children;
