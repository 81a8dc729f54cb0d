import { NavigationRouteContext } from '@react-navigation/native';
import { combineReducers, legacy_createStore as createStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import { Provider } from 'react-redux';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { Toast } from '@/ui/overlays/Toast';
import { setAppState } from '@test/setAppState';

import { AuthenticatePhone } from './AuthenticatePhone';
import {
  authenticatePhoneSlice,
  failureAuthNumberAction,
  successAuthenticateAction,
  successAuthNumberAction,
} from './authenticatePhoneSlice';

jest.mock('@/core/analytics/eventLog');
jest.useFakeTimers();

/** Renders the component without its saga. The test dispatches the server's answers itself. */
function show(props: ComponentProps<typeof AuthenticatePhone>) {
  jest.clearAllMocks();
  const store = createStore(combineReducers({ authenticatePhone: authenticatePhoneSlice.reducer }));
  const dispatch = jest.spyOn(store, 'dispatch');
  render(
    <Provider store={store}>
      <NavigationRouteContext value={{ key: 'form', name: 'Form', params: { from: 'mypage' } }}>
        <AuthenticatePhone {...props} />
      </NavigationRouteContext>
    </Provider>,
  );
  return {
    store,
    answer: (action: UnknownAction) => act(() => void store.dispatch(action)),
    requests: () =>
      dispatch.mock.calls.flatMap(([{ type, payload }]) => (type.includes('/request') ? [payload] : [])),
  };
}

const phoneField = () => screen.getByLabelText('휴대전화 번호');
const codeField = () => screen.getByLabelText('인증번호를 입력해주세요.');
const button = (name: string) => screen.getByRole('button', { name });

function wait(seconds: number): void {
  for (let second = 0; second < seconds; second += 1) act(() => jest.advanceTimersByTime(1000));
}

function send(phone: string): void {
  fireEvent.changeText(phoneField(), phone);
  fireEvent.press(button('인증번호 전송'));
}

test.each([
  [AUTH_PHONE_MODE.MODIFY, 1, false, 'signup_page1_code_click'],
  [AUTH_PHONE_MODE.FIND_EMAIL, 2, false, 'signup_page1_code_click'],
  [AUTH_PHONE_MODE.USER_FIND_PASSWORD, 3, 'a@b.co', 'find_id_code_click'],
])('in mode %i, the requests have the mode %i and the address %s', (mode, sentMode, email, event) => {
  const { answer, requests } = show({ mode, email: 'a@b.co' });
  send('0101234567');
  answer(successAuthNumberAction());
  fireEvent.changeText(codeField(), '012');
  expect(button('인증하기')).toBeDisabled();
  fireEvent.changeText(codeField(), '0123');
  fireEvent.press(button('인증하기'));

  expect(requests()).toEqual([
    { phone: '0101234567', mode: sentMode },
    { phone: '0101234567', number: 123, email },
  ]);
  expect(jest.mocked(sendLogEvent).mock.lastCall?.[0]).toEqual({ airbridge: event });
});

test('no code is requested for a short number, for a call-forwarding number, or by a second tap within a second', () => {
  const toast = jest.spyOn(Toast, 'show');
  const { requests } = show({ mode: AUTH_PHONE_MODE.SIGN_UP });
  send('010123456');
  send('05012345678');
  expect(toast).toHaveBeenCalledWith('안심번호가 아닌 실제 휴대폰 번호를 입력해주세요.');
  send('01012345678');
  expect(requests()).toEqual([]);
  expect(sendLogEvent).toHaveBeenCalledTimes(1);

  wait(1);
  send('01012345678');
  expect(requests()).toHaveLength(1);
});

test('the countdown runs from 3:00 to 0:00, and a second later the user can request a new code', () => {
  const { answer } = show({ mode: AUTH_PHONE_MODE.SIGN_UP });
  send('01012345678');
  answer(successAuthNumberAction());
  expect(screen.getByText('3:00')).toBeOnTheScreen();
  wait(115);
  expect(screen.getByText('1:05')).toBeOnTheScreen();
  wait(65);
  expect(screen.getByText('0:00')).toBeOnTheScreen();
  expect(button('인증번호 전송')).toBeDisabled();
  wait(1);
  expect(screen.queryByText('0:00')).toBeNull();
  expect(screen.getByText('인증 시간이 만료되었습니다.')).toBeOnTheScreen();
  expect(button('인증번호 전송')).toBeEnabled();
});

test('the countdown includes the time in another app, and ignores corrections of the clock', () => {
  const { answer } = show({ mode: AUTH_PHONE_MODE.SIGN_UP });
  const sleep = (seconds: number) => {
    setAppState('background');
    jest.setSystemTime(Date.now() + seconds * 1000);
    setAppState('active');
  };
  send('01012345678');
  answer(successAuthNumberAction());
  wait(7);
  for (const minutes of [10, -20]) jest.setSystemTime(Date.now() + minutes * 60_000);
  wait(1);
  expect(screen.getByText('2:52')).toBeOnTheScreen();
  // Timers pause while the phone sleeps.
  sleep(60);
  wait(1);
  expect(screen.getByText('1:51')).toBeOnTheScreen();
  sleep(600);
  wait(1);
  expect(screen.getByText('인증 시간이 만료되었습니다.')).toBeOnTheScreen();
});

test('a verified number is read-only and does not expire until the component unmounts', () => {
  const { answer, store } = show({ mode: AUTH_PHONE_MODE.SIGN_UP });
  send('01012345678');
  answer(successAuthNumberAction());
  answer(successAuthenticateAction());
  wait(2);
  expect([phoneField().props.editable, codeField().props.editable]).toEqual([false, false]);
  expect(store.getState().authenticatePhone.error.authNumber).toBe(false);
  screen.unmount();
  expect(store.getState().authenticatePhone).toEqual(authenticatePhoneSlice.getInitialState());
});

test('the error about a refused number disappears when the user types another one', () => {
  const { answer } = show({ mode: AUTH_PHONE_MODE.SIGN_UP });
  send('01012345678');
  answer(failureAuthNumberAction({ phone: '이미 가입된 번호' }));
  expect(screen.getByText('이미 가입된 번호')).toBeOnTheScreen();
  fireEvent.changeText(phoneField(), '0101234567');
  expect(screen.queryByText('이미 가입된 번호')).toBeNull();
});

test('a guest can clear a refused number at once, and no analytics event is logged for that', () => {
  const { answer } = show({ mode: AUTH_PHONE_MODE.GUEST_FIND_PASSWORD, isGuestFindPassword: true });
  send('01012345678');
  answer(failureAuthNumberAction({ phone: '없는 번호' }));
  expect(phoneField()).toHaveProp('editable', false);

  fireEvent.press(button('번호 변경'));
  expect(phoneField().props).toMatchObject({ editable: true, value: '' });
  expect(screen.queryByText('없는 번호')).toBeNull();
  expect(sendLogEvent).toHaveBeenCalledTimes(1);
});
