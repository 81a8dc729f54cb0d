/** The monthly payments of the home screen's price tabs, in won. */
export const PRICE_RANGES = {
  TWENTY: 200000,
  FOURTY: 400000,
  SIXTY: 600000,
  EIGHTY: 800000,
  HUNDRED: 1000000,
} as const;

/** The servers' numbers. The tabs of the estimate calculator count differently. */
export const BUY_TYPES_PARAMS = { ADINSTALLMENT: 0, CASH: 1, INSTALLMENT: 2, LEASE: 3, RENT: 4 } as const;

const { INSTALLMENT, LEASE, RENT } = BUY_TYPES_PARAMS;

/** Those that the lists have a monthly price for. */
export const BUY_TYPES = { INSTALLMENT, LEASE, RENT } as const;

export type PriceRange = (typeof PRICE_RANGES)[keyof typeof PRICE_RANGES];
export type BuyType = (typeof BUY_TYPES)[keyof typeof BUY_TYPES];

export const BUY_TYPES_KOR: Record<BuyType, string> = { 2: '할부', 3: '리스', 4: '렌트' };

type Notes = Partial<Record<BuyType, string>> & { STANDARD: string };

const STANDARD = '선납금 30%, 60개월 기준';

export const BUY_TYPES_DESC: Notes = {
  3: '월 납입료에 세금이 포함됩니다.',
  4: '월 납입료에 보험료 및 세금이 포함됩니다.',
  STANDARD,
};

export const BUY_TYPES_DESC_SHORT: Notes = {
  3: '월 납입료에 세금 포함',
  4: '월 납입료에 보험료 및 세금 포함',
  STANDARD,
};
