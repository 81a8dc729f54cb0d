import { settings } from '@/core/config/settings';
import { errorReporter } from '@/platform/errorReporter';

import { readPageMessage, runTargetHandler } from './pageMessages';

const event = (text: string, url = `${settings.webHost.pro}/event`) => ({ text, url, canGoBack: false });
const message = { target: 'toast' };
const text = JSON.stringify(message);

test.each(['', 'no JSON', '"a text"', '[1]', 'null'])('a page that posts %s is not understood', (posted) => {
  expect(readPageMessage(event(posted))).toBeNull();
});

test.each([
  [settings.webHost.pro, false, true],
  [`${settings.webHost.pro}/ads/hyundai-capital?a=1`, false, true],
  [settings.imageHost, false, false],
  ['', false, false],
  ['about:blank', false, false],
  ['https://kavrin.other.example', false, false],
  ['http://localhost:3000', false, false],
  ['http://localhost:3000', true, true],
  ['http://localhost.other.example', true, false],
])('a message from %s (development allowed: %s) is heard: %s', (sender, allowsLocalhost, isHeard) => {
  const heard = isHeard ? message : null;
  expect(readPageMessage(event(text, sender), { allowsLocalhost })).toEqual(heard);
  // In a browser the sender may be another window than the page, and only the origin is its own.
  const fromWindow = { ...event(text), origin: sender };
  expect(readPageMessage(fromWindow, { allowsLocalhost })).toEqual(heard);
});

test('a released app hears no page of this machine', () => {
  const globals = globalThis as { __DEV__?: boolean };
  globals.__DEV__ = false;
  expect(readPageMessage(event(text, 'http://localhost:3000'), { allowsLocalhost: true })).toBeNull();
  globals.__DEV__ = true;
});

test('the web host is also heard where a build has given it another domain', () => {
  const host = jest.replaceProperty(settings.webHost, 'pro', 'https://www.own.example');
  expect(readPageMessage(event(text, 'https://www.own.example'))).toEqual(message);
  expect(readPageMessage(event(text, 'https://own.example'))).toBeNull();
  host.restore();
});

test('a target that fails or is unknown does not keep the next one from running, and its developer is told', () => {
  const tell = jest.spyOn(console, 'info').mockReturnValue();
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const toast = jest.fn();
  const targets = {
    toast,
    broken: () => {
      throw new Error('no such member');
    },
  };
  for (const target of ['broken', 'toString', 'unknown', 'toast']) {
    runTargetHandler(targets, event(JSON.stringify({ target })), undefined);
  }
  expect(report).toHaveBeenCalledTimes(1);
  expect(toast).toHaveBeenCalledTimes(1);
  expect(tell.mock.calls.flat().join()).toMatch(/"toString".*"unknown"/);
});
