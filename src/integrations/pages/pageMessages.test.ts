/*
 * Checks which posted messages `parseTrustedMessage` returns, and that `runTargetHandler` carries
 * on after one that it can't handle. The tests start from an event that is accepted as it stands,
 * and then vary its text, its sender or the build. `__DEV__` and the settings are shared by the
 * whole file, so a test that changes one of them sets it back at its end.
 */
import { settings } from '@/core/config/settings';
import { errorReporter } from '@/platform/errorReporter';

import { parseTrustedMessage, runTargetHandler } from './pageMessages';

const event = (text: string, url = `${settings.webHost.pro}/event`) => ({ text, url, canGoBack: false });
const message = { target: 'toast' };
const text = JSON.stringify(message);

// The empty text is rejected before parsing, and "no JSON" makes `JSON.parse` throw. The other
// three are valid JSON, but give a string, an array and null.
test.each(['', 'no JSON', '"a text"', '[1]', 'null'])('the message "%s" is ignored', (posted) => {
  expect(parseTrustedMessage(event(posted))).toBeNull();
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
])('a message from "%s" (localhost allowed: %s) is accepted: %s', (sender, allowsLocalhost, isHeard) => {
  const heard = isHeard ? message : null;
  expect(parseTrustedMessage(event(text, sender), { allowsLocalhost })).toEqual(heard);
  // In a browser another window may have sent the message. Then only `origin` describes the sender, and `url` the page.
  const fromWindow = { ...event(text), origin: sender };
  // `url` stays an accepted address here, so the rows with a rejected sender would fail if the
  // check read `url` although `origin` is given.
  expect(parseTrustedMessage(fromWindow, { allowsLocalhost })).toEqual(heard);
});

test('a released app accepts no messages from localhost', () => {
  const globals = globalThis as { __DEV__?: boolean };
  globals.__DEV__ = false;
  expect(parseTrustedMessage(event(text, 'http://localhost:3000'), { allowsLocalhost: true })).toBeNull();
  globals.__DEV__ = true;
});

test('messages of the web host are accepted if a build sets another domain for it', () => {
  const host = jest.replaceProperty(settings.webHost, 'pro', 'https://www.own.example');
  expect(parseTrustedMessage(event(text, 'https://www.own.example'))).toEqual(message);
  expect(parseTrustedMessage(event(text, 'https://own.example'))).toBeNull();
  host.restore();
});

test('after a target that fails or is unknown, the next one still runs, and the console names the unknown ones', () => {
  const tell = jest.spyOn(console, 'info').mockReturnValue();
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const toast = jest.fn();
  const targets = {
    toast,
    broken: () => {
      throw new Error('no such member');
    },
  };
  // A plain object inherits `toString` from its prototype, so a simple lookup would find a
  // function and call it. It has to count as unknown.
  for (const target of ['broken', 'toString', 'unknown', 'toast']) {
    runTargetHandler(targets, event(JSON.stringify({ target })), undefined);
  }
  expect(report).toHaveBeenCalledTimes(1);
  expect(toast).toHaveBeenCalledTimes(1);
  expect(tell.mock.calls.flat().join()).toMatch(/"toString".*"unknown"/);
});
