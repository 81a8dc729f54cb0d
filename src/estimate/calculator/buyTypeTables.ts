/** The ways to buy a car, in the order of the calculator's tabs. The servers use other numbers: `BUY_TYPES_PARAMS`. */
export const CALCULATOR_BUY_TYPES = { ADINSTALLMENT: 0, INSTALLMENT: 1, RENT: 2, LEASE: 3, CASH: 4 } as const;

export type CalculatorBuyType = (typeof CALCULATOR_BUY_TYPES)[keyof typeof CALCULATOR_BUY_TYPES];

/** The buy types with conditions that the user can select, such as the term. Cash has none. */
export type FinancedBuyType = Exclude<CalculatorBuyType, typeof CALCULATOR_BUY_TYPES.CASH>;

export const CALCULATOR_BUY_TYPES_KOR: Record<CalculatorBuyType, string> = {
  0: '카드 할부',
  1: '할부',
  2: '렌트',
  3: '리스',
  4: '일시불',
};

/** The values of the route parameter `payType`. */
export const PAY_TYPE_ROUTE_PARAMS = {
  0: 'adInstallment',
  1: 'installment',
  2: 'rent',
  3: 'lease',
  4: 'cash',
} as const satisfies Record<CalculatorBuyType, string>;

/** The field of `EstimateCalculatorState` that contains the conditions of the buy type. Cash has no such field. */
export const BUY_TYPES_ENG = {
  0: 'advertise',
  1: 'installment',
  2: 'rent',
  3: 'lease',
  4: 'cash',
} as const satisfies Record<CalculatorBuyType, string>;

/** The part of an analytics event's name that names the tab, such as "lease" in "estimate_lease_term_click". */
export const tabEventName: Record<FinancedBuyType, string> = {
  0: 'card_installment',
  1: 'installment',
  2: 'rent',
  3: 'lease',
};

/** What the buyer pays at the start. A deposit is paid back at the end of the contract, an advance is not. */
export const UP_FRONT_PAYMENTS: Record<FinancedBuyType, keyof typeof UP_FRONT_PAYMENTS_KOR> = {
  0: 'advance',
  1: 'advance',
  2: 'deposit',
  3: 'deposit',
};
export const UP_FRONT_PAYMENTS_KOR = { advance: '선납금', deposit: '보증금' };

export const RENT_AGE_TYPE = { minimum: 21, standard: 26 } as const;
