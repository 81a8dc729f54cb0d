/*
 * Logs a guest in with a phone number and a password, and checks which root screens remain or what
 * the fields contain. `sendLogin` returns right after the press, without waiting for the answer.
 * So each test decides what happens while the request is still pending.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { apiClient } from '@/core/api/http';
import { navigateGoBack, navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { getRootRouteNames, flush, renderLoginApp } from '@test/loginApp';
import { runService } from '@test/service';

runService();
/**
 * The spy has no replacement, so requests still reach the test service. It only records the
 * promises that `post` returns.
 */
const post = jest.spyOn(apiClient, 'post');

const passwordField = () => screen.getByLabelText('비밀번호를 입력해주세요.');

async function sendLogin(password = '1234'): Promise<void> {
  await renderLoginApp(['Main'], ['Guest', { screen: 'GuestLogin' }]);
  fireEvent.changeText(screen.getByLabelText('휴대전화 번호를 입력해주세요.'), '01000009001');
  fireEvent.changeText(passwordField(), password);
  fireEvent.press(screen.getByRole('button', { name: '견적함 보기' }));
}

test('after a login, the estimates replace the login screen', async () => {
  await sendLogin();
  await waitFor(() => expect(getRootRouteNames()).toEqual(['Main', 'User']));
});

test('an answer that comes after the guest has left the login opens no screen', async () => {
  await sendLogin();
  act(navigateGoBack);
  // Waits for the very request that the press has sent, and then for the work that follows it.
  // Without this, the check could pass before a late navigation had its chance.
  await act(() => post.mock.results.at(-1)!.value);
  await flush();
  expect(getRootRouteNames()).toEqual(['Main']);
});

test('after the search for the password, the password field is empty and the phone number remains', async () => {
  await sendLogin('9999');
  const refusal = await screen.findByText('비밀번호가 일치하지 않습니다.');
  act(() => navigationDispatch(routeActions.navigate('Guest', { screen: 'GuestFindPassword' })));
  // `popTo` returns to the mounted login screen with new parameters, so the typed phone number can
  // survive.
  act(() => navigationDispatch(routeActions.popTo('GuestLogin', { from: 'find_password' })));
  await waitFor(() => expect(passwordField()).toHaveDisplayValue(''));
  expect(refusal).not.toBeOnTheScreen();
  expect(screen.getByLabelText('휴대전화 번호를 입력해주세요.')).toHaveDisplayValue('01000009001');
});
