import { convertNumToKrw } from '@/core/format';

type Price = number | string | null | undefined;

/** If a price is not fixed yet, the server sends a single digit or nothing in its place. */
export const isPriceKnown = (won: Price) => Number(won) >= 10;

/** Returns a text such as "2,392~3,811", in units of 10,000 won. Undefined if a price is not fixed yet. */
export function formatPriceRange(min: Price, max: Price): string | undefined {
  if (!isPriceKnown(min) || !isPriceKnown(max)) return undefined;
  const lowest = convertNumToKrw(Number(min));
  const highest = convertNumToKrw(Number(max));
  return lowest === highest ? lowest : `${lowest}~${highest}`;
}
