/*
 * Tests the login with an e-mail address in the whole app, against a test service: what is stored
 * and logged, which screen opens afterwards, and how refusals and pending requests behave. Most
 * tests build a stack of screens with `renderLoginApp`, fill in the form with `submit` or
 * `signIn`, and then read the root stack and the focused route. The store, the service and the
 * spies are shared by all tests, and the recorded calls are cleared before each one.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { getNavigationState } from '@/core/analytics/eventLog';
import { getHost } from '@/core/config/environment';
import { navigateGoBack } from '@/core/navigation/navigation';
import { setPushTokenSender } from '@/integrations/firebase/firebaseService';
import { airbridge } from '@/platform/airbridge';
import { errorReporter } from '@/platform/errorReporter';
import { firebase } from '@/platform/firebase';
import { pushMessaging } from '@/platform/push';
import { store } from '@/shell/store';
import { Toast } from '@/ui/overlays/Toast';
import {
  authRoute,
  getFocusedRoute,
  openRoute,
  press,
  getRootRouteNames,
  renderLoginApp,
  type RouteToOpen,
} from '@test/loginApp';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { requestRegisterFcmToken } from '../userApi';

const service = runService();
/**
 * Events are only recorded and go no further. The spy on the toast below has no replacement, so
 * toasts still work as usual.
 */
const sendEvent = jest.spyOn(airbridge, 'sendEvent').mockReturnValue();
const showToast = jest.spyOn(Toast, 'show');

// This clears the recorded calls but keeps the replacement of `sendEvent`.
beforeEach(() => jest.clearAllMocks());

const emailField = () => screen.getByLabelText('이메일을 입력해주세요.');
const passwordField = () => screen.getByLabelText('비밀번호를 입력해주세요.');
const loginButton = () => screen.getByRole('button', { name: '로그인' });
const eventNames = () => sendEvent.mock.calls.map(([name]) => name);

async function submit(email = 'hong@example.com', password = 'abcd123!'): Promise<void> {
  fireEvent.changeText(emailField(), email);
  fireEvent.changeText(passwordField(), password);
  await press('로그인');
}

/**
 * Signs in with the valid default account and waits until the final screen is open. Use it only
 * where the login must succeed, because it expects the toast.
 */
async function signIn(): Promise<void> {
  // The timers must be faked before the login, or the 10 ms timer would run on the real clock. The
  // three exceptions stay real, because the answer of the service could otherwise never arrive.
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  await submit();
  await settled();
  expect(showToast).toHaveBeenCalledWith('로그인에 성공하였습니다.');
  // After the login, the home opens, and 10 ms later the screen from which the login was opened.
  await act(() => jest.advanceTimersByTimeAsync(10));
  // Tests that wait for requests after this need the real clock again.
  jest.useRealTimers();
}

test('a login stores the session, and registers the device, its push notifications and its error reports for the member', async () => {
  const setUser = jest.spyOn(errorReporter, 'setUser');
  jest.spyOn(firebase, 'getInstallationId').mockResolvedValue('installation-1');
  jest.spyOn(pushMessaging, 'getToken').mockResolvedValue('push-1');
  // Connects the push token with the request that registers it, which is awaited at the end of
  // this test.
  setPushTokenSender(requestRegisterFcmToken);
  await renderLoginApp(['Main'], authRoute('EmailLogin', { from: 'mypage' }));
  await signIn();

  // The date depends on the moment of the login, so only its beginning, a year with four digits,
  // is compared.
  expect(store.getState().auth).toMatchObject({
    accessToken: 'kavrin-member-1',
    nickname: '길동',
    userId: 1,
    needPasswordChange: 'N',
    auth: 'normal',
    certified_date: expect.stringMatching(/^\d{4}-/),
    isSocialOnly: 'N',
    platform: ['KAVRIN', 'KAKAO'],
  });
  expect(setUser).toHaveBeenCalledWith({ id: '1' });
  // The click carries the origin 'mypage' as a prefix. 'sign_in' is there only because the login
  // was opened with a `from`.
  expect(eventNames()).toEqual([
    'view_login_user',
    'mypage_login_user_click',
    'sign_in',
    'airbridge.user.signin',
  ]);
  expect(sendEvent).toHaveBeenLastCalledWith(expect.anything(), {
    user: { email: 'hong@example.com', ID: '1' },
  });
  // These requests follow the login without holding it up, so they may still be on their way and
  // must be awaited. Their header proves that they already use the new session.
  for (const path of ['/v7/app/auth/orvik-check', '/v7/app/user/info/fcm/token']) {
    const { headers } = await act(() => service.current.waitFor(({ url }) => url.pathname === path));
    expect(headers.authorization).toBe('Bearer kavrin-member-1');
  }
});

test('a user without an account can open the sign-up', async () => {
  await renderLoginApp(
    ['Main'],
    authRoute('EmailLogin', { from: 'community_detail', routeName: 'CommunityDetail' }),
  );
  await press('이메일로 가입');
  // The sign-up gets the origin but not the route name, although the login had both.
  expect(getFocusedRoute()).toEqual(['SignUpFirst', { from: 'community_detail' }]);
});

describe('the screen that opens after a login', () => {
  // The post has a parameter of its own, so a test can tell the screen that waited from a new one
  // opened without parameters.
  const POST: RouteToOpen = ['CommunityDetail', { contentId: 7 }];
  const HOME = [
    'Main',
    { screen: 'TabRecommend', params: { screen: 'Recommend', params: { from: 'login_user' } } },
  ];
  // The address contains the access token that the service gives to this member.
  const flood = `${getHost()}/ads/flood-car-request?isInApp=true&token=kavrin-member-1`;
  // `brand` has no meaning for the login. It shows whether additional parameters reach the screen
  // that opens afterwards.
  const loginParams = { from: 'estimate', brand: '기아' };

  // The same results are expected with one login screen and with two, because the sign-in screens
  // must all disappear, however many there are.
  describe.each(['EmailLogin', 'Login'])('if the login was opened with the screen %s', (first) => {
    // Each row has the route name, the expected root stack and the parameters of the focused
    // screen. 'EstimateList' opens inside 'User'. 'CarMatch' and unknown names just return to the
    // post. 'floodCarLogin' also removes the post, since it goes back to the first screen before
    // it opens the page. 'CarPlateForm' opens without parameters, although the login had some.
    test.each<[string, string[], object | undefined]>([
      ['EstimateList', ['Main', 'CommunityDetail', 'User'], { screen: 'EstimateList' }],
      ['CarMatch', ['Main', 'CommunityDetail'], POST[1]],
      ['CarPlateForm', ['Main', 'CommunityDetail', 'CarPlateForm'], undefined],
      ['MyCarPrice', ['Main', 'CommunityDetail', 'MyCarPrice'], undefined],
      ['floodCarLogin', ['Main', 'Web'], { title: '카브린 침수차 지원금', url: flood }],
      [
        'auto-cashback',
        ['Main', 'CommunityDetail', 'AutoCashbackConsulting'],
        { ...loginParams, routeName: 'auto-cashback' },
      ],
      ['no-such-route', ['Main', 'CommunityDetail'], POST[1]],
      // This screen confirms a purchase. A login must not open it.
      ['PointConfirmDone', ['Main', 'CommunityDetail'], POST[1]],
    ])('for the route name %s', async (routeName, stack, params) => {
      await renderLoginApp(['Main'], POST, authRoute(first, { ...loginParams, routeName }));
      // From the landing, the form is one press away, and the route name has to survive this step
      // too.
      if (first === 'Login') await press('이메일로 로그인');
      await signIn();
      expect(getRootRouteNames()).toEqual(stack);
      expect(getFocusedRoute()[1]).toEqual(params);
    });
  });

  test('if a hosted page has opened the login for a car sale, the form for the sale replaces that page', async () => {
    await renderLoginApp(
      ['Main'],
      ['Web', { title: '이벤트' }],
      authRoute('EmailLogin', { routeName: 'sell-my-car' }),
    );
    await signIn();
    // There is one 'Web' and not two: after the login closes, the hosted page is in front again,
    // and navigating to the same route gives it new parameters instead of adding a screen.
    expect(getRootRouteNames()).toEqual(['Main', 'Web']);
    expect(getFocusedRoute()[1]).toEqual({ title: '내차팔기', url: `${getHost()}/sell-my-car` });
  });

  test('after a reload on the login, the form for the car sale opens above the home', async () => {
    await renderLoginApp(authRoute('EmailLogin', { routeName: 'sell-my-car' }));
    await signIn();
    // Nothing waits behind the login here, so the home has to take its place first. Otherwise the
    // user could not go back from the form.
    expect(getRootRouteNames()).toEqual(['Main', 'Web']);
  });

  // The screen to return to is nested here. Its name and parameters must be found through the
  // navigator that holds it, or 'Cafe' would open at another screen.
  const CAFE: RouteToOpen = ['Cafe', { screen: 'CafeDetail', params: { forumId: 3 } }];
  const [landing, form] = [authRoute('Login'), authRoute('EmailLogin')];

  // Each row has the steps that build the stack, the expected root stack and the focused route. A
  // return to the earlier screen needs two things: the landing is among the sign-in screens, and
  // some screen waits behind them. The first two rows lack the landing and the third has nothing
  // behind it, so these end at the home. In the others, the home opens first, and the screen
  // follows 10 ms later.
  test.each<[string, [RouteToOpen, ...RouteToOpen[]], string[], unknown[]]>([
    ['the home, if the e-mail login was opened directly', [['Main'], POST, form], ['Main'], HOME],
    ['the home, if a link has opened the e-mail login', [form], ['Main'], HOME],
    ['the home, if the login was the first screen', [landing, form], ['Main'], HOME],
    ['the screen below the login', [['Main'], POST, landing, form], ['Main', 'CommunityDetail'], POST],
    [
      'the same screen, if the user has opened the login a second time above it',
      [['Main'], POST, landing, form, landing, form],
      ['Main', 'CommunityDetail'],
      POST,
    ],
    [
      'the same screen, if it is inside a nested stack',
      [['Main'], CAFE, landing, form],
      ['Main', 'Cafe'],
      ['CafeDetail', { forumId: 3 }],
    ],
  ])('without a route name: %s', async (_, steps, stack, front) => {
    await renderLoginApp(...steps);
    await signIn();
    expect(getRootRouteNames()).toEqual(stack);
    expect(getFocusedRoute()).toEqual(front);
  });

  // The last step opens the login again with only a `from`. So the route name can come only from
  // the parameters of the first step.
  test('the route name survives a search for the password', async () => {
    await renderLoginApp(
      ['Main'],
      authRoute('EmailLogin', { routeName: 'MyCarPrice' }),
      authRoute('FindPassword'),
      authRoute('EmailLogin', { from: 'find_password' }),
    );
    await signIn();
    expect(getRootRouteNames()).toEqual(['Main', 'MyCarPrice']);
  });
});

describe('while a login is pending', () => {
  /** Presses the button without waiting, because the stand-in service answers at once. */
  function pressLogin(password = 'abcd123!'): void {
    fireEvent.changeText(emailField(), 'hong@example.com');
    fireEvent.changeText(passwordField(), password);
    fireEvent.press(loginButton());
  }

  test('a second press sends nothing', async () => {
    await renderLoginApp(['Main'], authRoute('EmailLogin'));
    pressLogin();
    fireEvent.press(loginButton());
    await settled();
    // Exactly one toast means that the second press did not lead to a second login.
    expect(showToast.mock.calls).toEqual([['로그인에 성공하였습니다.']]);
  });

  // Both kinds of answer are tried, because a success and a refusal take different ways through
  // the screen, and each must stop when the user has left.
  test.each([
    ['signed in', 'abcd123!'],
    ['informed about a refusal', 'wrong123!'],
  ])('a user who leaves the screen is not %s', async (_, password) => {
    await renderLoginApp(['Main'], authRoute('EmailLogin'));
    pressLogin(password);
    act(navigateGoBack);
    // The answer arrives during this wait, after the screen has closed. Without it, the checks
    // below would pass too early.
    await settled();
    expect(store.getState().auth.accessToken).toBeNull();
    expect(showToast).not.toHaveBeenCalled();
    // The click stays the last event, so neither 'sign_in' nor a failure was logged. It has no
    // prefix, because the login was opened without an origin.
    expect(eventNames().at(-1)).toBe('login_user_click');
  });
});

test('a refusal is shown below the password and disables the button until the user edits a field', async () => {
  await renderLoginApp(['Main'], authRoute('EmailLogin', { from: 'mypage' }));
  await submit('locked@example.com', 'drive123!');
  await screen.findByText('보안을 위해 잠긴 계정입니다. 고객센터로 문의해 주세요.');
  // The status 317 of the refusal is part of the event name, between the origin and the rest.
  expect(eventNames().at(-1)).toBe('mypage_317_login_user_fail');
  expect(loginButton()).toBeDisabled();

  // Editing the address is enough to remove the message, although it stands below the password.
  fireEvent.changeText(emailField(), 'hong@example.com');
  expect(screen.queryByText(/잠긴 계정/)).toBeNull();
  // The password is still the one typed for the locked account, so this attempt is refused for
  // another reason. Then editing the password must remove the message as well.
  await press('로그인');
  await screen.findByText('이메일 또는 비밀번호가 일치하지 않습니다.');
  fireEvent.changeText(passwordField(), 'abcd123!');
  expect(screen.queryByText(/일치하지 않습니다/)).toBeNull();
  expect(loginButton()).toBeEnabled();
  expect(showToast).not.toHaveBeenCalled();
});

// After the search for an ID, the found address replaces the typed one and the password stays.
// After the search for a password, both fields are emptied.
test.each([
  [{ email: 'hong@example.com', from: 'find_id' }, 'hong@example.com', 'abcd123!'],
  [{ from: 'find_password' }, '', ''],
])('a search that returns with %j fills the fields with "%s" and "%s"', async (params, email, password) => {
  await renderLoginApp(['Main'], authRoute('EmailLogin'));
  fireEvent.changeText(emailField(), 'hong@example');
  fireEvent.changeText(passwordField(), 'abcd123!');
  // Opens the login again while it is already in front, so the fields must follow the new
  // parameters and not just their first values.
  await openRoute(...authRoute('EmailLogin', params));
  expect(emailField()).toHaveDisplayValue(email);
  expect(passwordField()).toHaveDisplayValue(password);
});

test('the address from the parameters is used only if it is a string', async () => {
  await renderLoginApp(['Main'], authRoute('Login', { email: 'hong@example.com' }));
  await press('이메일로 로그인');
  expect(emailField()).toHaveDisplayValue('hong@example.com');
  // `false` means that there is no address. The field must then become empty, and not keep the
  // address from before.
  await openRoute(...authRoute('EmailLogin', { email: false, from: 'find_id' }));
  expect(emailField().props.value).toBe('');
});

test('the breadcrumbs contain both login screens, although they are in one stack', async () => {
  await renderLoginApp(['Main'], authRoute('Login'));
  await press('이메일로 로그인');
  // The root stack would show just one entry for both screens, so the breadcrumbs have to look
  // into the nested stack.
  expect(getNavigationState(store.getState().breadCrumbs.navigation)).toEqual(['Login', 'EmailLogin']);
});

test('spaces around the address and the password are not sent', async () => {
  await renderLoginApp(authRoute('EmailLogin'));
  // Empties the list of requests in place, so that the wait below can't find a login that was sent
  // earlier.
  service.current.requests.length = 0;
  // The space, the leading blank and the line break are typical of pasted text. They must be gone
  // from the body of the request.
  await submit('hong@example.com ', ' abcd123!\n');
  const { body } = await act(() => service.current.waitFor(({ url }) => url.pathname.endsWith('auth/login')));
  expect(body).toMatchObject({ email: 'hong@example.com', password: 'abcd123!' });
});

test('a user who continues without an account does not return to the login screen', async () => {
  await renderLoginApp(authRoute('Login', { from: 'splash' }));
  await press('회원가입 없이 둘러보기');
  // The home is the only screen left. A login below it would show up here as a second entry.
  expect(getRootRouteNames()).toEqual(['Main']);
  expect(getFocusedRoute()[1]).toMatchObject({ params: { screen: 'Recommend', params: { from: 'login' } } });
});

test('the next dot turns dark when the user has swiped half of the way to its page', async () => {
  await renderLoginApp(authRoute('Login'));
  const pager = screen.getByTestId('onboarding');
  // Scrolls to a position given in pages, by multiplying it with the width that the carousel snaps
  // to. So the test holds for any screen width.
  const scrollTo = (pages: number) =>
    fireEvent.scroll(pager, { nativeEvent: { contentOffset: { x: pages * pager.props.snapToInterval } } });
  // 0.49 rounds to index 0, which is read out as page 1. 0.51 rounds to index 1, which is page 2.
  scrollTo(0.49);
  expect(screen.getByLabelText('3장 중 1번째')).toBeOnTheScreen();
  scrollTo(0.51);
  expect(screen.getByLabelText('3장 중 2번째')).toBeOnTheScreen();
});
