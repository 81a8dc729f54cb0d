import { CAR_STATUS_TYPE as STATE, type CarStatus } from '@/core/config/constants';

type SaleStateLook = {
  tagClass: 'upcoming' | 'onSale' | 'ended';
  hasRating: boolean;
  hasTag: boolean;
  amount: 'undecided' | 'list' | 'discounted';
  /** A greyed price has no discount rate beside it. */
  isGreyed: boolean;
};

const UPCOMING = { tagClass: 'upcoming', hasRating: false, hasTag: true } as const;
const ON_SALE: SaleStateLook = {
  tagClass: 'onSale',
  hasRating: true,
  hasTag: true,
  amount: 'discounted',
  isGreyed: false,
};
const ENDED: SaleStateLook = { ...ON_SALE, tagClass: 'ended', amount: 'list', isGreyed: true };
const UNLABELLED: SaleStateLook = { ...ON_SALE, amount: 'list' };

const LOOKS: Record<number, SaleStateLook | undefined> = {
  [STATE.releasingSoon]: { ...UPCOMING, amount: 'undecided', isGreyed: true },
  [STATE.preOrder]: { ...UPCOMING, amount: 'list', isGreyed: false },
  [STATE.sale]: { ...ON_SALE, hasTag: false },
  [STATE.needingToWait]: ON_SALE,
  [STATE.soldoutBeforeDiscontinued]: ENDED,
  [STATE.discontinued]: ENDED,
  [STATE.temporarilyStopSelling]: ENDED,
  [STATE.carryOverDiscount]: UNLABELLED,
  [STATE.manufacturerSales]: ENDED,
  [STATE.smallQuantity]: ON_SALE,
  [STATE.discontinedOldModel]: ENDED,
} satisfies Record<CarStatus, SaleStateLook>;

/** How cards show a car in this sale state. The rows of `CarList` have price rules of their own. */
export const getSaleStateLook = (statusNum?: number) => LOOKS[statusNum ?? 0] ?? UNLABELLED;
