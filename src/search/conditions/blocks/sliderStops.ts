// A stop is a value that the user can select with a slider. `stops` is the list of these values from left to right. The
// position of a thumb is the index of its stop in this list.

const LOW_PRICE_STEP = 5_000_000;
const LOW_PRICES_END = 70_000_000;
const HIGH_PRICE_STEP = 100_000_000;

/** Creates `count` stops at equal distances. Without a valid count, the list is empty. */
const createStops = (first: number, step: number, count: number) =>
  Array.from({ length: Math.max(0, count) || 0 }, (_, index) => first + step * index);

/**
 * Returns the prices in won that the user can select with the price slider. For example, these are 10, 15, 20 … 70, 100
 * and 200 million. While the lowest and the highest price are unknown, the list is empty.
 */
export const getOptionsArray = (minPrice = NaN, maxPrice = NaN): number[] => [
  // Most cars cost less than 70 million won, so the stops are closer together up to this price.
  ...createStops(minPrice, LOW_PRICE_STEP, Math.ceil((LOW_PRICES_END - minPrice) / LOW_PRICE_STEP) + 1),
  ...createStops(HIGH_PRICE_STEP, HIGH_PRICE_STEP, Math.ceil(maxPrice / HIGH_PRICE_STEP)),
];

/** Returns stops at equal distances. Only the last distance can be shorter, because the last stop is always `max`. */
export const getEvenlySpacedStops = (min: number, max: number, step: number): number[] => [
  // Sums of fractions can be slightly wrong, such as 8.299999999999999.
  ...createStops(min, step, Math.ceil((max - min) / step)).map((stop) => Number(stop.toFixed(6))),
  max,
];

/** The positions of the two thumbs, as indexes in the list of stops. */
export type ThumbIndexes = readonly [low: number, high: number];

/**
 * Returns the positions of the thumbs for a range. If an end of the range is between two stops, the range is extended
 * to the next stop.
 */
export function findThumbIndexes(
  stops: readonly number[],
  [low = -Infinity, high = Infinity]: readonly number[],
): ThumbIndexes {
  const lowIndex = stops.findLastIndex((stop) => stop <= low);
  const highIndex = stops.findIndex((stop) => stop >= high);
  // An index is -1 if that end is outside of the slider.
  return [Math.max(lowIndex, 0), highIndex < 0 ? stops.length - 1 : highIndex];
}

const clamp = (index: number, min: number, max: number) => Math.min(Math.max(min, index), max);

/** Returns the positions after one thumb was moved. The thumb can't pass the other thumb or the end of the slider. */
export function getMovedThumbIndexes(
  [low, high]: ThumbIndexes,
  thumb: 0 | 1,
  stopCount: number,
  lastIndex: number,
): ThumbIndexes {
  if (thumb === 0) return [clamp(low + stopCount, 0, high), high];
  return [low, clamp(high + stopCount, low, lastIndex)];
}
