/*
 * Checks field by field that a filled override beats the base, and that empty values fall through
 * to it.
 */
import { handleStyle } from './handleStyle';

/**
 * The weight is a number here, to show that the result is text.
 */
const BASE = { color: '#111111', size: 15, weight: 500 };

test.each([
  [undefined, undefined, ['#000000', 12, '400']],
  [undefined, { weight: 700 }, ['#000000', 12, '700']],
  [BASE, { color: '', size: undefined, weight: '' }, ['#111111', 15, '500']],
  [BASE, { color: '#ef3333' }, ['#ef3333', 15, '500']],
  [{ color: '#111111', size: 15 }, null, ['#111111', 15, '400']],
])('%j under %j reads %j', (base, override, [color, fontSize, fontWeight]) =>
  expect(handleStyle(base, override)).toEqual({ color, fontSize, fontWeight }),
);
