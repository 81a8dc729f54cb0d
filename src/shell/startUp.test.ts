/*
 * Tests both halves of the app's start: the preparation of the SDKs, which runs once while this
 * module loads, and the services that start after the first render. The spies must exist before
 * the preparation runs, since one of them makes a step fail on purpose. The tests then start the
 * services, let pending work settle, and compare the recorded requests and SDK calls. Fake timers
 * control the five seconds that the app waits for the stored session.
 */
import { AppState, type AppStateStatus } from 'react-native';

import * as platformFlags from '@/core/config/platformFlags';
import { successLoginAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { braze } from '@/platform/braze';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';
import { firebase } from '@/platform/firebase';
import { pushMessaging } from '@/platform/push';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { sessionOf } from '@test/signInAs';

import { prepareSdksAtLoad, startServicesAfterFirstRender } from './startUp';
import { store } from './store';

const service = runService();

const setUser = jest.spyOn(errorReporter, 'setUser');
const fetchConfig = jest.spyOn(firebase, 'fetchAndActivate');
const requestPermission = jest.spyOn(pushMessaging, 'requestPermission');
const registerWithBraze = jest.spyOn(braze, 'registerPushToken');
const setBackgroundHandler = jest.spyOn(pushMessaging, 'setBackgroundHandler');
const listen = jest.spyOn(AppState, 'addEventListener');
jest.spyOn(pushMessaging, 'getToken').mockResolvedValue('token');
jest.spyOn(device, 'getAdvertisingId').mockResolvedValue(null);

// One step fails here, because its SDK is not set up. The later steps must run all the same.
jest.spyOn(pushMessaging, 'onMessage').mockImplementation(() => {
  throw new Error('no push service');
});
const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
prepareSdksAtLoad();
// Exactly one report means that the failing step was caught and that no other step threw.
expect(report).toHaveBeenCalledTimes(1);
/**
 * Setting this handler comes after the failing step in the list, so its presence shows that the
 * loop went on. It is saved here because `clearAllMocks` deletes the recorded calls before each
 * test.
 */
const receiveInBackground = setBackgroundHandler.mock.calls[0]![0];

const ZERO_AD_ID = '0000000000000000000000000000';
const getPaths = () => service.current.requests.map(({ url }) => url.pathname);
const getRegistrations = () =>
  service.current.requests.filter(({ url }) => url.pathname.endsWith('fcm/token')).map(({ body }) => body);

beforeEach(() => {
  // This only forgets the recorded calls. The mocked results, such as the push token, stay in
  // force for all tests.
  jest.clearAllMocks();
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'Date'] });
  // Empties the array in place, so the service goes on recording into the same one.
  service.current.requests.length = 0;
});
afterEach(() => jest.useRealTimers());

test.each([
  // With the permission, Braze gets the token twice: the registration of the token also sends it there.
  ['allowed', true, 2],
  ['denied', false, 1],
])(
  'with the permission for notifications %s, the device is registered and loads its configuration',
  async (_, isAllowed, timesToBraze) => {
    requestPermission.mockResolvedValue(isAllowed);
    startServicesAfterFirstRender();
    await settled();
    // Both cases expect the same single registration. With the permission, the token is fetched
    // first and passed on. Without it, `postFcmToken` gets only the advertising ID and fetches the
    // token itself.
    expect(getRegistrations()).toEqual([
      expect.objectContaining({ device_token: 'token', ad_id: ZERO_AD_ID, device_type: 'android' }),
    ]);
    expect(registerWithBraze).toHaveBeenCalledTimes(timesToBraze);
    expect(fetchConfig).toHaveBeenCalledTimes(1);
    expect(getPaths()).toContain('/api/orvik/device/check-in');
  },
);

test('in a browser the app asks for no permission, but loads its configuration and checks in', async () => {
  const web = jest.replaceProperty(platformFlags, 'isWeb', true);
  startServicesAfterFirstRender();
  await settled();
  // Restored before the expectations, so that a failing one can't leave the next tests in browser
  // mode.
  web.restore();
  expect(requestPermission).not.toHaveBeenCalled();
  expect(fetchConfig).toHaveBeenCalledTimes(1);
  expect(getPaths()).toEqual(['/api/orvik/device/check-in']);
});

test('the member and the use of the app are reported once the session is restored', async () => {
  // A failed request for the permission must not stop the other services. It also keeps the
  // registration out of the list of requests below.
  requestPermission.mockRejectedValue(new Error('no push service'));
  startServicesAfterFirstRender();
  await settled();
  store.dispatch(successLoginAction(sessionOf(1)));
  // One millisecond before the timeout, the member is already signed in, but nothing may be
  // reported yet.
  await jest.advanceTimersByTimeAsync(4999);
  await settled();
  expect(getPaths()).toEqual(['/api/orvik/device/check-in']);
  expect(setUser).not.toHaveBeenCalled();

  await jest.advanceTimersByTimeAsync(1);
  await settled();
  expect(setUser).toHaveBeenCalledWith({ id: '1' });
  const change = listen.mock.calls[0]![1] as (state: AppStateStatus) => void;
  // Drops the requests made so far, so that the list below holds only those caused by the change
  // of state.
  service.current.requests.length = 0;
  change('background');
  change('active');
  await settled();
  // Going to the background sends nothing. The order is fixed, because the second request starts
  // only when the promise of the first one has resolved.
  expect(getPaths()).toEqual(['/v7/app/user/active', '/api/orvik/device/active']);
});

// Another sender's message and one without data are ignored. The path takes the device ID 'd' from
// the message, not the stored one.
test('a push message in the background is acknowledged if the device service has sent it', async () => {
  await storage.setItem('deviceIdFromOrvik', 'stored');
  await receiveInBackground({ data: { agent: 'other', deviceId: 'd', messageId: 'm' } });
  await receiveInBackground({});
  expect(getPaths()).toEqual([]);
  await receiveInBackground({ data: { agent: 'orvik', deviceId: 'd', messageId: 'm' } });
  expect(getPaths()).toEqual(['/api/orvik/device/d/message/m/pong']);
});
