import { setAccessTokenAction, successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { pushSettings } from '@service/features/pushSettings';
import { ok, refuse, type ServiceReply } from '@service/http';
import { membersOf, tokenOf } from '@service/members';
import { runService } from '@test/service';
import { untilState } from '@test/untilState';

import {
  DEFAULT_PUSH_SETTINGS,
  handlePushDataLoadAction,
  handlePushSetLoadAction,
  updateDevicePermissionAction,
  type PushKey,
} from './permissionSlice';

/** What the server does in place of its work, by method. */
let trouble: Record<string, (() => ServiceReply | Promise<ServiceReply>) | undefined>;

const service = runService({
  overrides: pushSettings.map((route) => ({
    ...route,
    handle: (request) => trouble[route.method]?.() ?? route.handle(request),
  })),
});

const state = () => store.getState().permission;
const member = () => membersOf(service.current)[0]!;
const sent = (method: string) => service.current.requests.filter((request) => request.method === method);

function signIn(pushOff: string[]): void {
  member().pushOff = pushOff;
  store.dispatch(setAccessTokenAction({ accessToken: tokenOf(member()) }));
}

const settled = () =>
  untilState(({ permission }) => !permission.pushLoading && !permission.pushSettingLoading);
const tap = (targetKey: PushKey) =>
  store.dispatch(handlePushSetLoadAction({ targetKey, deviceId: 'phone-1' }));

async function load(): Promise<void> {
  store.dispatch(handlePushDataLoadAction('phone-1'));
  await settled();
}

beforeEach(async () => {
  trouble = {};
  store.dispatch(successLogoutAction());
  await storage.clear();
  service.current.memory.clear();
  service.current.requests.length = 0;
});

test.each([
  [1, true],
  [2, false],
  [0, false],
])('permission status %i counts as %s', (status, isGranted) => {
  store.dispatch(updateDevicePermissionAction(status));
  expect(state().devicePermission).toBe(isGranted);
});

test('a guest is known by the installation, a member by the token; the device header needs a stored version', async () => {
  await load();
  tap('recent_car_push');
  await settled();
  await load();
  expect(state().pushData?.recent_car_push).toBe('N');

  await storage.setItem('app_version', '8.3.3.12');
  signIn([]);
  await load();
  expect(state().pushData?.recent_car_push).toBe('Y');
  const [guest, , own] = sent('GET');
  expect([guest?.url.search, own?.url.search]).toEqual(['?version=new&device_id=phone-1', '?version=new']);
  expect(Object.keys(guest!.headers).filter((name) => /authorization|orvik/.test(name))).toEqual([]);
  expect(own?.headers).toMatchObject({ 'x-kvr-app-version': '8.3.3.12', 'x-orvik-device-id': 'phone-1' });
});

test.each([
  ['a 401', () => refuse(401, 'expired')],
  ['no record', () => ok(null)],
])('after a load with %s, a toggle keeps what the member has refused', async (_, failure) => {
  signIn(['sms', 'favoriteCar']);
  trouble.GET = failure;
  await load();
  expect(state().pushData).toEqual(DEFAULT_PUSH_SETTINGS);

  tap('comment_push');
  await settled();
  expect(state().pushSettingError).not.toBeNull();
  expect(sent('POST')).toEqual([]);

  // The switch showed "on", so the tap means "off", although it is off already.
  trouble = {};
  tap('favorite_car_push');
  await settled();
  expect(sent('POST').map(({ body }) => body)).toEqual([
    { ...DEFAULT_PUSH_SETTINGS, favorite_car_push: 'N', sms_recv_agree: 'N', device_id: 'phone-1' },
  ]);
  expect(state().pushData?.sms_recv_agree).toBe('N');
});

test('of toggles that overlap, the later carries the value of the earlier', async () => {
  signIn([]);
  await load();
  (['comment_push', 'comment_push', 'sms_recv_agree'] as const).forEach(tap);
  await untilState(({ permission }) => permission.pushData?.sms_recv_agree === 'N');
  expect(member().pushOff).toEqual(['comment', 'sms']);
});

test('a load switches the service’s own news on, without undoing a toggle that was tapped meanwhile', async () => {
  signIn([]);
  await load();
  member().pushOff = ['all', 'sms'];
  store.dispatch(handlePushDataLoadAction('phone-1'));
  tap('comment_push');
  await untilState(({ permission }) => permission.pushData?.comment_push === 'N');
  expect(sent('POST')[0]?.body).toEqual({ ...DEFAULT_PUSH_SETTINGS, sms_recv_agree: 'N' });
  expect(member().pushOff).toEqual(['comment', 'sms']);
});

test('a refused toggle moves nothing', async () => {
  signIn(['sms']);
  await load();
  trouble.POST = () => refuse(500, 'down');
  tap('sms_recv_agree');
  await settled();
  expect(state()).toMatchObject({
    pushData: { sms_recv_agree: 'N' },
    pushSettingError: { response: { status: 500 } },
  });
});

test('the record and the waiting toggles of one member do not reach the next user', async () => {
  signIn(['sms']);
  await load();
  store.dispatch(handlePushDataLoadAction('phone-1'));
  tap('comment_push');
  store.dispatch(successLogoutAction());
  expect(state().pushData).toBeNull();
  await load();
  expect(state().pushData).toEqual(DEFAULT_PUSH_SETTINGS);
  expect(sent('POST')).toEqual([]);
});
