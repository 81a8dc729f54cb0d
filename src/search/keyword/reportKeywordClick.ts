import { logAction } from '@/core/analytics/logAction';

/** Reports a tap on a control of the keyword search, or on the way to it. */
export const reportKeywordClick = (action: string, from: string | undefined) =>
  logAction('keywordsearch_click', action, { from });
