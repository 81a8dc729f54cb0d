const LOW_STEP = 5_000_000;
const LOW_END = 70_000_000;
const HIGH_STEP = 100_000_000;

const createStops = (first: number, step: number, length: number) =>
  Array.from({ length: Math.max(0, length) || 0 }, (_, index) => first + step * index);

/** The stops of a price slider, in won: close together where most cars are, far apart above. */
export const getOptionsArray = (min = NaN, max = NaN): number[] => [
  ...createStops(min, LOW_STEP, Math.ceil((LOW_END - min) / LOW_STEP) + 1),
  ...createStops(HIGH_STEP, HIGH_STEP, Math.ceil(max / HIGH_STEP)),
];

/** Even stops. The last is `max` even where the steps miss it, or the cars up there could not be asked for. */
export const getEvenStops = (min: number, max: number, step: number): number[] => [
  // A fractional `min` would otherwise give stops such as 8.299999999999999.
  ...createStops(min, step, Math.ceil((max - min) / step)).map((stop) => Number(stop.toFixed(6))),
  max,
];

/** Where the two thumbs stand, counted in stops. */
export type ThumbIndexes = readonly [low: number, high: number];

/** The nearest stops that take the whole range in. */
export function findThumbIndexes(
  stops: readonly number[],
  [low = -Infinity, high = Infinity]: readonly number[],
): ThumbIndexes {
  const above = stops.findIndex((stop) => stop >= high);
  return [
    Math.max(
      stops.findLastIndex((stop) => stop <= low),
      0,
    ),
    above < 0 ? stops.length - 1 : above,
  ];
}

/** One thumb moves as far as the track's end or the other thumb. */
export function moveThumb(
  [low, high]: ThumbIndexes,
  thumb: 0 | 1,
  by: number,
  lastPlace: number,
): ThumbIndexes {
  const within = (from: number, place: number, to: number) => Math.min(Math.max(from, place), to);
  return thumb === 0 ? [within(0, low + by, high), high] : [low, within(low, high + by, lastPlace)];
}
