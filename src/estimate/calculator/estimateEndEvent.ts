import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { logToBoth } from '@/core/analytics/logAction';
import { logEvent } from '@/integrations/firebase/firebaseService';

const PAY_TYPE_NAMES: Record<number, string> = { 0: '카드할부', 2: '할부', 3: '리스', 4: '렌트' };
const NAME = 'estimate_complete';

type Estimate = { buy_type?: number; from?: string; [member: string]: unknown };

/** Reports a finished estimate. That of a cash purchase is worked out unasked, and does not count. */
export function estimateEndEvent({ buy_type, from, ...rest }: Estimate): void {
  if (buy_type === BUY_TYPES_PARAMS.CASH) return;
  const members = Object.entries({ payType: PAY_TYPE_NAMES[buy_type ?? -1], from, ...rest });
  const data = Object.fromEntries(members.filter(([, value]) => value !== undefined));
  logToBoth(NAME, data);
  void logEvent(NAME, data);
}
