import assert from 'node:assert/strict';
import { test } from 'node:test';

import { Clock } from './fakes/clock';
import type { Device, System } from './fakes/device';
import { SystemModals } from './fakes/systemModals';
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

const CASES: [name: string, views: View[], fault: RegExp][] = [
  ['text in a view', [view('RCTView', {}, words('0'))], /^Text outside/],
  ['a fixed position', [view('RCTView', { position: 'fixed' })], /position: fixed/],
  ["a browser's unit", [view('RCTView', { height: '100dvh' })], /height: 100dvh/],
  ['a size that is no number', [view('RCTView', { width: NaN })], /width: NaN/],
  ['a text that reads like a length', [view('RCTText', { width: '50%' }, words('10px'))], /^$/],
];

for (const [name, views, fault] of CASES) {
  test(`the check of the views judges ${name}`, () =>
    assert.match(findViewFaults(flatten(views)).join(), fault));
}

const modal = (tag: number, visible: boolean, ...children: View[]): View => ({
  ...view('RCTModalHostView', { visible }, ...children),
  tag,
});

/** What is on the screen, one after the other. A number waits so many milliseconds. */
const MODALS: [name: string, system: System, steps: (View[] | number)[], faults: number][] = [
  ['side by side', 'android', [[modal(1, true), modal(2, true)]], 1],
  ['inside one another, beside a closed one', 'ios', [[modal(1, true, modal(2, true)), modal(3, false)]], 0],
  ['of which one opens while the other goes', 'ios', [[modal(1, true)], [modal(2, true)]], 1],
  ['of which one opens when the other has gone', 'ios', [[modal(1, true)], [], 100, [modal(2, true)]], 0],
  ['on Android, where they go at once', 'android', [[modal(1, true)], [modal(2, true)]], 0],
];

for (const [name, system, steps, expected] of MODALS) {
  test(`the phone judges modals ${name}`, async () => {
    const faults: string[] = [];
    const clock = new Clock(0);
    const device = { system, clock, fail: (fault: string) => void faults.push(fault) };
    const modals = new SystemModals(device as Device, () => undefined);
    for (const step of steps) {
      if (typeof step === 'number') await clock.advance(step);
      else modals.update(flatten(step));
    }
    assert.equal(faults.length, expected, faults.join());
  });
}
