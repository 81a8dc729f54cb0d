/*
 * Checks that a route's `min`, as a number or text, leads to a price tab even when it is invalid.
 */
import { findPriceTabOrFirst } from './priceTabs';

// '55' lies between the tabs 40 and 60, so it gives 400,000. 'cheap' and undefined become NaN,
// which no tab matches, so the first tab is used.
test.each([
  [20, 200_000],
  ['60', 600_000],
  [100, 1_000_000],
  ['55', 400_000],
  ['2000', 1_000_000],
  ['-20', 200_000],
  ['cheap', 200_000],
  [undefined, 200_000],
])('a route with min %p shows the bucket %i', (min, bucket) =>
  expect(findPriceTabOrFirst(min).priceRange).toBe(bucket),
);
