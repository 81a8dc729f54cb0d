/*
 * Checks that prices in won become texts in units of 10,000 won, and how missing amounts are
 * handled.
 */
import { formatPriceRange, subtractDiscount } from './priceRange';

// Remainders below 10,000 are dropped, so 72,200,000 and 72,209,999 both read 7,220 and merge.
test.each([
  [35_009_000, 50_000_000, '3,500~5,000'],
  [72_200_000, 72_200_000, '7,220'],
  [72_200_000, 72_209_999, '7,220'],
  ['23920000', '38110000', '2,392~3,811'],
  [0, 50_000_000, undefined],
  [null, null, undefined],
])('from %p to %p won reads %p', (min, max, text) => expect(formatPriceRange(min, max)).toBe(text));

test.each([
  [35_000_000, 1_000_000, 34_000_000],
  [35_000_000, null, 35_000_000],
  [null, 1_000_000, undefined],
])('a price of %p with a discount of %p is %p', (price, discount, result) =>
  expect(subtractDiscount(price, discount)).toBe(result),
);
