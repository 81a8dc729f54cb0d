/** The home screen has a price tab for each of these monthly payments, in won. */
export const PRICE_RANGES = {
  TWENTY: 200000,
  FOURTY: 400000,
  SIXTY: 600000,
  EIGHTY: 800000,
  HUNDRED: 1000000,
} as const;

/** The ways to buy a car, as requests number them. The calculator's tabs have other numbers: see `buyTypeTables.ts`. */
export const BUY_TYPES_PARAMS = { ADINSTALLMENT: 0, CASH: 1, INSTALLMENT: 2, LEASE: 3, RENT: 4 } as const;

const { INSTALLMENT, LEASE, RENT } = BUY_TYPES_PARAMS;

/** The ways to buy that the user can choose in a price tab of the home screen. */
export const BUY_TYPES = { INSTALLMENT, LEASE, RENT } as const;

export type PriceRange = (typeof PRICE_RANGES)[keyof typeof PRICE_RANGES];
export type BuyType = (typeof BUY_TYPES)[keyof typeof BUY_TYPES];

export const BUY_TYPES_KOR: Record<BuyType, string> = { 2: '할부', 3: '리스', 4: '렌트' };

/**
 * Notes on the monthly prices. `STANDARD` is for all buy types: it names the down payment and the number of months. The
 * other notes say what the price of a single buy type includes.
 */
type PriceNotes = Partial<Record<BuyType, string>> & { STANDARD: string };

const STANDARD = '선납금 30%, 60개월 기준';

export const BUY_TYPES_DESC: PriceNotes = {
  3: '월 납입료에 세금이 포함됩니다.',
  4: '월 납입료에 보험료 및 세금이 포함됩니다.',
  STANDARD,
};

export const BUY_TYPES_DESC_SHORT: PriceNotes = {
  3: '월 납입료에 세금 포함',
  4: '월 납입료에 보험료 및 세금 포함',
  STANDARD,
};
