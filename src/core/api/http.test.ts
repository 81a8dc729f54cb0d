/*
 * Checks which headers the three API clients send, and what they do if a server refuses a request
 * or answers with a web page. The requests go to a fake service that records them, so a test sends
 * something through a client and then reads the last recorded request. Sessions come from actions
 * on the app's store, and a 401 shows its effect there, in `auth.isExpired`. Storage and login are
 * reset before each test, but the environment in memory is not.
 */
import { toggleEnv } from '@/core/config/environment';
import { expireSessionAction, successLoginAction, successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { answerWithHtml, createRoute } from '@service/http';
import { runService } from '@test/service';
import { sessionOf } from '@test/signInAs';

import { apiClient, sendAsBackgroundRequest, needsMemberToken, newApiClient, orvikClient } from './http';

// There are no screens here that could show a login.
jest.mock('@/shell/sessionSaga', () => ({ sessionSaga: () => undefined }));

/**
 * The spy still passes each action on to the store, so tests can check both the action and the
 * state that results from it.
 */
const dispatch = jest.spyOn(store, 'dispatch');
const refused = { status: 401, body: { message: 'no' } };

/**
 * The URL decides the outcome: on the main server, a GET is refused if its path contains
 * "request", and otherwise mostly succeeds with an empty object.
 */
const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7/community/slow', () => {
      // Signs in while the request is still open, so the client gets the 401 when the store
      // already has a newer token. `signIn` is declared further down, which works because this
      // runs only when a request arrives.
      signIn('new');
      return refused;
    }),
    createRoute('main', 'GET', '*', ({ url }) => (url.pathname.includes('request') ? refused : { body: {} })),
    createRoute('main', 'POST', '*', () => refused),
    createRoute('newer', 'GET', '*', () => ({ body: {} })),
    createRoute('device', 'GET', '*', () => refused),
    ...(['main', 'newer', 'device'] as const).map((role) =>
      createRoute(role, 'PUT', '*', () => answerWithHtml('\n<h1>Wi-Fi</h1>')),
    ),
  ],
});

const signIn = (accessToken: string) => store.dispatch(successLoginAction(sessionOf(1, { accessToken })));

const lastHeaders = () => service.current.requests.at(-1)!.headers;

beforeEach(async () => {
  await storage.clear();
  store.dispatch(successLogoutAction());
});

test.each([
  ['v7/app/auth/logout', true],
  ['v7/app/auth/login', false],
  ['v7.2/events/attendance/my', true],
  ['attendance/my', false],
  ['v7/car/grade/push/123', true],
  ['v7/car/grade/123', false],
  ['v7/brand/recently-view?num_brand=5', true],
  ['v7.1/car?keyword=forums', true],
  ['api/point/my', false],
])('a request to %s has the token of the member: %p', (url, expected) =>
  expect(needsMemberToken(url)).toBe(expected),
);

test("the member's token replaces the request's own token for paths that need it", async () => {
  signIn('secret');
  await apiClient.get('v7/community/11/5', { headers: { Authorization: 'Bearer guest' } });
  expect(lastHeaders().authorization).toBe('Bearer secret');
  await apiClient.get('v7/car/brand', { headers: { Authorization: 'Bearer guest' } });
  expect(lastHeaders().authorization).toBe('Bearer guest');
  // An empty token must leave the header out, not send "Bearer " with nothing behind it.
  signIn('');
  await apiClient.get('v7/community/11/5');
  expect(lastHeaders().authorization).toBeUndefined();
});

test('a web page as the answer is an error', async () => {
  for (const client of [apiClient, newApiClient, orvikClient]) {
    await expect(client.put('api/anything')).rejects.toThrow('The reply is a web page.');
  }
});

test('the newer server gets the device ID only together with the stored version', async () => {
  await newApiClient.get('api/store/products');
  expect(lastHeaders()).toMatchObject({ 'x-kvr-app-version': '8.3.3', 'x-kvr-os': 'android' });

  await storage.setItem('deviceIdFromOrvik', 'device-1');
  await newApiClient.get('api/store/products');
  expect(lastHeaders()['x-orvik-device-id']).toBeUndefined();
  await apiClient.get('v7/car/brand');
  expect(lastHeaders()['x-orvik-device-id']).toBe('device-1');

  await storage.setItem('app_version', '8.3.3.12');
  await newApiClient.get('api/store/products');
  expect(lastHeaders()).toMatchObject({ 'x-orvik-device-id': 'device-1', 'x-kvr-app-version': '8.3.3.12' });
});

test('the main server gets the headers of the last request to the device service', async () => {
  await storage.setItem('app_version', '8.3.3.14');
  await orvikClient.get('api/x').catch(() => undefined);
  // With the storage empty, the version that the main server gets can only come from the headers
  // of the request before.
  await storage.clear();
  await apiClient.get('v7/car/brand');
  expect(lastHeaders()['x-kvr-app-version']).toBe('8.3.3.14');
});

test('the device service uses the stored environment, and the other servers the one in memory', async () => {
  await storage.setItem('currentEnv', 'dev');
  await orvikClient.get('api/x').catch(() => undefined);
  await apiClient.get('v7/car/brand');
  expect(service.current.requests.slice(-2).map(({ environment }) => environment)).toEqual(['dev', 'pro']);
  await toggleEnv('dev');
  await apiClient.get('v7/car/brand');
  expect(service.current.requests.at(-1)!.environment).toBe('dev');
  // Clearing the storage doesn't reset the environment in memory, so later tests would otherwise
  // run in "dev".
  await toggleEnv('pro');
});

describe('a 401', () => {
  const isExpired = () => store.getState().auth.isExpired;
  beforeEach(() => signIn('expired'));

  test('makes the session expire, and rejects the request', async () => {
    await expect(apiClient.get('v7/community/request')).rejects.toMatchObject({ response: { status: 401 } });
    expect(dispatch).toHaveBeenCalledWith(expireSessionAction('v7/community/request'));
    expect(isExpired()).toBe(true);
  });

  test.each(['expired', ''])(
    'to a request with the old token "%s" does not end a newer session',
    async (token) => {
      signIn(token);
      await expect(apiClient.get('v7/community/slow')).rejects.toMatchObject({ response: { status: 401 } });
      expect(store.getState().auth.accessToken).toBe('new');
      expect(isExpired()).toBe(false);
    },
  );

  test('to a request from before a logout opens no login', async () => {
    // Not awaited, so the logout happens before the request leaves, which then has no token.
    const request = apiClient.get('v7/community/request');
    store.dispatch(successLogoutAction());
    // Forgets the logout action itself, which would fail the check below.
    dispatch.mockClear();
    await expect(request).rejects.toMatchObject({ response: { status: 401 } });
    expect(service.current.requests.at(-1)!.headers.authorization).toBeUndefined();
    expect(dispatch).not.toHaveBeenCalled();
    // A request that starts after the logout does report its 401, so being logged out isn't what
    // silenced the first one.
    await apiClient.get('v7/community/request').catch(() => undefined);
    expect(dispatch).toHaveBeenCalledWith(expireSessionAction('v7/community/request'));
  });

  test('to a background request opens no login', async () => {
    const reading = sendAsBackgroundRequest(() => apiClient.get('v7/community/request'));
    await expect(reading).rejects.toMatchObject({ response: { status: 401 } });
    expect(isExpired()).toBe(false);
  });

  test('to a path that is missing in NEED_AUTH_API prints an error', async () => {
    const tell = jest.spyOn(console, 'error').mockReturnValue();
    await apiClient.get('v7/new/request').catch(() => undefined);
    expect(tell).toHaveBeenCalledWith(expect.stringContaining('v7/new/request'));
  });

  test('to a sign-in request or from the device service changes nothing', async () => {
    await expect(apiClient.post('v7/app/auth/login')).rejects.toThrow();
    await expect(orvikClient.get('api/orvik/x')).rejects.toThrow();
    expect(isExpired()).toBe(false);
  });
});
