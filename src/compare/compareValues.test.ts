/*
 * Tables of inputs and expected results for the helpers that compare two cars, and for the sizes
 * of their side photos. Many rows sit exactly on a limit or just past it, so a changed comparison
 * operator or rounding step shows up here.
 */
import {
  calcDoorContactRiskType,
  compareMoreAndLess,
  extractFromSeparatedChar,
  getSaleStatus,
} from './compareValues';
import { calcSidePhotoSizes } from './measure/sideMeasure';

// 1.25 and 1.5 give floor(12.5 - 15) / 10 = -0.3, so the badge reads 0.3. The text "0" counts as a
// value, but the number 0 counts as missing and gives no badge.
test.each([
  ['less', '3,500', '3,200', { secondCompareValue: 300 }],
  ['more', '3,500', '3,200', { firstCompareValue: 300 }],
  ['more', '1,234,567', '1,000', { firstCompareValue: 1233567 }],
  ['less', 1.25, 1.5, { firstCompareValue: 0.3 }],
  ['more', 3.3, 3.1, { firstCompareValue: 0.2 }],
  ['more', 12, '10', { firstCompareValue: 2 }],
  ['more', '0', '3', { secondCompareValue: 3 }],
  ['more', 5, 5, {}],
  ['more', 0, 5, {}],
  ['less', 5, null, {}],
  ['less', '정보없음', '5', {}],
  ['less', '27.0/1500', '30.6/1500', {}],
] as const)('%s of %p and %p is %j', (direction, first, second, difference) =>
  expect(compareMoreAndLess(direction, first, second)).toEqual(difference),
);

// A new lot has 250 cm: 1900 mm leaves 60 cm, which is still level 0, while 1901 mm leaves 59.9 cm
// and gives level 1.
test.each([
  ['new', 'SUV', 1900, 0],
  ['new', 'SUV', 1901, 1],
  ['old', 'SUV', 1800, 1],
  ['old', 'SUV', 1900, 2],
  ['old', 'SUV', 1901, 3],
  ['new', '쿠페', 1700, 0],
  ['old', '쿠페', 1600, 1],
  ['new', '쿠페', 1850, 2],
  ['new', '컨버터블', 1851, 3],
  ['new', '세단', null, 3],
] as const)('in a %s lot a %s of %p mm has the risk %i', (lot, bodyStyle, width, level) =>
  expect(calcDoorContactRiskType(lot, bodyStyle, width)).toBe(level),
);

// `lease` stands for all five prices, which share one text.
test.each([
  [5, '완판차량'],
  [9, '제조사 문의'],
  [6, '단종차량'],
  [11, '단종차량'],
  [7, undefined],
  [3, undefined],
])('the prices of state %i read %p', (state, text) => expect(getSaleStatus(state)?.lease).toBe(text));

// Without a separator the whole text comes back, even for the tail.
test.each([
  ['27.0/1500-4500', undefined, '27.0'],
  ['27.0/1500-4500/x', 'tail', '1500-4500'],
  ['150', 'tail', '150'],
  [null, undefined, null],
])('of %p the part %p is %p', (text, part, piece) =>
  expect(extractFromSeparatedChar(text, '/', part)).toBe(piece),
);

describe('the side photos', () => {
  const long = { length: 5000, ratio: 3 };
  const short = { length: 2500, ratio: 2 };

  // Each height is the width divided by the ratio, such as 423 / 3 = 141.
  test.each([
    ['are as wide as the cars are long', long, short, 1000, [423, 141, 211.5, 105.75]],
    ['shrink together to 60 % of the window', short, long, 400, [120, 60, 240, 80]],
    ['go by the second of two equally long cars', long, { ...long, ratio: 2 }, 1000, [282, 94, 282, 141]],
  ])('%s', (_, first, second, windowWidth, sizes) => {
    const { firstMeasure, secondMeasure } = calcSidePhotoSizes(first, second, windowWidth);
    expect([firstMeasure, secondMeasure].flatMap(({ width, height }) => [width, height])).toEqual(sizes);
  });
});
