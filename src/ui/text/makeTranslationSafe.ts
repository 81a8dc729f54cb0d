import type { ReactNode } from 'react';

/** Changes nothing. Only browsers translate a page: see `makeTranslationSafe.web.ts`. */
export const makeTranslationSafe = (children: ReactNode): ReactNode => children;
