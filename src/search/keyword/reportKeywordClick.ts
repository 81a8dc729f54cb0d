import { sendLogEvent } from '@/core/analytics/eventLog';

/** Reports a tap on a control of the keyword search, or on the way to it. */
export const reportKeywordClick = (action: string, from: string | undefined) =>
  sendLogEvent({ airbridge: 'keywordsearch_click' }, { airbridge: { action, from } });
