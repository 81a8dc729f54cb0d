/*
 * Runs the device service against a test server and checks the requests it sends, the stored
 * values and the remote variables in the store. Replies come from `scripted` first, one per
 * matching request, and then from the normal route. The device ID lives in storage and in the
 * default headers of both clients, so `beforeEach` must clear both. The tests for retries and for
 * slow SDKs use fake timers, and `settled` lets the real asynchronous work finish between the
 * steps.
 */
import { apiClient, orvikClient } from '@/core/api/http';
import { handleCleanUpAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { airbridge } from '@/platform/airbridge';
import { braze } from '@/platform/braze';
import { firebase } from '@/platform/firebase';
import { pushMessaging } from '@/platform/push';
import { store } from '@/shell/store';
import { device as deviceRoutes } from '@service/features/device';
import type { ServiceReply } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import {
  postOrvikActive,
  postOrvikCheckIn,
  postOrvikFcmMessagePressed,
  postOrvikFcmMessageRead,
  postOrvikLogout,
  requestPushOpenCount,
  requestUserActive,
} from './orvikService';
import { handleOrvikVariableSetAction } from './orvikSlice';
import { DEFAULT_REMOTE_VARIABLES } from './remoteVariables';

/** Replies to the next check-ins and sign-outs. If there are none left, the test server answers normally. */
let scripted: ServiceReply[] = [];

const service = runService({
  overrides: deviceRoutes
    .filter(({ path }) => /check-in|sign-out|orvik-check/.test(path))
    .map((route) => ({ ...route, handle: (request) => scripted.shift() ?? route.handle(request) })),
});

const answer = (result: object, status = 200): ServiceReply => ({ status, body: { result } });
const failure: ServiceReply = { status: 503 };

const sentTo = (path: string) => service.current.requests.filter(({ url }) => url.pathname.endsWith(path));
const getVariable = () => store.getState().orvik.variable;

beforeEach(async () => {
  scripted = [];
  service.current.requests.length = 0;
  // These headers outlive a test. If one stayed, the service would not look into the storage, and
  // a device without an ID would still send reports.
  for (const client of [apiClient, orvikClient]) delete client.defaults.headers.common['x-orvik-device-id'];
  await storage.clear();
  store.dispatch(handleCleanUpAction());
  store.dispatch(handleOrvikVariableSetAction(DEFAULT_REMOTE_VARIABLES));
});

afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

test('a check-in sends data about the device, and stores the ID and the variables from the reply', async () => {
  jest.spyOn(airbridge, 'getDeviceId').mockResolvedValue('a-1');
  jest.spyOn(braze, 'getInstallTrackingId').mockResolvedValue('b-2');
  jest.spyOn(pushMessaging, 'getToken').mockResolvedValue('push-token');
  const setUserId = jest.spyOn(braze, 'setUserId');
  await storage.setItem('app_version', '8.3.3.12');

  await postOrvikCheckIn(5);

  const [request] = sentTo('check-in');
  expect(request!.url.search).toBe('');
  expect(request!.body).toEqual({
    os: 'android',
    app: 'kavrin-app',
    appVersion: '8.3.3.12',
    fcmDeviceId: '',
    fcmToken: 'push-token',
    claims: ['airbridge:a-1', 'braze_device_id:b-2'],
  });
  const deviceId = await storage.getItem('deviceIdFromOrvik');
  expect(deviceId).toBeTruthy();
  expect(apiClient.defaults.headers.common['x-orvik-device-id']).toBe(deviceId);
  expect(orvikClient.defaults.headers.common['x-orvik-device-id']).toBe(deviceId);
  // The service passes on the `uid` of the reply, not its `deviceId`. The check works because the
  // test server gives both the same value.
  expect(setUserId).toHaveBeenCalledWith(deviceId);
  expect(getVariable().home?.benefit).toMatchObject({ enabled: true, DC: { click: 'home_draw_click' } });
  expect(JSON.parse((await storage.getItem('variableFromOrvik'))!)).toEqual(getVariable());
});

test('SDKs that fail or never answer do not prevent the check-in', async () => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'Date'] });
  jest.spyOn(firebase, 'getInstallationId').mockReturnValue(new Promise(() => undefined));
  jest.spyOn(pushMessaging, 'getToken').mockRejectedValue(new Error('no push service'));

  // Not awaited, because the check-in can't go on until the fake clock has moved past the time
  // limit for the installation ID that never arrives.
  void postOrvikCheckIn(5);
  await jest.advanceTimersByTimeAsync(5000);
  await settled();

  expect(sentTo('check-in')[0]!.body).toEqual({
    os: 'android',
    app: 'kavrin-app',
    appVersion: '8.3.3',
    fcmDeviceId: '',
    fcmToken: '',
  });
});

describe('attempts', () => {
  beforeEach(() => jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'Date'] }));

  const getQueries = () => sentTo('check-in').map(({ url }) => url.search);

  // Expects `count` requests, 3000 ms apart. With a count of 2, there is still one request after
  // 2999 ms, and the second follows 1 ms later. The last 60 seconds prove that no further attempt
  // is planned.
  async function runAttempts(count: number): Promise<void> {
    void postOrvikCheckIn(5);
    await settled();
    for (let next = 1; next < count; next += 1) {
      await jest.advanceTimersByTimeAsync(2999);
      await settled();
      expect(getQueries()).toHaveLength(next);
      await jest.advanceTimersByTimeAsync(1);
      await settled();
    }
    await jest.advanceTimersByTimeAsync(60_000);
    await settled();
  }

  // Nine failures are more than the service can use up: it sends one request and five retries, so
  // the sixth attempt is the last. Status 204 counts as complete, although it stores nothing. A
  // 200 without a device ID leads to a retry, which gets the normal reply.
  test.each<[string, ServiceReply[], string[]]>([
    ['success', [], ['']],
    ['one failure', [failure], ['', '?retry=1']],
    [
      'failures without end',
      Array(9).fill(failure),
      ['', '?retry=1', '?retry=2', '?retry=3', '?retry=4', '?retry=5'],
    ],
    ['success of another kind', [{ status: 204 }], ['']],
    ['no device id', [answer({ isSigned: true })], ['', '?retry=1']],
  ])('%s', async (_, replies, queries) => {
    scripted = replies;
    await runAttempts(queries.length);
    expect(getQueries()).toEqual(queries);
  });

  test('a reply without a device ID is followed by only one retry, even if a later request fails', async () => {
    signInAs(1);
    // The first reply has `isSigned: false`, so the same attempt also sends `orvik-check`, and
    // that request gets the failure. Both problems belong to one attempt and start one timer. The
    // retry then gets the normal reply.
    scripted = [answer({ isSigned: false }), failure];
    await runAttempts(2);
    expect(getQueries()).toEqual(['', '?retry=1']);
  });

  test('a reply without a device id still brings the variables', async () => {
    await storage.setItem('deviceIdFromOrvik', 'known');
    scripted = [answer({ isSigned: true, uid: 'u', variable: { forum: { enabled: false } } })];
    // The missing ID plans a retry, but the fake clock stands still here. Otherwise the normal
    // reply would replace the variables and the stored ID before the checks.
    void postOrvikCheckIn(5);
    await settled();
    expect(getVariable()).toEqual({ forum: { enabled: false } });
    expect(await storage.getItem('deviceIdFromOrvik')).toBe('known');
  });
});

test('the device is assigned to the signed-in member only once', async () => {
  signInAs(1);
  await postOrvikCheckIn(5);
  // The second reply reports the device as signed, so no other claim follows.
  await postOrvikCheckIn(5);
  const claims = sentTo('orvik-check');
  expect(claims).toHaveLength(1);
  expect(claims[0]!.status).toBe(200);
  // The claim already carries the new device ID, because the service sets the default header
  // before it sends the claim.
  expect(claims[0]!.headers).toMatchObject({
    authorization: 'Bearer kavrin-member-1',
    'x-orvik-device-id': await storage.getItem('deviceIdFromOrvik'),
  });
});

test('receipts contain the device ID of the push and a nonce', async () => {
  await storage.setItem('deviceIdFromOrvik', 'stored');
  await postOrvikFcmMessageRead({ deviceId: 'd1', messageId: 'm1' });
  await postOrvikFcmMessagePressed({ deviceId: 'd1', messageId: 'm1' });
  const [arrival, opening] = service.current.requests;
  expect(arrival!.url.pathname).toBe('/api/orvik/device/d1/message/m1/pong');
  expect(opening!.url.pathname + opening!.url.search).toBe('/api/orvik/device/d1/message/m1/read?from=PUSH');
  // The header holds this device's stored ID, while the path holds the ID from the push. The two
  // may differ.
  expect(arrival!.headers['x-orvik-device-id']).toBe('stored');
  // Thirteen digits of the time in milliseconds, then a number from 1000000 to 9999999, which
  // always has seven digits.
  expect(arrival!.headers['x-orvik-request-nonce']).toMatch(/^\d{13}\.[1-9]\d{6}$/);
});

test('a device that has never checked in reports nothing', async () => {
  await postOrvikFcmMessageRead({ deviceId: 'd1', messageId: 'm1' });
  await postOrvikActive();
  await postOrvikLogout();
  expect(service.current.requests).toHaveLength(0);
});

// Variables are stored only if the reply has a `uid` that isn't empty and a record with at least
// one entry. In the other cases the defaults stay.
test.each([
  ['with a user id', { uid: 'u', variable: { forum: {} } }, { forum: {} }],
  ['without a user id', { uid: '', variable: { forum: {} } }, DEFAULT_REMOTE_VARIABLES],
  ['with an empty record', { uid: 'u', variable: {} }, DEFAULT_REMOTE_VARIABLES],
])('a sign-out reply %s', async (_, result, expected) => {
  // Without a stored ID, the sign-out would send no request, and the scripted reply would stay
  // unused.
  await storage.setItem('deviceIdFromOrvik', 'stored');
  scripted = [answer(result)];
  await postOrvikLogout();
  expect(getVariable()).toEqual(expected);
});

test('the reports to the main server contain the device, and ignore failures', async () => {
  await requestUserActive();
  // Nobody is signed in, so the body has no `id_user`. A missing installation ID is sent as an
  // empty text.
  expect(sentTo('user/active')[0]!.body).toEqual({ device_id: '', device_type: 'android' });
  jest.spyOn(apiClient, 'post').mockRejectedValue(new Error('offline'));
  await expect(requestUserActive()).resolves.toBeUndefined();
  await expect(requestPushOpenCount({ id_batch_push_info: '3' })).resolves.toBeUndefined();
});
