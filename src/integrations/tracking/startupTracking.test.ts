/*
 * Checks when the advertising SDKs start, with which consent, and which link is opened. `activate`
 * plays an iPhone that goes from the background to the foreground, by calling the listener that
 * `startupTracking` has registered. The consent and the links must be mocked before that, since
 * the whole sequence runs inside `activate`. Links that iOS has delivered stay in a set of the
 * module and carry over to later tests.
 */
import { AppState, Linking, Platform, type AppStateStatus } from 'react-native';

import { storage } from '@/core/state/storage';
import { airbridge } from '@/platform/airbridge';
import { codePush } from '@/platform/codePush';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';
import { facebook } from '@/platform/facebook';

import { startupTracking } from './startupTracking';

const initialize = jest.spyOn(facebook, 'initialize');
const setTracking = jest.spyOn(facebook, 'setAdvertiserTrackingEnabled');
const fetchLink = jest.spyOn(facebook, 'fetchDeferredAppLink');
const lockRestarts = jest.spyOn(codePush, 'disallowRestart');
const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
const openLink = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
const listen = jest.spyOn(AppState, 'addEventListener');

beforeEach(() => jest.clearAllMocks());

/** Starts the tracking on an iPhone, and brings the app to the foreground. */
async function activate(): Promise<void> {
  jest.replaceProperty(Platform, 'OS', 'ios');
  startupTracking();
  // On iOS, each call of `startupTracking` adds another listener, so this takes the newest one.
  const change = listen.mock.calls.at(-1)![1] as (state: AppStateStatus) => void;
  change('background');
  expect(initialize).not.toHaveBeenCalled();
  change('active');
  // The listener doesn't return its promise. This wait lets the consent, link and SDK steps finish
  // before the test checks them.
  await new Promise((resolve) => setImmediate(resolve));
}
afterEach(() => jest.replaceProperty(Platform, 'OS', 'android'));

test('on Android the SDKs start at once, without consent', () => {
  startupTracking();
  expect(initialize).toHaveBeenCalledTimes(1);
  expect(setTracking).toHaveBeenCalledWith(true);
  expect(listen).not.toHaveBeenCalled();
});

test.each([
  ['the link of the advertisement', 'kavrin://car/1', 'kavrin://car/1'],
  ['the link from Airbridge if there is no other', null, 'kavrin://home'],
])('a user who agrees gets %s', async (_, advertised, opened) => {
  jest.spyOn(device, 'requestTrackingPermission').mockResolvedValue(true);
  // The listener gets its link during registration, before Facebook answers. Facebook's link still
  // wins, but the one from Airbridge is stored in both cases.
  jest.spyOn(airbridge, 'onDeepLink').mockImplementation((listener) => listener('kavrin://home'));
  fetchLink.mockResolvedValue(advertised);
  await activate();
  expect(openLink.mock.calls).toEqual([[opened]]);
  expect(await storage.getItem('deferred_deeplink')).toBe('kavrin://home');
  expect(setTracking).toHaveBeenLastCalledWith(true);
  expect(lockRestarts).toHaveBeenCalled();
});

test('a link that iOS has delivered is not opened again when Airbridge reports it', async () => {
  jest.spyOn(Linking, 'getInitialURL').mockResolvedValueOnce('kavrin://car/1?airbridge_referrer=1');
  jest.spyOn(device, 'requestTrackingPermission').mockResolvedValue(true);
  jest.spyOn(airbridge, 'onDeepLink').mockImplementation((listener) => listener('kavrin://car/1'));
  fetchLink.mockResolvedValue(null);
  await activate();
  expect(openLink).not.toHaveBeenCalled();
});

test.each([
  ['refuses', () => Promise.resolve(false), 0],
  ['cannot be asked', () => Promise.reject(new Error('no consent sdk')), 1],
])('a user who %s is not tracked', async (_, request, reports) => {
  jest.spyOn(device, 'requestTrackingPermission').mockImplementation(request);
  await activate();
  // Without consent, the step that opens the advertised screen is skipped. It would first set
  // tracking to true and call `initialize` once more.
  expect(setTracking.mock.calls).toEqual([[false]]);
  expect(fetchLink).not.toHaveBeenCalled();
  expect(initialize).toHaveBeenCalledTimes(1);
  expect(lockRestarts).toHaveBeenCalled();
  expect(report).toHaveBeenCalledTimes(reports);
});
