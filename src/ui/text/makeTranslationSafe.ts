import type { ReactNode } from 'react';

/**
 * Changes nothing on phones. In `makeTranslationSafe.web.ts`, it prepares a text for browsers that translate the page.
 */
export const makeTranslationSafe = (children: ReactNode): ReactNode => children;
