import type { UnknownAction } from '@reduxjs/toolkit';

import { store } from '@/shell/store';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';
import { phoneCodes } from '@service/features/phoneCodes';
import { refuse, type Route } from '@service/http';
import { codeSentTo } from '@service/sms';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { clearPhoneDataAction, setPhoneAuthAction } from './authenticatePhoneSlice';
import { requestAgainPhoneNumber, requestAuthenticate } from './phoneApi';
import { sendCodeAction, verifyCodeAction } from './phoneWorkers';

let areAnswersLost = false;
const withLosableAnswer = (route: Route): Route => ({
  ...route,
  handle: async (request) => {
    const reply = await route.handle(request);
    return areAnswersLost ? refuse(504, 'Gateway Timeout') : reply;
  },
});
const service = runService({ overrides: phoneCodes.map(withLosableAnswer) });
const toast = jest.spyOn(Toast, 'show');
const popup = jest.spyOn(Popup, 'show');

const state = () => store.getState().authenticatePhone;
const IDLE = state();

async function run(action: UnknownAction): Promise<void> {
  store.dispatch(action);
  await settled();
}

const sendCode = (phone: string, mode = 1) => run(sendCodeAction({ phone, mode }));
const rightCode = (phone: string) => Number(codeSentTo(service.current, phone));
const wrongCode = (phone: string) => (rightCode(phone) + 1) % 10_000;

function verify(phone: string, number: number, email: string | false = false) {
  store.dispatch(setPhoneAuthAction({ authNumber: 'typed' }));
  return run(verifyCodeAction({ phone, number, email }));
}

beforeEach(() => {
  areAnswersLost = false;
  store.dispatch(clearPhoneDataAction());
  toast.mockClear();
  popup.mockClear();
});

test('after a wrong code, the user can type the right one while the countdown runs', async () => {
  const phone = '01011110001';
  await sendCode(phone);
  expect(toast.mock.calls).toEqual([['인증번호가 발송되었습니다.']]);

  await verify(phone, wrongCode(phone));
  expect(state()).toMatchObject({
    phoneAuth: { authenticated: false, authenticating: true, isAbleAuth: true, showTimer: true, timer: 180 },
    error: { authNumber: '인증번호가 일치하지 않습니다.' },
  });

  await verify(phone, rightCode(phone));
  expect(state()).toMatchObject({
    phoneAuth: { authenticated: true, authenticating: false, isAbleAuth: false, showTimer: false },
    error: { authNumber: false },
  });
});

test.each([
  ['of a member with an e-mail account', '01000000001', 1, '이미 가입된 휴대전화 번호입니다.', undefined],
  ['of a member who signs in with Kakao', '01000000052', 1, false, '가입 안내'],
  ['that is barred', '01000000051', 1, false, '가입 제한 안내'],
  [
    'that belongs to no member, in the search for an ID',
    '01099990000',
    2,
    '입력하신 번호로 가입된 회원 정보가 없습니다.',
    undefined,
  ],
  [
    "that belongs to no guest, in the search for a guest's password",
    '01000000001',
    4,
    '상담을 신청한 내역이 없는 번호입니다.',
    undefined,
  ],
])('a number %s gets no code', async (_, phone, mode, line, dialog) => {
  await sendCode(phone, mode);
  expect(state()).toEqual({ phoneAuth: IDLE.phoneAuth, error: { phone: line, authNumber: false } });
  expect(popup.mock.calls[0]?.[0].title).toBe(dialog);
  expect(toast).not.toHaveBeenCalled();
});

test('if the SMS cannot be delivered, a toast says so, and the user can request another code', async () => {
  await sendCode('01000000306');
  expect(toast.mock.calls).toEqual([['문자를 보내지 못했습니다.']]);
  expect(state()).toEqual(IDLE);
});

test('if the user requests too many codes, only a toast is shown', async () => {
  for (let count = 0; count < 5; count += 1) await sendCode('01011110002');
  store.dispatch(clearPhoneDataAction());
  await sendCode('01011110002');
  expect(toast).toHaveBeenLastCalledWith(expect.stringContaining('너무 자주'));
  expect(state()).toEqual(IDLE);
});

describe('after every other refusal of a code, the countdown ends and the user can request a new code', () => {
  const stopped = { authenticating: false, authenticated: false, showTimer: false, timer: 0 };

  test('the typed code is cleared if the code was cancelled', async () => {
    const phone = '01011110003';
    await sendCode(phone);
    await requestAgainPhoneNumber({ phone });
    await verify(phone, rightCode(phone));
    expect(state().phoneAuth).toMatchObject({ ...stopped, authNumber: '' });
    expect(state().error.authNumber).toContain('만료된');
  });

  test('the typed code remains after five wrong ones', async () => {
    const phone = '01011110004';
    await sendCode(phone);
    for (let count = 0; count < 5; count += 1) await verify(phone, wrongCode(phone));
    expect(state().phoneAuth).toMatchObject({ ...stopped, authNumber: 'typed' });
    expect(state().error.authNumber).toContain('5번');
  });

  test("a member's code is accepted only together with that member's address", async () => {
    const phone = '01000000001';
    await sendCode(phone, 3);
    await verify(phone, rightCode(phone), 'member02@example.com');
    expect(state().phoneAuth).toMatchObject(stopped);
    await verify(phone, rightCode(phone), 'hong@example.com');
    expect(state().phoneAuth.authenticated).toBe(true);
  });
});

test('after a code request without an answer, the user can type the code or request another one', async () => {
  const phone = '01011110008';
  areAnswersLost = true;
  await sendCode(phone);
  expect(state()).toMatchObject({
    phoneAuth: { phone, isAbleAuth: true, showTimer: true, timer: 180, authenticating: false },
    error: { authNumber: expect.stringContaining('발송되었는지 확인하지 못했습니다.') },
  });
  areAnswersLost = false;
  await verify(phone, rightCode(phone));
  expect(state().phoneAuth.authenticated).toBe(true);
});

test('if the answer to a verification was lost, no message says that the code has expired', async () => {
  const phone = '01011110009';
  await sendCode(phone);
  areAnswersLost = true;
  await verify(phone, rightCode(phone));
  expect(state().phoneAuth).toMatchObject({ authenticated: false, showTimer: true });
  expect(state().error.authNumber).toContain('인증 결과를 확인하지 못했습니다.');

  areAnswersLost = false;
  await verify(phone, rightCode(phone));
  expect(state().phoneAuth).toMatchObject({ authenticating: false, showTimer: false });
  expect(state().error.authNumber).toBe('이전 인증 결과를 확인하지 못했습니다. 인증번호를 다시 받아 주세요.');
});

test('a double tap verifies the code only once', async () => {
  const phone = '01011110010';
  await sendCode(phone);
  const request = verifyCodeAction({ phone, number: rightCode(phone), email: false });
  store.dispatch(request);
  await run(request);
  expect(state().phoneAuth.authenticated).toBe(true);
});

test('an answer that comes after the form has closed does not reach the next form', async () => {
  store.dispatch(sendCodeAction({ phone: '01011110005', mode: 1 }));
  await run(clearPhoneDataAction());
  expect(codeSentTo(service.current, '01011110005')).toHaveLength(4);
  expect(state()).toEqual(IDLE);
});

test('the code 0000 is sent, but not a code that is no number', async () => {
  const request = { phone: '01011110006', email: false } as const;
  await expect(requestAuthenticate({ ...request, number: 0 })).rejects.toHaveProperty('response.status', 400);
  await expect(requestAuthenticate({ ...request, number: NaN })).rejects.toHaveProperty('status', 422);
});

test('if the user edits the number during a request, the field returns to the number that was sent', async () => {
  const phone = '01011110077';
  const edit = setPhoneAuthAction({ phone: '01099998888' });
  store.dispatch(sendCodeAction({ phone, mode: 1 }));
  await run(edit);
  expect(state().phoneAuth).toMatchObject({ phone, authenticating: true });

  store.dispatch(verifyCodeAction({ phone, number: rightCode(phone), email: false }));
  await run(edit);
  expect(state().phoneAuth).toMatchObject({ phone, authenticated: true });
});
