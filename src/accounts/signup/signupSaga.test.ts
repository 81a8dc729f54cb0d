/*
 * Drives the sign-up through its actions on the app's own store and checks what comes out: the
 * requests that reach the test service, the state, the toasts, the modals, the login navigation
 * and the analytics calls. The store and the service's member list are shared between the tests,
 * so `beforeEach` puts back what one test could leave for the next. Most full sign-ups go through
 * `finish`, which verifies the number, fills in the form and starts the guest check; without a
 * guest, the saga then submits by itself. Cancellation is tested by dispatching a change while the
 * check is still waiting for its reply.
 */
import type { UnknownAction } from '@reduxjs/toolkit';

import * as navigation from '@/core/navigation/navigation';
import { postOrvikCheckIn } from '@/integrations/device/orvikService';
import { airbridge } from '@/platform/airbridge';
import { facebook } from '@/platform/facebook';
import { firebase } from '@/platform/firebase';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import { guestsOf } from '@service/guests';
import { membersOf } from '@service/members';
import { codeSentTo } from '@service/sms';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import * as signup from './signupSlice';
import { handleModalCloseAction } from '../modalSlice';
import { setPhoneAuthAction } from '../phone/authenticatePhoneSlice';
import { requestAuthenticate, requestAuthNumber } from '../phone/phoneApi';

jest.mock('@/integrations/device/orvikService');

const service = runService();
/**
 * Only observed: without a mocked return value, the spy still calls the real `show`.
 */
const toast = jest.spyOn(Toast, 'show');
const openLogin = jest.spyOn(navigation, 'navigateToLogin').mockReturnValue();
const sdks = {
  signUp: jest.spyOn(airbridge, 'signUp').mockReturnValue(),
  sendEvent: jest.spyOn(airbridge, 'sendEvent').mockReturnValue(),
  logEvent: jest.spyOn(firebase, 'logEvent').mockResolvedValue(),
  registration: jest.spyOn(facebook, 'logCompletedRegistration').mockReturnValue(),
};

const state = () => store.getState().signup;
/**
 * Taken at import, before any test dispatches. Reducers create new objects instead of changing
 * this one, so it stays a valid picture of the untouched state.
 */
const EMPTY = state();
const submitted = () =>
  service.current.requests.filter(({ url }) => url.pathname.endsWith('/sign-up')).map(({ body }) => body);

/**
 * Dispatches all actions in one go and waits only at the end. A later action therefore arrives
 * while the request of an earlier one is still open, which the cancellation tests rely on.
 */
async function run(...actions: UnknownAction[]): Promise<void> {
  actions.forEach((action) => store.dispatch(action));
  await settled();
}

const PERSON = { password: 'abcd123!', name: '김민아', birth: { value: '1994' } };

/** Verifies the phone number, fills in the form and submits it. */
async function finish(phone: string, form: Partial<signup.SignUpForm>, platform = 'KAVRIN', from?: string) {
  // The code must be requested first, because `codeSentTo` then reads it from the service for the
  // next call.
  await requestAuthNumber({ phone, mode: 1 });
  await requestAuthenticate({ phone, number: Number(codeSentTo(service.current, phone)), email: false });
  // The form has to be filled before the guest check starts, since a change of the address or
  // nickname during the check cancels it. The nickname is the number without its first three
  // digits, so 01022220001 gives "22220001", unless `form` brings its own.
  await run(
    setPhoneAuthAction({ phone, authenticated: true }),
    signup.setSignUpFormAction({ email: `${phone}@example.com`, nickname: phone.slice(3), ...form }),
    signup.requestCheckGuestAction({ deviceId: 'device-1', phone, from, platform }),
  );
}

beforeEach(() => {
  store.dispatch(signup.clearSignUpFormAction());
  // `clearSignUpFormAction` resets only the form and its errors, so a social address from an
  // earlier test needs its own reset.
  store.dispatch(signup.setSignUpPlatformEmail({ platformEmail: '' }));
  store.dispatch(handleModalCloseAction('isGuestCheckShow'));
  // Empties the service's own array in place, so that `submitted` sees only the requests of the
  // current test.
  service.current.requests.length = 0;
  // Forgets the recorded calls but keeps the mocked return values, so the SDKs and the login stay
  // stubbed.
  jest.clearAllMocks();
});

describe('a duplicate check', () => {
  // Types the text before asking about it. In the opposite order, the typing would count as an
  // edit during the check and cancel it.
  const check = (field: string, text: string) => [
    signup.setSignUpFormAction({ [field]: text }),
    field === 'email'
      ? signup.requestCheckDuplicateEmailAction({ email: text })
      : signup.requestCheckDuplicateNicknameAction({ nickname: text }),
  ];

  // "Hong" with a capital letter is refused too, although the member's address is used in lower
  // case below. A nickname of spaces gets neither result: the text stays, the flag stays false and
  // no message appears.
  test.each([
    ['email', 'free@example.com', { email: 'free@example.com', isNotDuplicateEmail: true }, false],
    ['email', 'Hong@example.com', { email: '', isNotDuplicateEmail: false }, '이미 사용 중인 이메일입니다.'],
    ['nickname', '미나', { nickname: '미나', isNotDuplicateNickname: true }, false],
    ['nickname', '길동', { nickname: '', isNotDuplicateNickname: false }, '이미 사용 중인 닉네임입니다.'],
    ['nickname', '  ', { nickname: '  ', isNotDuplicateNickname: false }, false],
  ] as const)('of the %s "%s" leaves %j', async (field, text, form, line) => {
    await run(...check(field, text));
    expect(state()).toMatchObject({ form, error: { [field]: line } });
  });

  test.each([
    ['nickname', '미나'],
    ['nickname', '길동'],
    ['email', 'free@example.com'],
    ['email', 'hong@example.com'],
  ])('of the %s "%s" is ignored if the user has typed something else meanwhile', async (field, asked) => {
    // The last action edits the same field before the reply arrives, so the worker is cancelled.
    // The comparison covers the whole state, hence neither a flag nor an error may have changed.
    await run(...check(field, asked), signup.setSignUpFormAction({ [field]: 'other' }));
    expect(state()).toEqual({ ...EMPTY, form: { ...EMPTY.form, [field]: 'other' } });
  });
});

test('a second press shows no error if its guest check ends after the first sign-up has succeeded', async () => {
  const press = { deviceId: 'device-1', phone: '01022220009', from: undefined, platform: 'KAVRIN' };
  // `submitSignUp` dispatches the same clearing action when it succeeds, so this imitates a first
  // sign-up that ends while the second check is running. If the check went on, it would submit an
  // emptied form.
  await run(signup.requestCheckGuestAction(press), signup.clearSignUpFormAction());
  expect(toast).not.toHaveBeenCalled();
});

test('an e-mail sign-up is submitted and logged, clears the form, and opens the login without a session', async () => {
  const phone = '01022220001';
  await finish(phone, PERSON, 'KAVRIN', 'mypage');

  expect(submitted()).toEqual([
    {
      sns_type: 1,
      email: `${phone}@example.com`,
      password: 'abcd123!',
      phone,
      name: '김민아',
      nickname: '22220001',
      birth_date: '1994',
      location: '',
      buy_count: -1,
      gender: 'male',
      is_new: true,
      id_user_guest: null,
      device_type: 'android',
      device_id: 'device-1',
      platform: 'KAVRIN',
    },
  ]);
  // The saga clears the form after success, and `platformEmail` was already empty, so the whole
  // slice is back at its start.
  expect(state()).toEqual(EMPTY);
  expect(store.getState()).toMatchObject({
    auth: { accessToken: null },
    authenticatePhone: { phoneAuth: { phone: '', authenticated: false } },
  });
  expect(postOrvikCheckIn).toHaveBeenCalledWith(5);
  expect(openLogin).toHaveBeenCalledWith(expect.any(Function), false, { phone, from: 'signup' });
  expect(toast.mock.calls).toEqual([['가입이 완료되었습니다. \n로그인하고 가입 축하 포인트 확인하세요~!']]);
  expect(sdks.signUp).toHaveBeenCalledWith(
    { email: `${phone}@example.com`, phone },
    { action: 'male', label: '1994' },
  );
  expect(sdks.sendEvent.mock.calls).toEqual([
    ['sign_up', expect.objectContaining({ action: '회원가입', from: 'mypage', type: false })],
  ]);
  // The date depends on the day of the run, so only its shape is checked, for example 2031.04.09.
  expect(sdks.logEvent).toHaveBeenCalledWith('joined', {
    created: expect.stringMatching(/^\d{4}\.\d\d\.\d\d$/),
  });
  expect(sdks.registration).toHaveBeenCalledWith('email');
});

test("a Kakao sign-up sends Kakao's address and no personal data, and opens the login with the same route name", async () => {
  // Only the route name may survive. The old address must not reach the new login, and the exact
  // comparison of the parameters below would fail if it did.
  const loginParams = { routeName: 'MyCarPrice', email: 'old@example.com' };
  const stack = { routes: [{ name: 'Auth', state: { routes: [{ name: 'Login', params: loginParams }] } }] };
  jest.spyOn(navigation, 'getRootState').mockReturnValueOnce(stack as never);
  store.dispatch(signup.setSignUpPlatformEmail({ platformEmail: 'first.kakao@example.com' }));
  // The user has started an e-mail sign-up before, so the store contains its password.
  await finish('01022220002', { password: 'abcd123!' }, 'KAKAO');

  const [body] = submitted();
  expect(body).toMatchObject({ email: 'first.kakao@example.com', platform: 'KAKAO' });
  // The password is in the form but is dropped for a social account. Name and birth date are empty
  // here, and empty optional fields are left out of the body.
  for (const field of ['password', 'name', 'birth_date']) expect(body).not.toHaveProperty(field);
  expect(openLogin).toHaveBeenCalledWith(expect.any(Function), true, {
    routeName: 'MyCarPrice',
    phone: '01022220002',
    from: 'signup',
  });
  expect(sdks.sendEvent).not.toHaveBeenCalled();
});

test.each([
  ['another address', signup.setSignUpFormAction({ email: 'oth' })],
  ['half a password', signup.setSignUpFormAction({ password: 'a' })],
  ['a withdrawn consent', signup.setSignUpFormAction({ privacyAgreement: false })],
  ['leaving the page', handleModalCloseAction('isGuestCheckShow')],
])('%s cancels the guest check: nothing is submitted, and no modal opens', async (_, change) => {
  // The first number has no guest, so an uncancelled check would submit. The second belongs to a
  // guest, so it would open the modal. Both outcomes must be prevented.
  for (const phone of ['01022220007', '01000009002']) {
    const press = { deviceId: 'device-1', phone, from: undefined, platform: 'KAVRIN' };
    await run(signup.setSignUpFormAction(PERSON), signup.requestCheckGuestAction(press), change);
    expect(store.getState().modal.isGuestCheckShow).toBe(false);
  }
  expect(submitted()).toEqual([]);
});

test('a sign-up is submitted with its own phone number, although another one was typed since', async () => {
  const phone = '01022220010';
  // Typing another phone number isn't among the changes that cancel the check. The number travels
  // in the payload from the check to the submission and takes precedence over "0109" in the store.
  await run(
    signup.setSignUpFormAction({ ...PERSON, email: 'mina@example.com', nickname: '미나' }),
    signup.requestCheckGuestAction({ deviceId: 'device-1', phone, from: undefined, platform: 'KAVRIN' }),
    setPhoneAuthAction({ phone: '0109' }),
  );
  expect(submitted()).toMatchObject([{ phone }]);
});

test('an e-mail sign-up is submitted with the typed address, although a social sign-up was started before', async () => {
  // This address stays in the store, but the record uses it only if the platform isn't `KAVRIN`.
  store.dispatch(signup.setSignUpPlatformEmail({ platformEmail: 'first.kakao@example.com' }));
  await finish('01022220006', PERSON);
  expect(submitted()).toMatchObject([{ email: '01022220006@example.com' }]);
});

// The columns are the phone number, the guest's ID, the user's choice for `isNew`, and the guest
// ID expected on the new member. Keeping the consultations (`isNew` false) links guest 9001;
// declining leaves the member without a link.
test.each([
  ['01000009001', 9001, false, 9001],
  ['01000009002', 9002, true, undefined],
])(
  "a guest's number %s is submitted only after the user has chosen what to do with the consultations",
  async (phone, idUserGuest, isNew, takenOver) => {
    await finish(phone, PERSON);
    expect(submitted()).toEqual([]);
    expect(store.getState().modal.isGuestCheckShow).toBe(true);

    // Plays the answer to the modal. The check has set `isNew` to false, and the choice overwrites
    // it. This request carries no phone number, so the one that `finish` put into the store is
    // sent.
    await run(
      signup.setSignUpFormAction({ isNew }),
      signup.requestSubmitSignUpFormAction({ deviceId: 'device-1', from: undefined, platform: 'KAVRIN' }),
    );
    expect(submitted()).toMatchObject([{ id_user_guest: idUserGuest, is_new: isNew }]);
    expect(membersOf(service.current).at(-1)?.formerGuestId).toBe(takenOver);
    expect(guestsOf(service.current).map(({ id }) => id)).not.toContain(idUserGuest);
  },
);

const NICKNAME_TAKEN = [['이미 사용 중인 닉네임입니다.']];
const GENERAL_ERROR = [['오류가 발생하였습니다.']];

// The numbers are the expected sign-up requests: the incomplete form sends none, the other two are
// refused by the service. The barred number opens a notice instead of a toast. Its row comes last
// because `beforeEach` doesn't close that notice.
test.each([
  ['a nickname taken meanwhile', '01022220003', { ...PERSON, nickname: '길동' }, 1, NICKNAME_TAKEN, false],
  ['an incomplete form', '01022220004', { ...PERSON, name: '' }, 0, GENERAL_ERROR, false],
  ['a number whose account was deleted three days ago', '01000000056', PERSON, 1, [], true],
])('after %s the form stays as it was', async (_, phone, form, requests, toasts, isBarred) => {
  await finish(phone, form);
  expect(submitted()).toHaveLength(requests);
  expect(toast.mock.calls).toEqual(toasts);
  expect(store.getState().modal.isNoticeDeleteAccountShow).toBe(isBarred);
  // The form is cleared only after success, so the user can correct the entry and try again.
  expect(state().form).toMatchObject(form);
  expect(openLogin).not.toHaveBeenCalled();
});

test('a number can sign up again a month after its account was deleted, but not without verification', async () => {
  const members = membersOf(service.current);
  const before = members.length;
  // Submits directly, with a number for which this test has requested no code. This attempt must
  // not create a member.
  await run(
    setPhoneAuthAction({ phone: '01022220005' }),
    signup.setSignUpFormAction({ ...PERSON, email: 'sly@example.com', nickname: '슬쩍' }),
    signup.requestSubmitSignUpFormAction({ deviceId: '', from: undefined, platform: 'KAVRIN' }),
  );
  await finish('01000000057', { ...PERSON, email: 'back@example.com' });
  // Only members added since `before` are compared, and the array must have exactly one entry, so
  // the unverified attempt left nothing behind.
  expect(members.slice(before)).toMatchObject([{ phone: '010-0000-0057' }]);
});
