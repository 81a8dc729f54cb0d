/*
 * Builds small view trees by hand, runs them through flatten and findViewFaults, and matches the
 * joined result against a pattern.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { findViewFaults } from './fakes/viewFaults';
import { flatten, type Props, type View } from './fakes/views';

const view = (type: string, props: Props, ...children: View[]): View => ({
  tag: 0,
  type,
  props,
  children,
  fiber: null,
});
const words = (text: string) => view('RCTRawText', { text });

/**
 * The pattern /^$/ demands an empty result. So the last case proves that "10px" as the words of a
 * text and "50%" as a width are both accepted.
 */
const CASES: [name: string, views: View[], fault: RegExp][] = [
  ['text in a view', [view('RCTView', {}, words('0'))], /^Text outside/],
  ['a fixed position', [view('RCTView', { position: 'fixed' })], /position: fixed/],
  ["a browser's unit", [view('RCTView', { height: '100dvh' })], /height: 100dvh/],
  ['a size that is no number', [view('RCTView', { width: NaN })], /width: NaN/],
  ['a modal window', [view('RCTModalHostView', {})], /^A modal window/],
  ['a text that reads like a length', [view('RCTText', { width: '50%' }, words('10px'))], /^$/],
];

for (const [name, views, fault] of CASES) {
  // Without faults, join() gives an empty string, which a pattern such as /^Text outside/ can't
  // match.
  test(`the check for mistakes that only work in browsers handles ${name}`, () =>
    assert.match(findViewFaults(flatten(views)).join(), fault));
}
