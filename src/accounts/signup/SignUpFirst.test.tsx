/*
 * Tests the first sign-up page, and in one case the second, with the real store and a stubbed
 * server. `open` renders a page inside hand-made navigation contexts, and `fillIn` brings the form
 * to the point where the next button is enabled. The tests then change one thing, or press the
 * button, and check the screen, the store or the calls of `navigate`. The store outlives each
 * test, so some tests set or clear parts of it first.
 */
import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { DOMAIN_LIST } from '@/core/config/constants';
import { successGuestLoginAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { runService } from '@test/service';
import { untilState } from '@test/untilState';

import { suggestEmailDomains } from './emailDomains';
import SignUpFirstScreen from './SignUpFirstScreen';
import { SignUpSecond } from './SignUpSecond';
import { setSignUpPlatformEmail, successCheckDuplicateEmailAction } from './signupSlice';
import { handleModalShowAction } from '../modalSlice';
import { successAuthenticateAction } from '../phone/authenticatePhoneSlice';

jest.mock('@/core/analytics/eventLog');

runService();

/**
 * Returns the `navigate` mock, so that a test can check which page was opened. `name` matters
 * because the page chooses its target by the route name.
 */
function open(params?: object, name = 'SignUpFirst', Page: ComponentType = SignUpFirstScreen) {
  const navigate = jest.fn();
  // React Navigation's focus hooks use `isFocused` and `addListener`. The page counts as focused
  // from the start, and each listener gets a function to unsubscribe.
  const navigation = { navigate, isFocused: () => true, addListener: () => () => undefined };
  render(
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <NavigationContext value={navigation as never}>
          <NavigationRouteContext value={{ key: name, name, params }}>
            <Page />
          </NavigationRouteContext>
        </NavigationContext>
      </QueryClientProvider>
    </Provider>,
  );
  return navigate;
}

const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);
const next = () => screen.getByRole('button', { name: '다음' });
/**
 * This is a toggle: after `fillIn`, a second press withdraws all agreements.
 */
const agreeAll = () => fireEvent.press(screen.getByRole('checkbox', { name: '약관 전체 동의' }));

/**
 * The password goes into both fields, so a weak one fails for its form and not for a mismatch. The
 * address is typed before the duplicate check is reported as successful, because a later change of
 * the address disables the next button again.
 */
function fillIn(password = 'abcd123!'): void {
  type('이메일', 'mina@example.com');
  type('비밀번호', password);
  type('비밀번호 확인', password);
  agreeAll();
  act(() => {
    store.dispatch(successCheckDuplicateEmailAction());
    store.dispatch(successAuthenticateAction());
  });
}

// Without text after the `@`, the whole list is offered. Otherwise the text after the first `@`
// must begin the domain, so `mina@na@x` gives the same result as `mina@na`. A completely typed
// domain is not suggested again.
test.each([
  ['', []],
  ['mina', DOMAIN_LIST],
  ['mina@', DOMAIN_LIST],
  ['mina@na', ['naver.com', 'nate.com']],
  ['mina@na@x', ['naver.com', 'nate.com']],
  ['mina@naver.com', []],
  ['mina@zz', []],
])('for the text "%s", the form suggests the domains %j', (text, domains) =>
  expect(suggestEmailDomains(text)).toEqual(domains),
);

test.each([
  ['a changed address', () => type('이메일', 'mina2@example.com')],
  ['an emptied address', () => type('이메일', '')],
  ['an emptied password', () => type('비밀번호', '')],
  ['a withdrawn agreement', () => fireEvent.press(screen.getByRole('checkbox', { name: /제 3자/ }))],
  ['withdrawing all agreements', agreeAll],
])('%s disables the button to the second page', (_, change) => {
  open();
  fillIn();
  // Proves that the form was complete, so that only the change can have disabled the button.
  expect(next()).toBeEnabled();
  change();
  expect(next()).toBeDisabled();
});

test('spaces around the address and the password are removed', () => {
  open();
  // One space is inside the address, so trimming the ends would not be enough.
  type('이메일', 'mina @example.com ');
  for (const label of ['비밀번호', '비밀번호 확인']) type(label, ' abcd123!');
  expect(store.getState().signup.form).toMatchObject({
    email: 'mina@example.com',
    password: 'abcd123!',
    passwordCheck: 'abcd123!',
  });
});

// `changeText` doesn't blur the field, so the press on the button is the first check of the
// password.
test('a weak password is found by the button, too, if its field never loses the focus', () => {
  const navigate = open();
  fillIn('abcd');
  fireEvent.press(next());
  expect(navigate).not.toHaveBeenCalled();
  expect(screen.getByText(/8자리 이상으로 설정해주세요/)).toBeOnTheScreen();
});

test('an error message disappears when the text is corrected, although the field is still focused', () => {
  const messages = () => screen.queryAllByText(/형식을 확인해|조합해 8자리|일치하지 않습니다/);
  open();
  type('이메일', 'mina@');
  type('비밀번호', 'abcd');
  type('비밀번호 확인', 'abcd123!');
  // The blur of the password field checks both password fields, so two blurs give three messages:
  // the incomplete address, the weak password and the mismatch.
  for (const label of ['이메일', '비밀번호']) fireEvent(screen.getByLabelText(label), 'blur');
  expect(messages()).toHaveLength(3);
  type('이메일', 'mina@example.com');
  expect(screen.getByRole('button', { name: '중복 확인' })).toBeEnabled();
  // No blur follows, so the change itself must remove the messages. The new text also equals the
  // repeated password, which removes two messages at once.
  type('비밀번호', 'abcd123!');
  expect(messages()).toHaveLength(0);
});

// Both pages open with `from`, but only the member's page passes it on. `toEqual` ignores
// properties that are undefined, so `platform` and `email` needn't be listed.
test.each([
  ['SignUpFirst', ['SignUpSecond', { from: 'mypage' }]],
  ['GuestSignUpFirst', ['GuestSignUpSecond']],
])('%s opens the second page of its own stack, and clears the form when it closes', (name, target) => {
  const navigate = open({ from: 'mypage' }, name);
  fillIn();
  fireEvent.press(next());
  expect(navigate.mock.calls).toEqual([target]);
  act(() => void store.dispatch(handleModalShowAction('isGuestCheckShow')));
  screen.unmount();
  expect(store.getState().modal.isGuestCheckShow).toBe(false);
  // Searches the whole serialized store, so a password left in another slice is found too.
  expect(JSON.stringify(store.getState())).not.toContain('abcd123!');
});

// Without a `platform`, the address in the route is ignored, and the values of the earlier sign-up
// are gone.
test("only a social sign-up uses the address from the route's parameters", () => {
  open({ platform: 'APPLE', email: 'apple@example.com' });
  expect(store.getState().signup.platformEmail).toBe('apple@example.com');
  screen.unmount();
  open({ email: 'stranger@example.com' });
  expect(store.getState().signup).toMatchObject({ platform: '', platformEmail: '' });
});

test('a signed-in guest finds the number and the name filled in', async () => {
  // The guest must be signed in before the page opens. The stubbed server answers this token with
  // the guest 9001.
  store.dispatch(successGuestLoginAction({ guestAccessToken: 'kavrin-guest-9001' }));
  open({ isGuest: true });
  await screen.findByDisplayValue('01000009001');
  expect(store.getState().signup.form).toMatchObject({ idUserGuest: 9001, name: '손님하나' });
});

test("a guest's data that arrive late do not replace a typed number", async () => {
  store.dispatch(successGuestLoginAction({ guestAccessToken: 'kavrin-guest-9001' }));
  open({ isGuest: true });
  type('휴대전화 번호', '01012345678');
  // Wait until the guest's data are in the form. An earlier check would pass before they could
  // replace the number.
  await act(() => untilState(({ signup }) => signup.form.idUserGuest === 9001));
  expect(screen.getByDisplayValue('01012345678')).toBeOnTheScreen();
});

test.each([
  ['SignUpFirst', SignUpFirstScreen],
  ['SignUpSecond', () => <SignUpSecond handleBirthClick={jest.fn()} handleBuyCountClick={jest.fn()} />],
])('%s replaces the address that another sign-up has left in the store', (name, Page) => {
  store.dispatch(setSignUpPlatformEmail({ platformEmail: '' }));
  open({ platform: 'KAKAO', email: 'first.kakao@example.com' }, name, Page);
  expect(store.getState().signup.platformEmail).toBe('first.kakao@example.com');
});
