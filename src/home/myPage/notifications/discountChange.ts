import { convertNumToKrw } from '@/core/format';
import { Colors } from '@/core/theme';

type Won = number | null | undefined;

/**
 * Returns a sentence that compares this month's discount with last month's, and the colour of the sentence. `change` is
 * this month's discount minus last month's.
 */
export function calcDiscountBaseOnLastMonth(discount: Won, change: Won): { info: string; color: string } {
  if (typeof change !== 'number') return { info: '', color: Colors.base.grey600 };
  if (change === 0) return { info: '저번달 할인율과 동일합니다.', color: Colors.base.grey600 };

  const lastMonth = (discount ?? 0) - change;
  const changeInPercent = Math.abs(Math.floor((change * 10000) / lastMonth)) / 100; // With two decimals.
  // Without a discount last month, the change can't be expressed in percent.
  const percentage = lastMonth ? ` (${changeInPercent}%)` : '';
  const amount = `저번달 대비 할인율이 ${convertNumToKrw(Math.abs(change))}만원${percentage}`;
  return change > 0
    ? { info: `${amount} 상승하였습니다.`, color: Colors.primary.blue_kavrin }
    : { info: `${amount} 하락하였습니다.`, color: Colors.primary.red_kavrin };
}
