/*
 * Gives cars their sale tags in two ways: a table looks up the tag for a numeric state, and a
 * function turns an electric car's waiting months into a name and a theme.
 */
import { CAR_STATUS_TYPE as STATE } from '@/core/config/constants';
import type { TagTheme } from '@/ui/cards/TagChip';

import { isNumber } from './modelFilters';

/**
 * A state without an entry yields undefined, so the code that reads this table has to cope with a
 * car that gets no tag.
 */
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

export const EV_CAR_SALE_STATUS_TAG_THEME = {
  immediatelyShipping: 'highlightRed',
  waiting: 'highlightBlue',
  undecided: 'highlightBlue',
} as const satisfies Record<string, TagTheme>;

/** The server sends this number of months if the waiting time is not decided yet. */
const UNDECIDED_MONTHS = 77;

/** Returns the tag that shows how long a buyer has to wait for an electric car. */
export function getEVCarSaleStatus(
  waitingMonths?: number | null,
): { theme: TagTheme; name: string } | undefined {
  const { immediatelyShipping, waiting, undecided } = EV_CAR_SALE_STATUS_TAG_THEME;
  // The limit itself passes: 77 goes on to its own case below, while 78 gives no tag.
  if (!isNumber(waitingMonths) || waitingMonths > UNDECIDED_MONTHS) return undefined;
  if (waitingMonths === 0) return { theme: immediatelyShipping, name: '즉시출고' };
  // This has to come before the general case, or 77 would be shown as a wait of 77 months.
  if (waitingMonths === UNDECIDED_MONTHS) return { theme: undecided, name: '대기 미정' };
  return { theme: waiting, name: `대기 ${waitingMonths}개월` };
}
