import { CAR_STATUS_TYPE as STATE, type CarStatus } from '@/core/config/constants';

/** What a card shows of a car in a certain sale state. */
type SaleStateDisplay = {
  tagClass: 'upcoming' | 'onSale' | 'ended';
  hasRating: boolean;
  hasTag: boolean;
  shownPrice: 'undecided' | 'list' | 'discounted';
  /** If true, the price is grey and the discount rate is hidden. */
  isGreyed: boolean;
};

const UPCOMING = { tagClass: 'upcoming', hasRating: false, hasTag: true } as const;
const ON_SALE: SaleStateDisplay = {
  tagClass: 'onSale',
  hasRating: true,
  hasTag: true,
  shownPrice: 'discounted',
  isGreyed: false,
};
const ENDED: SaleStateDisplay = { ...ON_SALE, tagClass: 'ended', shownPrice: 'list', isGreyed: true };
const UNLABELLED: SaleStateDisplay = { ...ON_SALE, shownPrice: 'list' };

const DISPLAY_BY_STATE: Record<number, SaleStateDisplay | undefined> = {
  [STATE.releasingSoon]: { ...UPCOMING, shownPrice: 'undecided', isGreyed: true },
  [STATE.preOrder]: { ...UPCOMING, shownPrice: 'list', isGreyed: false },
  [STATE.sale]: { ...ON_SALE, hasTag: false },
  [STATE.needingToWait]: ON_SALE,
  [STATE.soldoutBeforeDiscontinued]: ENDED,
  [STATE.discontinued]: ENDED,
  [STATE.temporarilyStopSelling]: ENDED,
  [STATE.carryOverDiscount]: UNLABELLED,
  [STATE.manufacturerSales]: ENDED,
  [STATE.smallQuantity]: ON_SALE,
  [STATE.discontinedOldModel]: ENDED,
} satisfies Record<CarStatus, SaleStateDisplay>;

/**
 * Returns what a card shows of a car in this sale state. The rows of `CarList` have other rules: see `CarListPrice`.
 */
export const getSaleStateDisplay = (statusNum?: number) => DISPLAY_BY_STATE[statusNum ?? 0] ?? UNLABELLED;
