import {
  deepComparison,
  getParamValueByName,
  getQueryValue,
  getSelectedItemList,
  isEmpty,
  toPhoneDigits,
} from './utils';

test.each([
  ['  ', true],
  ["''", true],
  ['null', true],
  [Number.NaN, true],
  [{}, true],
  [[], true],
  [{ onPress: () => undefined }, true],
  [0, false],
  [false, false],
  ['0', false],
  [[null], false],
  [{ a: null }, false],
])('isEmpty of %p is %p', (value, expected) => expect(isEmpty(value)).toBe(expected));

test.each([
  ['https://a.kr/?deep_link_id=a%20b+c&x=1', 'deep_link_id', 'a b c'],
  ['https://a.kr/?deep_link_id&x=1', 'deep_link_id', ''],
  ['https://a.kr/?deep_link_id=&x=1', 'deep_link_id', ''],
  ['https://a.kr/?idx=1', 'id', null],
  ['https://a.kr/?id=100%+sure#top', 'id', '100% sure'],
  [null, 'id', null],
])('the parameter of %p named %s is %p', (url, name, value) => {
  expect(getParamValueByName(name, url)).toBe(value);
});

test.each([
  ['010-1234-5678', '01012345678'],
  ['+82 10-1234-5678', '01012345678'],
  ['+82 (0)2 123 4567', '021234567'],
  ['010123456789', '01012345678'],
  ['\u202a+82 10-1234-5678\u202c', '01012345678'],
  ['(+82) 10-1234-5678', '01012345678'],
  ['82-10-1234-5678', '01012345678'],
  ['tel:+82-10-1234-5678', '01012345678'],
  ['０１０－１２３４－５６７８', '01012345678'],
  ['01012345678(집) 010-5555-6666', '01012345678'],
  ['010-8210-1234', '01082101234'],
  ['02-8210-1234', '0282101234'],
  ['82-2-123-4567', '021234567'],
  // Its beginning was deleted, to be typed anew.
  ['82123456', '82123456'],
  ['+1 415-555-2671', '14155552671'],
])('the phone number %s is %s', (text, digits) => expect(toPhoneDigits(text, '')).toBe(digits));

test.each([
  ['010', '010010-1234-5678', '01012345678'],
  ['010', '010+82 10-1234-5678', '01012345678'],
  ['010', '01082-10-1234-5678', '01012345678'],
  ['01055556666', '01055556666010-1234-5678', '01012345678'],
  ['0111234567', '0111234567\u202a+82 10-1234-5678\u202c', '01012345678'],
  // Before it, in its place, and the rest of it.
  ['01055556666', '0101234567801055556666', '01012345678'],
  ['01', '010-1803-067901', '01018030679'],
  ['010', '010-1234-5678', '01012345678'],
  ['010', '01082101234', '01082101234'],
])('where %s stood, the phone number %s is %s', (before, text, digits) =>
  expect(toPhoneDigits(text, before)).toBe(digits),
);

test('getQueryValue finds the name anywhere and leaves the value as it is', () => {
  expect(getQueryValue('kavrin://event?myeventId=a%20b&c=1', 'eventId')).toBe('a%20b');
  expect(getQueryValue('kavrin://event', 'eventId')).toBeUndefined();
});

test.each([
  [[1], [1, 2], false],
  [{ a: null }, { a: null }, true],
  [{}, {}, true],
  [{}, { a: 1 }, false],
  [{ a: [1, { b: 2 }], c: 3 }, { c: 3, a: [1, { b: 2 }] }, true],
  [{ a: [] }, { a: {} }, false],
  [null, null, false],
])('deepComparison of %j and %j is %p', (a, b, expected) => expect(deepComparison(a, b)).toBe(expected));

test('a selection loses the first of two equal items, and gains a new one', () => {
  const chosen = ['a', 'b', 'a'];
  expect(getSelectedItemList(chosen, 'a')).toEqual(['b', 'a']);
  expect(getSelectedItemList(chosen, 'c')).toEqual(['a', 'b', 'a', 'c']);
  expect(chosen).toEqual(['a', 'b', 'a']);
});
