/*
 * Turns a finished estimate into one set of event fields and sends the same set under one event
 * name to two analytics channels. Cash estimates stop before anything is built.
 */
import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { logToAirbridgeAndBraze } from '@/core/analytics/logAction';
import { logEvent } from '@/integrations/firebase/firebaseService';

import type { ServiceBuyType } from './types';

const { ADINSTALLMENT, CASH, INSTALLMENT, LEASE, RENT } = BUY_TYPES_PARAMS;

const PAY_TYPE_NAMES: Record<Exclude<ServiceBuyType, typeof CASH>, string> = {
  [ADINSTALLMENT]: '카드할부',
  [INSTALLMENT]: '할부',
  [LEASE]: '리스',
  [RENT]: '렌트',
};
const EVENT_NAME = 'estimate_complete';

type Estimate = { buy_type?: ServiceBuyType; from?: string; [eventField: string]: unknown };

/** Reports a finished estimate to analytics. Estimates with the buy type `CASH` are not reported. */
export function estimateEndEvent({ buy_type, from, ...eventFields }: Estimate): void {
  if (buy_type === CASH) return;
  const payType = buy_type === undefined ? undefined : PAY_TYPE_NAMES[buy_type];
  const fields = Object.entries({ payType, from, ...eventFields });
  // Only undefined is dropped, so null, 0 and false are still sent. As `eventFields` is spread
  // last, a `payType` key in it would replace the name looked up above.
  const data = Object.fromEntries(fields.filter(([, value]) => value !== undefined));
  logToAirbridgeAndBraze(EVENT_NAME, data);
  void logEvent(EVENT_NAME, data);
}
