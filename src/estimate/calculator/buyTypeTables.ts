/** The ways to buy, in the order of the calculator's tabs. Its requests number them as `BUY_TYPES_PARAMS` does. */
export const CALCULATOR_BUY_TYPES = { ADINSTALLMENT: 0, INSTALLMENT: 1, RENT: 2, LEASE: 3, CASH: 4 } as const;

export type CalculatorBuyType = (typeof CALCULATOR_BUY_TYPES)[keyof typeof CALCULATOR_BUY_TYPES];

/** Cash has no conditions. */
export type FinancedBuyType = Exclude<CalculatorBuyType, typeof CALCULATOR_BUY_TYPES.CASH>;

export const CALCULATOR_BUY_TYPES_KOR: Record<CalculatorBuyType, string> = {
  0: '카드 할부',
  1: '할부',
  2: '렌트',
  3: '리스',
  4: '일시불',
};

/** The `payType` of routes. */
export const PAY_TYPE_WORDS = {
  0: 'adInstallment',
  1: 'installment',
  2: 'rent',
  3: 'lease',
  4: 'cash',
} as const satisfies Record<CalculatorBuyType, string>;

/** Where the store keeps the conditions of each. Cash has none. */
export const BUY_TYPES_ENG = {
  0: 'advertise',
  1: 'installment',
  2: 'rent',
  3: 'lease',
  4: 'cash',
} as const satisfies Record<CalculatorBuyType, string>;

/** The part of an event's name that tells its tab. */
export const tabEventName: Record<FinancedBuyType, string> = {
  0: 'card_installment',
  1: 'installment',
  2: 'rent',
  3: 'lease',
};

/** What is paid at the start. Only a deposit is paid back. */
export const UP_FRONT: Record<FinancedBuyType, keyof typeof UP_FRONT_KOR> = {
  0: 'advance',
  1: 'advance',
  2: 'deposit',
  3: 'deposit',
};
export const UP_FRONT_KOR = { advance: '선납금', deposit: '보증금' };

export const RENT_AGE_TYPE = { minimum: 21, standard: 26 } as const;
