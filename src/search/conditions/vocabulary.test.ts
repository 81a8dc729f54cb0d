/*
 * Checks the functions that turn price bounds, chosen options and link parameters into slider
 * stops and search queries. It also compares the option groups of the search with those of the car
 * comparison, so a change to one list has to be made in the other too.
 */
import { SORTED_OPTIONS } from '@/compare/sections/CarMatchOption';

import { findThumbIndexes, getEvenlySpacedStops, getOptionsArray } from './blocks/sliderStops';
import { getOptionParameter, OPTION_GROUPS } from './options';
import { readIsOnSale, getSearchQueryFromLink } from './results/linkFilter';

const MILLION = 1_000_000;

// After the two bounds, a row gives the number of stops, the first stop, the last stop below 100
// million, and the last stop. The end is rounded up to a full 100 million: 350 million gives 400
// million, and a quarter of a won above 200 million already gives 300 million.
test.each([
  [0, 350 * MILLION, 19, 0, 70 * MILLION, 400 * MILLION],
  [12_345_678, 1_234_560_000, 26, 12_345_678, 72_345_678, 1_300 * MILLION],
  [70 * MILLION, 90 * MILLION, 2, 70 * MILLION, 70 * MILLION, 100 * MILLION],
  [80 * MILLION, 250 * MILLION, 3, 100 * MILLION, undefined, 300 * MILLION],
  [0, 0, 15, 0, 70 * MILLION, 70 * MILLION],
  [0, 200_000_000.25, 18, 0, 70 * MILLION, 300 * MILLION],
  [undefined, undefined, 0, undefined, undefined, undefined],
])('prices from %s to %s have %i stops', (min, max, ...expected) => {
  const stops = getOptionsArray(min, max);
  expect([stops.length, stops[0], stops.findLast((stop) => stop < 100 * MILLION), stops.at(-1)]).toEqual(
    expected,
  );
});

test('the last stop is the upper bound, even if the steps do not reach it exactly', () => {
  expect(getEvenlySpacedStops(70, 300, 100)).toEqual([70, 170, 270, 300]);
  expect(getEvenlySpacedStops(2.3, 5.3, 1)).toEqual([2.3, 3.3, 4.3, 5.3]);
});

// 19 lies between 10 and 20, so the lower thumb takes index 1. 21 lies between 20 and 30, so the
// upper thumb takes index 3.
test('if a range ends between two stops, the thumb is at the stop outside of the range', () => {
  expect(findThumbIndexes([0, 10, 20, 30, 40], [19, 21])).toEqual([1, 3]);
});

// An unknown label is skipped. `offered.flat()` mixes ids and labels, so 71 options give 142
// distinct values only if no id and no label occurs twice.
test('options are sent as ids in the order in which they were chosen, and each option is in one group only', () => {
  expect(getOptionParameter(['무선충전', '없는 옵션', 'LED 헤드램프'])).toBe('8,1');
  const offered = OPTION_GROUPS.flatMap(({ options }) => options);
  expect(new Set(offered.flat()).size).toBe(2 * 71);
});

test('the comparison of two cars has the same options in the same groups', () => {
  const sorted = (ids: readonly number[]) => [...ids].sort((one, other) => one - other);
  const groups = OPTION_GROUPS.map(({ title, options }) => [title, sorted(options.map(([id]) => id))]);
  expect(Object.entries(SORTED_OPTIONS).map(([title, ids]) => [title, sorted(ids)])).toEqual(groups);
});

// A value that cannot be read is left out of the query. `toStrictEqual` also rejects a key that is
// present with the value undefined.
test.each([
  [
    { minPrice: '0', maxCc: '2000', capacity: '[5,7]' },
    { minPrice: 0, maxCc: 2000, capacity: '5,7' },
  ],
  [
    { fuelType: '["디젤"]', option: '["무선충전"]' },
    { fuelType: '디젤', option: '8' },
  ],
  // The server knows fuels that the form does not offer.
  [{ fuelType: '["수소"]' }, { fuelType: '수소' }],
  [{ minPrice: 'cheap', maxPrice: ' ', carType: 'SUV', brandId: '{"a":1}', capacity: '5' }, {}],
])('a link with %j searches for %j', (params, query) =>
  expect(getSearchQueryFromLink(params)).toStrictEqual(query),
);

// Link parameters are strings, so a plain truth test would take "false" for true.
test.each([
  ['true', true],
  ['1', true],
  ['false', false],
  ['', false],
])('isOnSale "%s" in a link is %s', (isOnSale, expected) =>
  expect(readIsOnSale({ isOnSale })).toBe(expected),
);
