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
const NAME = 'estimate_complete';

type Estimate = { buy_type?: ServiceBuyType; from?: string; [member: string]: unknown };

/** Reports a finished estimate. That of a cash purchase is worked out unasked, and does not count. */
export function estimateEndEvent({ buy_type, from, ...rest }: Estimate): void {
  if (buy_type === CASH) return;
  const payType = buy_type === undefined ? undefined : PAY_TYPE_NAMES[buy_type];
  const members = Object.entries({ payType, from, ...rest });
  const data = Object.fromEntries(members.filter(([, value]) => value !== undefined));
  logToAirbridgeAndBraze(NAME, data);
  void logEvent(NAME, data);
}
