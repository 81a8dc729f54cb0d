import { convertNumToKrw } from '@/core/format';

import type { VehicleItemInterface } from './types';

/** For a price that is not fixed yet the server sends a single digit. */
export const isPriceKnown = (won: number) => won >= 10;

/** What a model year costs; nothing while a price of it is not fixed. */
export function getPriceRange({
  min_price,
  max_price,
  grade_count,
}: Pick<VehicleItemInterface, 'min_price' | 'max_price' | 'grade_count'>): string | undefined {
  if (!isPriceKnown(min_price) || !isPriceKnown(max_price)) return undefined;
  const highest = `${convertNumToKrw(max_price)}만원`;
  return grade_count === 1 ? highest : `${convertNumToKrw(min_price)}~${highest}`;
}
