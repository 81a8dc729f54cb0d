/*
 * Runs the sign-on flows through the rendered login app and a test service, from the press on a
 * button to the request, the session and the open screen. A typical test sets what an SDK returns,
 * renders the app at a route, presses a button, and waits for the store or the route before it
 * inspects requests and events. The service and the spies are shared by all tests here, so the
 * recorded calls and requests are cleared before each one.
 */
import { login as kakaoLogin } from '@react-native-kakao/user';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { signInAsync } from 'expo-apple-authentication';
import { DeviceEventEmitter, Platform } from 'react-native';

import { newApiClient } from '@/core/api/http';
import { newServerEnvData, toggleEnv } from '@/core/config/environment';
import { navigateGoBack } from '@/core/navigation/navigation';
import { storage } from '@/core/state/storage';
import { airbridge } from '@/platform/airbridge';
import { store } from '@/shell/store';
import { Popup } from '@/ui/overlays/Popup';
import { socialSignIn } from '@service/features/socialSignIn';
import { createRoute } from '@service/http';
import { authRoute, getFocusedRoute, press, getRootRouteNames, flush, renderLoginApp } from '@test/loginApp';
import { runService } from '@test/service';
import { settled } from '@test/settled';

// Runs the app's code for phones. Only the SDKs of Kakao and Apple are mocked.
jest.mock('@/platform/kakao', () => jest.requireActual('../../platform/kakao.native'));
jest.mock('@/platform/apple', () => jest.requireActual('../../platform/apple.native'));
jest.mock('@/platform/appleWebFlow', () => jest.requireActual('../../platform/appleWebFlow.native'));
jest.mock('@react-native-kakao/core', () => ({ initializeKakaoSDK: async () => undefined }));
jest.mock('@react-native-kakao/user', () => ({ login: jest.fn() }));
jest.mock('expo-apple-authentication', () => ({ signInAsync: jest.fn(), AppleAuthenticationScope: {} }));
// With a plain `View` as the web view, a test can fire the `message` events of the page itself.
jest.mock('react-native-webview', () => ({ WebView: jest.requireActual('react-native').View }));
// Mocked, because the real function would store a device ID while a later test is running.
jest.mock('@/integrations/device/orvikService');

const KAKAO_PATH = 'api/auth/sso/kakao/kavrin/login';
/**
 * The service's usual handlers are kept, so that the overrides below can call them and change only
 * one detail of the answer.
 */
const usual = socialSignIn.find(({ path }) => path === KAKAO_PATH)!.handle;
const SYNC_PATH = 'api/auth/sso/sync';
const linkUsually = socialSignIn.find(({ path }) => path === SYNC_PATH)!.handle;
/**
 * A mock around the usual handler lets a single test replace one answer with
 * `mockImplementationOnce`.
 */
const link = jest.fn(linkUsually);
/**
 * The Kakao login answers with status 202 if the state contains "accepted". A test gets there by
 * storing that word as the device ID, which makes the state `APP_myPage_accepted_null`.
 */
const service = runService({
  overrides: [
    createRoute('newer', 'POST', SYNC_PATH, (request) => link(request)),
    createRoute('newer', 'GET', KAKAO_PATH, async (request) => ({
      ...(await usual(request)),
      ...(request.query.get('state')?.includes('accepted') && { status: 202 }),
    })),
  ],
});
/**
 * The events are recorded here, but the real `sendEvent` does not run. The spy on `get` below has
 * no such replacement, so its requests are really sent.
 */
const sendEvent = jest.spyOn(airbridge, 'sendEvent').mockReturnValue();
const get = jest.spyOn(newApiClient, 'get');
const showPopup = jest.spyOn(Popup, 'show');

beforeEach(async () => {
  // This forgets calls but keeps implementations. What `kakaoGives` has set in one test is still
  // there in the next, so a test must set the answers on which it relies.
  jest.clearAllMocks();
  service.current.requests.length = 0;
  await storage.clear();
  // Undoes the switch to `dev` that one of the tests makes.
  await toggleEnv('pro');
});

const kakaoGives = (accessToken: string) =>
  jest.mocked(kakaoLogin).mockResolvedValue({ accessToken } as never);

/**
 * The answer repeats the options of the call. `more` is spread last, so it can add or replace
 * fields, such as `email` and `fullName`.
 */
function appleGives(identityToken: string, more?: object): void {
  jest
    .mocked(signInAsync)
    .mockImplementation(
      async (options) => ({ ...options, authorizationCode: 'c1', identityToken, ...more }) as never,
    );
}

/**
 * Compares only the end of the path, so 'apple/app' is enough to find a request.
 */
const requestTo = (path: string) =>
  act(() => service.current.waitFor(({ url }) => url.pathname.endsWith(path)));
/**
 * Leaves out events such as the views of screens, so a test can compare the clicks alone.
 */
const clicks = () =>
  sendEvent.mock.calls
    .filter(([name]) => name?.endsWith('click'))
    .map(([name, data]) => [name, data?.action]);

/**
 * The flush lets work that is still pending after the change in the store finish before a test
 * checks routes and popups.
 */
async function signedInAs(userId: number): Promise<void> {
  await waitFor(() => expect(store.getState().auth.userId).toBe(userId));
  await flush();
}

describe('Kakao', () => {
  test('signs a member in, also before the device has an id', async () => {
    kakaoGives('kakao-member');
    await renderLoginApp(['Main'], authRoute('Login'));
    await press('카카오톡으로 계속하기');
    await signedInAs(52);
    // The storage is empty, so the device ID is null and appears as a word. The parts APP, myPage,
    // null and 'null' give `APP_myPage_null_null`.
    expect((await requestTo(KAKAO_PATH)).url.search).toBe('?token=kakao-member&state=APP_myPage_null_null');
    expect(getFocusedRoute()).toEqual(['Main', { screen: 'TabRecommend' }]);
    expect(clicks()).toEqual([['join_click', 'kakao로 가입하기 클릭']]);
  });

  // `getNextStepAfterSocialLogin` opens the sign-up on status 601, and takes both parameters from
  // the server's answer.
  test('opens the sign-up for a new user', async () => {
    kakaoGives('kakao-new');
    await renderLoginApp(authRoute('Login'));
    await press('카카오톡으로 계속하기');
    await waitFor(() =>
      expect(getFocusedRoute()).toEqual([
        'SignUpFirst',
        { platform: 'KAKAO', email: 'first.kakao@example.com' },
      ]),
    );
  });

  test('links an e-mail account, and opens the screen for which the user has signed in', async () => {
    kakaoGives('kakao-existing');
    await renderLoginApp(['Main'], authRoute('Login', { routeName: 'MyCarPrice' }));
    await press('카카오톡으로 계속하기');
    // This address appears once the guide for the existing account is open. Only then is there a
    // button for linking.
    await screen.findByText('member29@example.com');
    await press('카카오톡으로 연동하기');
    await signedInAs(29);

    const { body, headers } = await requestTo('sso/sync');
    // `email` is the address of the Kakao account, while `idUser` belongs to the existing e-mail
    // account, whose address was shown above.
    expect(String(body)).toBe('email=driver.kakao@example.com&platform=KAKAO&idUser=29');
    expect(headers['content-type']).toBe('application/x-www-form-urlencoded');
    expect(store.getState().auth.platform).toEqual(['KAVRIN', 'KAKAO']);
    // The login has left the stack. The route that was passed to the login opens, although
    // `linkSocialAccount` completes the login with 'home'.
    expect(getRootRouteNames()).toEqual(['Main', 'MyCarPrice']);
    expect(clicks().at(-1)).toEqual(['user_new_sync_click', '소셜로 연동하기']);
    expect(showPopup.mock.lastCall?.[0]).toMatchObject({
      title: '소셜 계정 연동 완료',
      rightButtonTitle: '확인',
    });
  });

  test('signs nobody in if the user has tried an e-mail account meanwhile', async () => {
    kakaoGives('kakao-member');
    let connect!: () => void;
    const isConnected = new Promise<void>((resolve) => (connect = resolve));
    // Holds back the next `get`, here the Kakao login, until `connect` is called. It then goes out
    // through `request`, because `get` itself is mocked.
    get.mockImplementationOnce(async (url, config) => {
      await isConnected;
      return newApiClient.request({ ...config, url });
    });
    await renderLoginApp(['Main'], authRoute('Login'));
    await press('카카오톡으로 계속하기');
    await press('이메일로 로그인');
    fireEvent.changeText(screen.getByLabelText('이메일을 입력해주세요.'), 'hong@example.com');
    fireEvent.changeText(screen.getByLabelText('비밀번호를 입력해주세요.'), 'wrong123!');
    await press('로그인');
    await screen.findByText('이메일 또는 비밀번호가 일치하지 않습니다.');
    // Going back focuses the login screen again, so the check of the focus in `useSignIn` would
    // let the Kakao answer through. Only the attempt number can reject it: the Kakao attempt has
    // the number n, and the e-mail attempt has raised the count to n + 1.
    act(navigateGoBack);

    connect();
    await requestTo(KAKAO_PATH);
    // An ignored answer leaves no visible sign to wait for, so everything must settle before the
    // test can state that nothing has changed.
    await settled();
    expect(getFocusedRoute()[0]).toBe('Login');
    expect(store.getState().auth.accessToken).toBeNull();
  });

  test('changes nothing when the user cancels, or on a status other than 200', async () => {
    // `signInWithKakao` turns this rejection into `undefined`, and returns before it sends a
    // request.
    jest.mocked(kakaoLogin).mockRejectedValue(new Error('Cancelled'));
    await renderLoginApp(authRoute('Login'));
    await press('카카오톡으로 계속하기');

    kakaoGives('kakao-member');
    await storage.setItem('deviceIdFromOrvik', 'accepted');
    await press('카카오톡으로 계속하기');
    expect((await requestTo(KAKAO_PATH)).status).toBe(202);
    // A recorded request doesn't mean that the app has dealt with the answer. This waits until the
    // app's last `get` has settled, and the `catch` keeps a rejection from failing the test.
    await act(() => get.mock.results.at(-1)!.value.catch(() => undefined));
    await flush();
    expect(store.getState().auth.accessToken).toBeNull();
    expect(getFocusedRoute()[0]).toBe('Login');
  });
});

describe('Apple on iOS', () => {
  let system: jest.ReplaceProperty<typeof Platform.OS>;
  beforeEach(() => {
    system = jest.replaceProperty(Platform, 'OS', 'ios');
  });
  // The Android tests below don't set a system themselves, so the replaced value must not outlive
  // this group.
  afterEach(() => system.restore());

  test('signs a member in with state, code and token', async () => {
    appleGives('apple-member');
    await storage.setItem('deviceIdFromOrvik', 'd1');
    await renderLoginApp(authRoute('Login'));
    await press('Apple로 계속하기');
    await signedInAs(53);
    // The stored device ID is now the third part of the state, in place of null.
    expect(String((await requestTo('apple/app')).body)).toBe(
      'state=APP_myPage_d1_null&code=c1&id_token=apple-member',
    );
    expect(clicks()).toEqual([['join_click', 'apple로 가입하기 클릭']]);
  });

  test("escapes a new user's data from Apple, and leaves a missing name empty", async () => {
    const email = 'first.apple@example.com';
    appleGives('apple-new', { email, fullName: { givenName: '길"동\\', familyName: null } });
    await renderLoginApp(authRoute('Login'));
    await press('Apple로 계속하기');
    await waitFor(() => expect(getFocusedRoute()).toEqual(['SignUpFirst', { platform: 'APPLE', email }]));
    // `String.raw` keeps the backslashes as they are typed. The name is 길"동\ with one backslash,
    // so the body holds `\"` for the quote and `\\` for the backslash. The JSON text follows the
    // last `&` without a key.
    expect(String((await requestTo('apple/app')).body)).toBe(
      String.raw`state=APP_myPage_null_null&code=c1&id_token=apple-new&{"name": {"firstName":"길\"동\\","lastName":""},"email":"${email}"}`,
    );
  });

  test('shows the Kakao login to a user who already has a Kakao account', async () => {
    appleGives('apple-existing');
    kakaoGives('kakao-member');
    await renderLoginApp(authRoute('Login'));
    await press('Apple로 계속하기');
    await screen.findByText('카카오 소셜 가입');
    // The guide offers the e-mail login only if `kavrinEmail` is set, which is not so for a Kakao
    // account.
    expect(screen.queryByRole('button', { name: '이메일로 로그인' })).toBeNull();
    await press('카카오톡으로 계속하기');
    await signedInAs(52);
    // The guide passes 'subscribeGuide' as `from`. This changes the second part of the state, and
    // also selects the click event checked below.
    expect((await requestTo(KAKAO_PATH)).query.get('state')).toBe('APP_subscribeGuide_null_null');
    expect(clicks().at(-1)).toEqual(['user_sync_click', '기존 소셜로 계속하기']);
  });
});

describe('Apple on Android', () => {
  const post = (page: Parameters<typeof fireEvent>[0], url: string, data: string) =>
    act(async () => fireEvent(page, 'message', { nativeEvent: { url, data } }));

  async function openApplePage() {
    await renderLoginApp(authRoute('Login'));
    await press('Apple로 계속하기');
    return screen.findByLabelText('Apple로 로그인');
  }

  test("signs in through Apple's page, and ignores messages from other pages", async () => {
    // Differs from the `pro` of `beforeEach`, so the `redirect_uri` below has to follow the chosen
    // environment.
    await toggleEnv('dev');
    const page = await openApplePage();
    const { uri } = page.props.source;
    expect(Object.fromEntries(new URLSearchParams(uri.split('?')[1]))).toMatchObject({
      client_id: 'KAVRIN',
      redirect_uri: `${newServerEnvData.dev}api/auth/sso/apple`,
      response_type: 'code id_token',
      scope: 'name email',
      state: 'APP_myPage_null_null',
    });
    // This message carries the token of a new user. If the app accepted it, member 53 would not be
    // signed in below.
    await post(page, 'https://other.example/', 'state=APP_myPage_null_null&code=c0&id_token=apple-new');
    const answer = 'state=APP_myPage_null_null&code=c1&id_token=apple-member';
    await post(page, uri, `${answer}&user=%7B%7D`);
    await signedInAs(53);
    // The `user` part of the message is not passed on, so the body equals `answer` alone.
    expect(String((await requestTo('apple/app')).body)).toBe(answer);
  });

  test('the back key closes the page', async () => {
    await openApplePage();
    // React Native reports the back key of Android under this event name.
    await act(async () => void DeviceEventEmitter.emit('hardwareBackPress'));
    expect(screen.queryByLabelText('Apple로 로그인')).toBeNull();
    expect(getFocusedRoute()[0]).toBe('Login');
  });
});

test('if the request to link an account gets no answer, it is repeated, and the member is signed in', async () => {
  // The usual handler runs, but its answer is cut off. The repeated request reaches the usual
  // handler again, so the service handles the same link twice.
  link.mockImplementationOnce(async (request) => ({ ...(await linkUsually(request)), isCutOff: true }));
  // Opens the guide directly, with parameters like those of a 602 answer. Because `kavrinEmail` is
  // set, the button links instead of signing in.
  await renderLoginApp(
    ['Main'],
    authRoute('SubscribeGuide', {
      platform: 'KAKAO',
      email: 'driver.kakao@example.com',
      idUser: 29,
      kavrinEmail: 'member29@example.com',
    }),
  );
  await press('카카오톡으로 연동하기');
  await signedInAs(29);
  expect(showPopup.mock.lastCall?.[0]).toMatchObject({ title: '소셜 계정 연동 완료' });
});

test('linking with Apple logs no analytics event for the click', async () => {
  const offer = {
    platform: 'APPLE',
    email: 'hidden.apple@example.com',
    idUser: 52,
    kavrinEmail: 'a@example.com',
  };
  await renderLoginApp(authRoute('SubscribeGuide', offer));
  await press('Apple로 연동하기');
  await signedInAs(52);
  expect(store.getState().auth.platform).toEqual(['KAKAO', 'APPLE']);
  // The one event comes from opening the guide, which logs this name when `kavrinEmail` is set.
  expect(sendEvent.mock.calls.map(([name]) => name)).toEqual(['view_user_new_sync']);
  // After linking with Apple, the popup has its button on the left. With Kakao, it is on the
  // right.
  expect(showPopup.mock.lastCall?.[0]).toMatchObject({ leftButtonTitle: '확인' });
});
