/*
 * Runs the native SDK wrappers against SDKs that throw, never answer or deliver incomplete data,
 * and checks what the app gets back. The mocks stand in for the packages, and `requireActual` then
 * loads each wrapper by its `.native` path, while the types come from the path without that
 * suffix. Fake timers and a muted `console.warn` apply to each test.
 */
import NetInfo, { type NetInfoState } from '@react-native-community/netinfo';
import { Airbridge as airbridgeSdk } from 'airbridge-react-native-sdk';

import type { Airbridge } from './airbridge';
import type { Braze } from './braze';
import type { CodePush } from './codePush';
import type { Device } from './device';
import type { Facebook } from './facebook';
import type { WatchConnection } from './network';

/**
 * Must be defined before the wrappers load below, because the mock factories read it when a
 * package is first required.
 */
const fail = () => {
  throw new Error('not set up');
};

// Any property read from this mock yields `fail`, so it needs no list of methods.
jest.mock('@braze/react-native-sdk', () => new Proxy({}, { get: () => fail }));
jest.mock('react-native-fbsdk-next', () => ({
  AppLink: { fetchDeferredAppLink: fail },
  Settings: { initializeSDK: fail, setAdvertiserTrackingEnabled: fail },
}));
// The package exports nothing where its native half is missing.
jest.mock('@code-push-next/react-native-code-push', () => undefined);

jest.mock('expo-application', () => ({ nativeApplicationVersion: '9.9.9' }));

const { airbridge } = jest.requireActual<{ airbridge: Airbridge }>('./airbridge.native');
const { braze } = jest.requireActual<{ braze: Braze }>('./braze.native');
const { codePush } = jest.requireActual<{ codePush: CodePush }>('./codePush.native');
const { device } = jest.requireActual<{ device: Device }>('./device.native');
const { facebook } = jest.requireActual<{ facebook: Facebook }>('./facebook.native');
const { watchConnection } = jest.requireActual<{ watchConnection: WatchConnection }>('./network.native');

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue();
});
afterEach(() => jest.useRealTimers());

test('an SDK that throws does not crash the app', async () => {
  // These calls return nothing to await, so an error that escapes a wrapper synchronously would
  // fail the test here.
  braze.logEvent('view_home', {});
  braze.setUserId('1');
  facebook.initialize();
  codePush.disallowRestart();
  await expect(facebook.setAdvertiserTrackingEnabled(true)).resolves.toBeUndefined();
  await expect(braze.getInstallTrackingId()).resolves.toBeNull();
  // Unlike the two calls above, this one passes the failure on to its caller.
  await expect(codePush.getRunningRelease()).rejects.toThrow();
  const Root = () => null;
  expect(codePush.wrap(Root)).toBe(Root);
});

test('if an SDK never answers, the result is null after a timeout', async () => {
  jest.spyOn(airbridgeSdk, 'fetchDeviceUUID').mockReturnValue(new Promise(() => undefined));
  const answer = airbridge.getDeviceId();
  // The call comes first so that its timer exists before the clock moves. The async variant also
  // lets promise callbacks run between timers.
  await jest.advanceTimersByTimeAsync(5000);
  await expect(answer).resolves.toBeNull();
});

test('if the link of an advertisement cannot be fetched, the app learns of the failure and can report it', async () => {
  await expect(facebook.fetchDeferredAppLink()).rejects.toThrow('not set up');
});

test('the fields of an event are sent as custom attributes, except for the action', () => {
  const track = jest.spyOn(airbridgeSdk, 'trackEvent').mockReturnValue();
  airbridge.sendEvent('view_inapp', {
    action: '닫기',
    id: 7,
    attributes: { referrer: undefined, screen: 'Recommend' },
  });
  // Without a name nothing is sent, so the list below holds one call, not two.
  airbridge.sendEvent(undefined, { id: 7 });
  // `toEqual` treats a key holding undefined as absent, so `referrer` may be missing or undefined.
  expect(track.mock.calls).toEqual([
    ['view_inapp', { action: '닫기' }, { id: 7, attributes: { screen: 'Recommend' } }],
  ]);
});

test('the app version is that of the installed app, also after a script update', () => {
  expect(device.appVersion).toBe('9.9.9');
});

test('the device does not count as offline while its state is unknown', () => {
  const told: boolean[] = [];
  jest.spyOn(NetInfo, 'addEventListener').mockImplementation((listen) => {
    for (const isConnected of [null, false, true]) listen({ isConnected } as NetInfoState);
    return () => undefined;
  });
  watchConnection((isConnected) => told.push(isConnected));
  // The unknown state null is reported as true, while false stays false.
  expect(told).toEqual([true, false, true]);
});
