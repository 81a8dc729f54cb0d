import type { ReactNode } from 'react';

/** For browsers that translate the page. Phones show the texts as they are. */
export const makeTranslationSafe = (children: ReactNode): ReactNode => children;
