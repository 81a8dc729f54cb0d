import { CAR_STATUS_TYPE } from '@/core/config/constants';
import { convertNumToKrw } from '@/core/format';
import { isEmpty } from '@/core/utils';

/** An amount in won. It is missing if the server doesn't know it. */
export type Price = number | string | null | undefined;

/** Returns a text such as "3,500만원". Undefined if the price is missing. */
export const formatPrice = (won: Price) => (isEmpty(won) ? undefined : `${convertNumToKrw(Number(won))}만원`);

/** Returns the price after the discount. Undefined if the price is missing. */
export const subtractDiscount = (price: Price, discount: Price) =>
  isEmpty(price) ? undefined : Number(price) - Number(discount ?? 0);

/** If a price is not fixed yet, the server sends a single digit or nothing in its place. */
export const isPriceKnown = (won: Price) => Number(won) >= 10;

/** Returns the list price of a grade for a table. "미정" means that it is not fixed yet, and "-" that it is missing. */
export const formatListPrice = ({ state, price }: { state: number; price: Price }) =>
  state === CAR_STATUS_TYPE.releasingSoon && !isPriceKnown(price) ? '미정' : (formatPrice(price) ?? '-');

/** Returns a text such as "2,392~3,811", in units of 10,000 won. Undefined if a price is not fixed yet. */
export function formatPriceRange(min: Price, max: Price): string | undefined {
  if (!isPriceKnown(min) || !isPriceKnown(max)) return undefined;
  const lowest = convertNumToKrw(Number(min));
  const highest = convertNumToKrw(Number(max));
  return lowest === highest ? lowest : `${lowest}~${highest}`;
}
