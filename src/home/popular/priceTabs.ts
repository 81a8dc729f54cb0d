import type { PriceRange } from '@/cars/buyTypes';
import { POPULAR_PRICE_RANGE } from '@/core/navigation/tabRoutes';

/** The step from one bucket to the next, in 만원. */
export const POPULAR_PRICE_RANCE_INTERVAL = 20;
/** Won in one 만원. */
export const POPULAR_PRICE_RANGE_UNIT = 10_000;

/** A tab's monthly payment in 만원, as routes carry it. */
export const minOfTab = (index: number) => POPULAR_PRICE_RANCE_INTERVAL * (index + 1);

/** A tab's monthly payment in won, as the store and the server know it. */
export const bucketOfTab = (index: number) => (minOfTab(index) * POPULAR_PRICE_RANGE_UNIT) as PriceRange;

/** The tab that a payment in 만원 falls into. A link may name any amount, or no number at all. */
export function tabOfMin(min?: number | string): number {
  const index = Math.floor(Number(min) / POPULAR_PRICE_RANCE_INTERVAL) - 1;
  return index > 0 ? Math.min(index, POPULAR_PRICE_RANGE.length - 1) : 0;
}
