import type { ReactNode } from 'react';

/** Changes nothing on phones. In a browser, it prepares a text for a translation of the page. */
export const makeTranslationSafe = (children: ReactNode): ReactNode => children;
