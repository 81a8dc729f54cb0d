// A slider has two thumbs, which move between stops. A stop is a value that the user can choose, and `stops` is the
// list of these values from left to right. The position of a thumb is the index of its stop.

/** The price slider has a stop for every 5 million won up to 70 million, and above that one for every 100 million. */
const LOW_PRICE_STEP = 5_000_000;
const LOW_PRICES_END = 70_000_000;
const HIGH_PRICE_STEP = 100_000_000;

/** Creates `count` stops at equal distances. If `count` is negative or NaN, the list is empty. */
const createStops = (first: number, step: number, count: number) =>
  Array.from({ length: Math.max(0, count) || 0 }, (_, index) => first + step * index);

/**
 * The stops of a price slider, in won. Most cars have a low price, so the low stops are closer together. Returns an
 * empty list while the bounds are unknown.
 */
export const getOptionsArray = (minPrice = NaN, maxPrice = NaN): number[] => [
  ...createStops(minPrice, LOW_PRICE_STEP, Math.ceil((LOW_PRICES_END - minPrice) / LOW_PRICE_STEP) + 1),
  ...createStops(HIGH_PRICE_STEP, HIGH_PRICE_STEP, Math.ceil(maxPrice / HIGH_PRICE_STEP)),
];

/**
 * Stops at equal distances from `min` on. The last stop is always `max`, even if it is closer to the stop before it.
 * Otherwise the user could not include the cars with the highest values.
 */
export const getEvenStops = (min: number, max: number, step: number): number[] => [
  // If `min` is a fraction, sums can be slightly wrong, such as 8.299999999999999. Rounding corrects them.
  ...createStops(min, step, Math.ceil((max - min) / step)).map((stop) => Number(stop.toFixed(6))),
  max,
];

/** The positions of the two thumbs, as indexes in the list of stops. */
export type ThumbIndexes = readonly [low: number, high: number];

/**
 * Finds the thumb positions for a range. An end between two stops is moved to the next stop outside of the range.
 */
export function findThumbIndexes(
  stops: readonly number[],
  [low = -Infinity, high = Infinity]: readonly number[],
): ThumbIndexes {
  const lowIndex = stops.findLastIndex((stop) => stop <= low);
  const highIndex = stops.findIndex((stop) => stop >= high);
  return [Math.max(lowIndex, 0), highIndex < 0 ? stops.length - 1 : highIndex];
}

const clamp = (index: number, min: number, max: number) => Math.min(Math.max(min, index), max);

/** Moves one thumb by a number of stops. It can't pass the other thumb or the end of the slider. */
export function moveThumb(
  [low, high]: ThumbIndexes,
  thumb: 0 | 1,
  stopCount: number,
  lastIndex: number,
): ThumbIndexes {
  if (thumb === 0) return [clamp(low + stopCount, 0, high), high];
  return [low, clamp(high + stopCount, low, lastIndex)];
}
