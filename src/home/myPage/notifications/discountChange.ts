import { convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';

type Won = number | null | undefined;

/** How a discount compares with last month's. Of an unknown change nothing is said, and no share is taken of nothing. */
export function calcDiscountBaseOnLastMonth(current: Won, change: Won): { info: string; color: string } {
  if (typeof change !== 'number') return { info: '', color: Colors.base.grey600 };
  if (change === 0) return { info: '저번달 할인율과 동일합니다.', color: Colors.base.grey600 };

  const last = (current ?? 0) - change;
  const share = last ? ` (${Math.abs(Math.floor((change * 10000) / last)) / 100}%)` : '';
  const amount = `저번달 대비 할인율이 ${convertNumToKrw(Math.abs(change))}만원${share}`;
  return change > 0
    ? { info: `${amount} 상승하였습니다.`, color: Colors.primary.blue_kavrin }
    : { info: `${amount} 하락하였습니다.`, color: Colors.primary.red_kavrin };
}
