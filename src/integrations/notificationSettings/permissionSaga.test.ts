/*
 * Runs the store of the app against a test service, and compares three things: the settings in the
 * store, the requests that the service received, and the settings it keeps for the member. A test
 * dispatches loads and toggles, waits for the store to reach a state, and then checks the results.
 * Answers can be replaced through `trouble`, even in the middle of a test. Store, storage and
 * service are shared by all tests, so each test starts with a logout and cleared data.
 */
import { successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { UNKNOWN_OUTCOME_TEXT } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { pushSettings } from '@service/features/pushSettings';
import { answerWithData, refuse, type ServiceReply } from '@service/http';
import { membersOf } from '@service/members';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';
import { untilState } from '@test/untilState';

import {
  handlePushDataLoadAction,
  handlePushSetLoadAction,
  updateDevicePermissionAction,
  type PushSettingKey,
  type PushSettings,
} from './permissionSlice';

const ALL_ON: PushSettings = {
  all_recv_push: 'Y',
  recent_car_push: 'Y',
  comment_push: 'Y',
  favorite_car_push: 'Y',
  sms_recv_agree: 'Y',
};

/** Replaces the server's answers, by the method of the request. */
let trouble: Record<string, (() => ServiceReply | Promise<ServiceReply>) | undefined>;

const service = runService({
  overrides: pushSettings.map((route) => ({
    ...route,
    // Looks into `trouble` at each request, so a change there applies from the next request on.
    // Methods without an entry get the normal answer of the route.
    handle: (request) => trouble[route.method]?.() ?? route.handle(request),
  })),
});

const toast = jest.spyOn(Toast, 'show').mockReturnValue();
const state = () => store.getState().permission;
const member = () => membersOf(service.current)[0]!;
const sent = (method: string) => service.current.requests.filter((request) => request.method === method);

/**
 * `pushOff` lists what is switched off, under the names of the service: "sms" there is
 * `sms_recv_agree: 'N'` in the store.
 */
function signIn(pushOff: string[]): void {
  member().pushOff = pushOff;
  signInAs(member().id);
}

/**
 * Loads and toggles have separate flags, and both must be down.
 */
const settled = () =>
  untilState(({ permission }) => !permission.pushLoading && !permission.pushSettingLoading);
/**
 * Returns without waiting for the answer, so that a test can queue several actions.
 */
const tap = (targetKey: PushSettingKey) =>
  store.dispatch(handlePushSetLoadAction({ targetKey, deviceId: 'phone-1' }));

async function load(): Promise<void> {
  store.dispatch(handlePushDataLoadAction('phone-1'));
  await settled();
}

beforeEach(async () => {
  trouble = {};
  toast.mockClear();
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

test('a guest has the settings of the device, a member those of the account; the device header needs a stored version', async () => {
  await load();
  tap('recent_car_push');
  await settled();
  await load();
  expect(state().pushData?.recent_car_push).toBe('N');

  await storage.setItem('app_version', '8.3.3.12');
  signIn([]);
  await load();
  expect(state().pushData?.recent_car_push).toBe('Y');
  // The second request is the guest's reload after the toggle. The third is the member's, sent
  // once the version was stored.
  const [guest, , own] = sent('GET');
  expect([guest?.url.search, own?.url.search]).toEqual(['?version=new&device_id=phone-1', '?version=new']);
  expect(Object.keys(guest!.headers).filter((name) => /authorization|orvik/.test(name))).toEqual([]);
  expect(own?.headers).toMatchObject({ 'x-kvr-app-version': '8.3.3.12', 'x-orvik-device-id': 'phone-1' });
});

test.each([
  ['a 401', () => refuse(401, 'expired')],
  ['no record', () => answerWithData(null)],
])(
  'after a load with %s no setting is switched on, and a later toggle changes only its own setting',
  async (_, failure) => {
    signIn(['sms', 'favoriteCar']);
    trouble.GET = failure;
    await load();
    expect(state().pushData).toBeNull();
    // No settings have been loaded, so there is no shown value to reverse. The toggle fails before
    // it sends anything.
    tap('comment_push');
    await settled();
    expect(sent('POST')).toEqual([]);

    trouble = {};
    await load();
    trouble.GET = failure;
    await load();
    expect(state().pushData).toMatchObject({ sms_recv_agree: 'N', favorite_car_push: 'N' });
    // The member has changed this setting on another phone.
    member().pushOff = ['sms'];
    trouble = {};
    // The failed load has left old settings in the store, with `favorite_car_push` off. Because of
    // that failure, the toggle loads the settings again before sending all of them. Otherwise it
    // would switch `favorite_car_push` off again.
    tap('comment_push');
    await settled();
    expect(member().pushOff).toEqual(['comment', 'sms']);
  },
);

test('a toggle that starts while another one is being sent keeps the change of that', async () => {
  signIn([]);
  await load();
  // Both taps on `comment_push` happen while 'Y' is shown, so both request 'N', and the second
  // doesn't switch it back on. The third toggle starts from the settings that the others have
  // stored.
  (['comment_push', 'comment_push', 'sms_recv_agree'] as const).forEach(tap);
  await untilState(({ permission }) => permission.pushData?.sms_recv_agree === 'N');
  expect(member().pushOff).toEqual(['comment', 'sms']);
});

test('a load switches all_recv_push on, without undoing a toggle that was tapped meanwhile', async () => {
  signIn([]);
  await load();
  member().pushOff = ['all', 'sms'];
  store.dispatch(handlePushDataLoadAction('phone-1'));
  tap('comment_push');
  await untilState(({ permission }) => permission.pushData?.comment_push === 'N');
  // The first request is the correction made by the load. The toggle waits for its answer, then
  // sends `comment_push: 'N'` together with the corrected settings.
  expect(sent('POST')[0]?.body).toEqual({ ...ALL_ON, sms_recv_agree: 'N' });
  expect(member().pushOff).toEqual(['comment', 'sms']);
});

/** The answer of a gateway if the server behind it takes too long. */
const lost: ServiceReply = { status: 504 };
const carriedOut = () => void (member().pushOff = []);

// In the fourth row, the first answer also clears `trouble`, so a repeated request reaches the
// service normally and one tap is enough. In the last row the service has made the change, but the
// store can't know that and still shows 'N'.
test.each([
  ['is refused', () => refuse(500, 'down'), 'N', ['에러가 발생했습니다.']],
  ['is refused for want of a session', () => refuse(401, 'expired'), 'N', ['에러가 발생했습니다.']],
  ['never arrives', () => lost, 'N', [UNKNOWN_OUTCOME_TEXT]],
  ['loses its first answer', () => ((trouble = {}), lost), 'Y', []],
  ['is carried out without any answer', () => (carriedOut(), lost), 'N', [UNKNOWN_OUTCOME_TEXT]],
])('a toggle that %s', async (_, answer, shown, told) => {
  signIn(['sms']);
  await load();
  trouble.POST = answer;
  tap('sms_recv_agree');
  await settled();
  expect(state().pushData?.sms_recv_agree).toBe(shown);
  expect(toast.mock.calls.flat()).toEqual(told);

  // The next tap again requests 'Y', which the user wanted. It doesn't reverse a change that the server has made.
  trouble = {};
  // The new value is the opposite of what was shown at the tap, not of what a reload finds. If the
  // service already has 'Y', the tap therefore sends 'Y' again.
  if (shown === 'N') tap('sms_recv_agree');
  await settled();
  expect([state().pushData?.sms_recv_agree, member().pushOff]).toEqual(['Y', []]);
});

test('the settings and pending toggles of a member are dropped when the user changes', async () => {
  signIn(['sms']);
  await load();
  store.dispatch(handlePushDataLoadAction('phone-1'));
  // This toggle waits behind the unfinished load, so the logout cancels it before its request is
  // sent.
  tap('comment_push');
  store.dispatch(successLogoutAction());
  expect(state().pushData).toBeNull();
  await load();
  expect(state().pushData).toEqual(ALL_ON);
  expect(sent('POST')).toEqual([]);
});
