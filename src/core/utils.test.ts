import { deepComparison, getParamValueByName, getQueryValue, getSelectedItemList, isEmpty } from './utils';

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

test('getQueryValue also matches the end of a longer name, and does not decode the value', () => {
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

test('a selected item is removed once, and a new one is added', () => {
  const chosen = ['a', 'b', 'a'];
  expect(getSelectedItemList(chosen, 'a')).toEqual(['b', 'a']);
  expect(getSelectedItemList(chosen, 'c')).toEqual(['a', 'b', 'a', 'c']);
  expect(chosen).toEqual(['a', 'b', 'a']);
});
