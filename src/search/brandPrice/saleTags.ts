import { CAR_STATUS_TYPE as STATE } from '@/core/config/constants';
import type { TagTheme } from '@/ui/cards/TagChip';

export const CAR_STATUS_TAG_THEME: Readonly<
  Record<number, { tagName: string; theme: TagTheme } | undefined>
> = {
  [STATE.releasingSoon]: { tagName: '출시예정', theme: 'hazyBlue' },
  [STATE.preOrder]: { tagName: '사전예약', theme: 'hazyBlue' },
  [STATE.needingToWait]: { tagName: '대기필요', theme: 'hazyRed' },
  [STATE.soldoutBeforeDiscontinued]: { tagName: '단종 전 완판', theme: 'hazyGrey' },
  [STATE.discontinued]: { tagName: '단종', theme: 'hazyGrey' },
  [STATE.temporarilyStopSelling]: { tagName: '판매일시중단', theme: 'hazyGrey' },
  [STATE.manufacturerSales]: { tagName: '제조사판매', theme: 'hazyGrey' },
  [STATE.smallQuantity]: { tagName: '소량재고', theme: 'hazyRed' },
};

/** The server's number for a waiting time that nobody knows. */
const UNDECIDED_MONTHS = 77;

/** The tag that tells how long a buyer waits for an electric car. */
export function getEVCarSaleStatus(months?: number | null): { theme: TagTheme; name: string } | undefined {
  if (typeof months !== 'number' || months > UNDECIDED_MONTHS) return undefined;
  if (months === 0) return { theme: 'highlightRed', name: '즉시출고' };
  if (months === UNDECIDED_MONTHS) return { theme: 'highlightBlue', name: '대기 미정' };
  return { theme: 'highlightBlue', name: `대기 ${months}개월` };
}
