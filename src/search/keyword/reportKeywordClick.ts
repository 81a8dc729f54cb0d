import { logAction } from '@/core/analytics/logAction';

/** Reports a tap on a button of the keyword search, or on a button that opens this search. */
export const reportKeywordClick = (action: string, from: string | undefined) =>
  logAction('keywordsearch_click', action, { from });
