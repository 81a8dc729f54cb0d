import type { Car } from '../cars/catalogue';
import { getFinanceOffers, type BuyType, type FinanceConditions } from '../cars/money';

export const PAY_TYPE = { card: 0, cash: 1, instalment: 2, lease: 3, rent: 4 } as const;

/** The ways to buy a car from a dealer, by their number in requests. All but cash need a finance company. */
export const PAY_TYPES: Record<number, { name: string; financing?: BuyType } | undefined> = {
  [PAY_TYPE.cash]: { name: '현금' },
  [PAY_TYPE.instalment]: { name: '할부', financing: 'instalment' },
  [PAY_TYPE.lease]: { name: '리스', financing: 'lease' },
  [PAY_TYPE.rent]: { name: '렌트', financing: 'rent' },
};

/** The monthly payment of the cheapest offer. It is 0 for cash, and if no company makes an offer. */
export function getLowestMonthlyPay(
  car: Car,
  payType: number,
  conditions: Omit<FinanceConditions, 'buyType'>,
): number {
  const buyType = PAY_TYPES[payType]?.financing;
  return (buyType && getFinanceOffers(car, { ...conditions, buyType })[0]?.monthlyPay) || 0;
}
