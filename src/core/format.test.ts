import {
  addComma,
  checkDecimal,
  convertNumToKrw,
  getAveragePercentage,
  getChangedFuelType,
  getElapsedTime,
  getFormattedDate,
  getWeekOfMonth,
  pipe,
  removeYearHead,
  renderTimeFunc,
} from './format';

test.each([
  [1_200_000, '1,200,000'],
  [-1500, '-1,500'],
  [1500.25, '1,500.25'],
  [0.12345, '0.12345'],
  ['3500', '3,500'],
  ['원', 'NaN'],
  [undefined, '0'],
])('addComma(%p) is %p', (value, text) => expect(addComma(value)).toBe(text));

test.each([
  [35_000_000, '3,500'],
  [12_345_678, '1,234'],
  [-1_234_567, '-123'],
  [-9_999, '0'],
  ['35000000', '35000000'],
])('%p won reads %p', (won, text) => expect(convertNumToKrw(won)).toBe(text));

test.each([
  [0, null],
  [Number.NaN, null],
  [4, 4],
  [4.35, '4.4'],
  ['4.56', '4.56'],
])('checkDecimal(%p) is %p', (value, expected) => expect(checkDecimal(value)).toBe(expected));

test('percentages round halves up', () => {
  expect(getAveragePercentage(1, 7)).toBe('13%');
  expect(getAveragePercentage(0, 5)).toBe('0%');
});

test('an old fuel name is replaced by the new one', () => {
  expect(getChangedFuelType('경유+휘발유')).toBe('디젤+휘발유');
  expect(getChangedFuelType('휘발유')).toBe('가솔린');
  expect(getChangedFuelType('전기')).toBe('전기');
});

test('pipe applies its steps from left to right', () => {
  const read = pipe(
    (value: number) => value + 1,
    (value: number) => `${value}년`,
  );
  expect(read(2021)).toBe('2022년');
  expect(removeYearHead(2002)).toBe('02');
});

describe('times', () => {
  beforeEach(() => jest.useFakeTimers({ now: new Date(2026, 0, 5, 12, 0, 0) }));
  afterEach(() => jest.useRealTimers());

  const minutesAgo = (minutes: number) => Date.now() - minutes * 60_000;

  test.each([
    [-5, '방금 전'],
    [0.9, '방금 전'],
    [59.9, '59분 전'],
    [60, '1시간 전'],
    [23 * 60 + 59, '23시간 전'],
    [6 * 1440, '6일 전'], // Last year, but the days come first.
    [7 * 1440, '25.12.29'],
  ])('%p minutes ago reads %p', (minutes, text) => {
    expect(getElapsedTime(minutesAgo(minutes))).toBe(text);
  });

  test('a time without a zone is local time', () => {
    expect(getElapsedTime('2026-01-05 11:00:00')).toBe('1시간 전');
    expect(getFormattedDate('2026-01-05')).toBe('2026.01.05');
  });

  test('weeks of the month begin on Sunday', () => {
    expect(getWeekOfMonth('2026-01-03')).toBe(1);
    expect(getWeekOfMonth('2026-01-04')).toBe(2);
  });
});

test.each([
  [{ day: 0, hour: 0, min: 0, sec: 7 }, '07초'],
  [{ day: 0, hour: 0, min: 5, sec: 7 }, '05분 07초'],
  [{ day: 0, hour: 3, min: 5, sec: 7 }, '3시간 05분 07초'],
  [{ day: 2, hour: 3, min: 5, sec: 7 }, '2일 03시간 05분 07초'],
])('the countdown %j reads %p', (left, text) => expect(renderTimeFunc(left)).toBe(text));
