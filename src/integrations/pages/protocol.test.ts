/*
 * Checks which messages `readPageMessage` accepts on phones and in browsers, and that `runTarget`
 * survives a target that fails or is unknown. The platform is a mocked flag that starts as a
 * phone. The browser tests switch it with `setWeb` and must switch it back, because the tests
 * after them use the same object.
 */
import * as platformFlags from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { errorReporter } from '@/platform/errorReporter';

import { readPageMessage, runTarget } from './protocol';

// `__esModule` makes the namespace import above this very object instead of a copy. Without it,
// `setWeb` would change the copy, and the code under test would still read false.
jest.mock('@/core/config/platformFlags', () => ({ __esModule: true, isWeb: false }));

const setWeb = (isWeb: boolean) => Object.assign(platformFlags, { isWeb });
const event = (text: string, origin?: string) => ({ text, origin, url: '', canGoBack: false });
const message = { target: 'toast' };
const text = JSON.stringify(message);

test.each(['', 'no JSON', '"a text"', '[1]', 'null'])('a page that posts %s is not understood', (posted) => {
  expect(readPageMessage(event(posted))).toBeNull();
});

test('phones hear every page', () => {
  // This event has no `origin` and an empty `url`, so on phones the message is accepted without a
  // known sender.
  expect(readPageMessage(event(text))).toEqual(message);
});

test.each([
  ['http://www.kavrin.localhost:8080', false, true],
  ['https://kavrin.other.example', false, false],
  ['http://localhost:3000', false, false],
  ['http://localhost:3000', true, true],
  ['http://localhost.other.example', true, false],
])(
  'in a browser a message from %s (development allowed: %s) is heard: %s',
  (origin, allowsLocalhost, isHeard) => {
    setWeb(true);
    expect(readPageMessage(event(text, origin), { allowsLocalhost })).toEqual(isHeard ? message : null);
    setWeb(false);
  },
);

test('a browser also hears the web host where a build has given it another domain', () => {
  const host = jest.replaceProperty(settings.webHost, 'pro', 'https://www.own.example');
  setWeb(true);
  expect(readPageMessage(event(text, 'https://www.own.example'))).toEqual(message);
  expect(readPageMessage(event(text, 'https://own.example'))).toBeNull();
  setWeb(false);
  host.restore();
});

test('a target that fails or is unknown does not keep the next one from running', () => {
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  const toast = jest.fn();
  const targets = {
    toast,
    broken: () => {
      throw new Error('no such member');
    },
  };
  for (const target of ['broken', 'toString', 'unknown', 'toast']) {
    runTarget(targets, event(JSON.stringify({ target })), undefined);
  }
  // Only `broken` may be reported. Calling the missing handler of `unknown` would throw as well,
  // and would either add a second report or end the loop before `toast`.
  expect(report).toHaveBeenCalledTimes(1);
  expect(toast).toHaveBeenCalledTimes(1);
});
