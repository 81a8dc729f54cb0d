import { convertNumToKrw } from '@/core/format';

type Price = number | string | null | undefined;

/** For a price that is not fixed yet the server sends a single digit, or nothing. */
export const isPriceKnown = (won: Price) => Number(won) >= 10;

/** "2,392~3,811" in units of 10,000 won, or one amount where both ends read the same. Nothing while an end is not fixed. */
export function formatPriceRange(min: Price, max: Price): string | undefined {
  if (!isPriceKnown(min) || !isPriceKnown(max)) return undefined;
  return [...new Set([min, max].map((won) => convertNumToKrw(Number(won))))].join('~');
}
