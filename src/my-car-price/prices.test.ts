/*
 * Pins down the rounding of amounts, their display text, the percentages of the new price, and the
 * scale of the chart. The chart tests build labels from two prices in won and then place amounts
 * on them, so label and position are checked together.
 */
import { getPriceLabels, getPointY } from './chart/chartScale';
import { changeToPriceUnit, getForecastPercent, priceConverter, getResidualPercent } from './prices';

// The length of the number as text selects the step. 26,749,999 has 8 characters and gives 267
// tens, or 2,670, while 26,749,999.75 has 11 and gives 27 hundreds, or 2,700.
test.each([
  [0, 0],
  [5_000, 0],
  [23_456_789, 2_350],
  [24_949_999, 2_490],
  [24_950_000, 2_500],
  [99_999_999, 10_000],
  [123_456_789, 12_300],
  [26_749_999, 2_670],
  [26_749_999.75, 2_700],
])('%d won are rounded to %d', (won, units) => expect(changeToPriceUnit(won)).toBe(units));

test.each([
  [123_456_789, '12,300 만원'],
  [0, '0 만원'],
  [null, '계산 불가'],
  [undefined, '계산 불가'],
  [NaN, '계산 불가'],
])('%p reads %s', (won, text) => expect(priceConverter(won)).toBe(text));

test.each([
  [25_000_000, 35_000_000, '71.4', 71],
  [17_500_000, 35_000_000, '50.0', 50],
  [12_870_000, 20_000_000, '64.4', 64],
  [5_700_000, 20_000_000, '28.5', 29],
  [0, 0, '0', 0],
  [25_000_000, 0, '0', 0],
])('%d of %d won are %s percent, or %d', (won, newCarPrice, residual, share) => {
  expect([getResidualPercent(won, newCarPrice), getForecastPercent(won, newCarPrice)]).toEqual([
    residual,
    share,
  ]);
});

describe('the chart', () => {
  test('places a falling price among seven labels, and prices beyond them at the edges', () => {
    const labels = getPriceLabels(25_000_000, 18_000_000);
    expect(labels).toEqual([2680, 2500, 2330, 2150, 1980, 1800, 1630]);
    const amounts = [25_000_000, 21_000_000, 19_500_000, 18_000_000, 16_900_000, 40_000_000];
    expect(amounts.map((won) => getPointY(won, labels))).toEqual([51, 131, 161, 191, 225, 0]);
  });

  // Positions count from the top, so here the higher price has the larger one.
  test('has the lowest label at the top if the price rises', () => {
    const labels = getPriceLabels(18_000_000, 25_000_000);
    expect([labels[0], labels[6]]).toEqual([1630, 2680]);
    expect([getPointY(18_000_000, labels), getPointY(25_000_000, labels)]).toEqual([49, 189]);
  });

  // With no difference between the prices to divide, the labels are still 100 apart.
  test('also shows a price that does not change', () => {
    const labels = getPriceLabels(18_000_000, 18_000_000);
    expect(labels).toEqual([2300, 2200, 2100, 2000, 1900, 1800, 1700]);
    expect(getPointY(18_000_000, labels)).toBeCloseTo(190);
  });
});
