/*
 * Renders `WebScreen` in a navigator with the app's store, and replaces the hosted page by a mock
 * that exposes the props and calls it received. `open` mounts the screen above `Main`; `say` then
 * plays the page's part by calling its `onMessage` prop, and `pressBackKey` plays the user's.
 * Member 1 is signed in before each test, so the tests that begin as a guest sign out before they
 * call `open`.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { onlineManager } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BackHandler } from 'react-native';
import { Provider } from 'react-redux';

import { settings } from '@/core/config/settings';
import { isReadyRef, navigationRef, push } from '@/core/navigation/navigation';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { INJECT_JS, NAVIGATION_STATE_SCRIPT, NO_ZOOM_IN_SCRIPT } from '@/core/web/pageScripts';
import { airbridge } from '@/platform/airbridge';
import * as network from '@/platform/network';
import { store } from '@/shell/store';
import { mockPage } from '@test/mockHostedPage';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import WebScreen from './WebScreen';

// The factory returns the same module that `mockPage` is imported from, so the tests see the props
// that the screen has passed.
jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));

const www = settings.webHost.pro;
const elsewhere = 'https://other.example';
const Stack = createStackNavigator();

runService();

function open(params: WebRouteParams): void {
  const routes = [{ name: 'Main' }, { name: 'Web', params }];
  isReadyRef.current = true;
  render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef} initialState={{ routes, index: 1 }}>
        <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
          <Stack.Screen name="Main">{() => null}</Stack.Screen>
          <Stack.Screen name="Web" component={WebScreen} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
}

/**
 * `isCovered` and `origin` are left out. So popups would show at once, and answers go to `url`.
 */
const say = (message: object, state = { url: `${www}/event`, canGoBack: false }) =>
  act(() => mockPage.props.onMessage?.({ ...state, text: JSON.stringify(message) }));

/** Returns true if the screen has handled the back key. */
function pressBackKey(): unknown {
  let isHandled: unknown;
  act(() => {
    isHandled = backListeners.at(-1)!({} as never);
  });
  return isHandled;
}

const getRoutes = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

/**
 * The mocked `remove` drops nothing, so outdated listeners stay in the list. The last one is the
 * current one.
 */
let backListeners: Parameters<typeof BackHandler.addEventListener>[1][];

beforeEach(async () => {
  jest.clearAllMocks();
  backListeners = [];
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    backListeners.push(listener);
    return { remove: () => undefined };
  });
  await storage.setItem('deviceIdFromOrvik', 'device-1');
  signInAs(1);
});
afterEach(() => jest.restoreAllMocks());

test('the first request carries the session to the service’s own pages only', () => {
  open({ url: `${www}/event` });
  expect(mockPage.props.headers).toEqual({
    Cookie: 'token=kavrin-member-1;',
    'x-user-token-header': 'kavrin-member-1',
  });
  screen.unmount();
  open({ url: `${elsewhere}/event` });
  expect(mockPage.props.headers).toBeUndefined();
});

test('a page that requests a login although the user has signed in gets the token in its address', async () => {
  store.dispatch(successLogoutAction());
  open({ url: `${www}/ads/flood-car-request?a=1#form` });
  act(() => signInAs(1));
  // Signing in alone leaves the address as it was. It changes only after the page's login request,
  // and the token then goes behind the existing query but before the hash.
  expect(mockPage.props.url).toBe(`${www}/ads/flood-car-request?a=1#form`);
  say({ target: 'floodCarLogin' });
  await waitFor(() =>
    expect(mockPage.props.url).toBe(`${www}/ads/flood-car-request?a=1&token=kavrin-member-1#form`),
  );
});

test('a page gets the new token in a message, and reloads only if it still requests a login', async () => {
  store.dispatch(successLogoutAction());
  open({ url: `${www}/sell-my-car` });
  // The token is posted to the address in `pageState`, which is empty until the page reports a
  // navigation. So this call has to come before the sign-in.
  act(() => mockPage.props.onNavigationStateChange?.({ url: `${www}/sell-my-car`, canGoBack: false }));
  act(() => signInAs(1));
  await waitFor(() =>
    expect(mockPage.handle.post).toHaveBeenCalledWith(
      JSON.stringify({ token: 'kavrin-member-1', orvikDeviceId: 'device-1' }),
      `${www}/sell-my-car`,
    ),
  );
  // `token=null` comes from the guest session with which the visit was planned. It must survive
  // the sign-in, because a new address would load the page again.
  expect(mockPage.props.url).toBe(`${www}/sell-my-car?token=null`);
  expect(mockPage.onMount).toHaveBeenCalledTimes(1);

  say({ target: 'sellMyCarLogin' });
  await waitFor(() => expect(mockPage.props.url).toBe(`${www}/sell-my-car?token=kavrin-member-1`));
  // The cookie is also the `key` of the hosted page. A new session therefore mounts a new page,
  // whose first request carries the new headers.
  expect(mockPage.props.headers?.Cookie).toBe('token=kavrin-member-1;');
});

test('a page of another website gets no session', async () => {
  open({ url: `${www}/event` });
  act(() => mockPage.props.onLoadStart?.(`${www}/event`));
  // The load starts on the service's page and ends on another website, as after a redirect. Each
  // callback posts a session for the address it was given, so two messages are expected.
  act(() => mockPage.props.onLoadEnd?.(`${elsewhere}/event`));
  await waitFor(() => expect(mockPage.handle.post).toHaveBeenCalledTimes(2));
  const posted = mockPage.handle.post.mock.calls.map(([text, url]) => [JSON.parse(text), url]);
  expect(posted).toEqual([
    [{ token: 'kavrin-member-1', orvikDeviceId: 'device-1' }, `${www}/event`],
    [{ token: null, orvikDeviceId: null }, `${elsewhere}/event`],
  ]);
});

test('a page gets its scripts when its load starts, before its content and after it', async () => {
  open({ url: `${www}/event` });
  expect(mockPage.handle.runScript).not.toHaveBeenCalled();
  act(() => mockPage.props.onLoadStart?.(`${www}/event`));
  // The screen reads the device's ID from storage before it posts, so the message arrives later
  // than the script.
  await waitFor(() => expect(mockPage.handle.post).toHaveBeenCalled());
  expect(mockPage.handle.runScript.mock.calls).toEqual([[NAVIGATION_STATE_SCRIPT]]);
  expect(mockPage.props.injectedJavaScriptBeforeContentLoaded).toContain(INJECT_JS);
  expect(mockPage.props.injectedJavaScript).toBe(NO_ZOOM_IN_SCRIPT);
});

test('the back key goes back inside the page first, and renames the quick lease pages', () => {
  open({ url: `${www}/ads/hyundai-capital`, title: '현대캐피탈' });
  const url = `${www}/ads/hyundai-capital/directEstimate`;
  act(() => mockPage.props.onNavigationStateChange?.({ url, canGoBack: true }));
  expect(pressBackKey()).toBe(true);
  expect(mockPage.handle.goBack).toHaveBeenCalledTimes(1);
  // `goBackInPage` picks this title from the address that is being left. `directEstimate` is a
  // quick lease page, so the title replaces the route's '현대캐피탈'.
  expect(screen.getByRole('header', { name: '빠른 렌트/리스' })).toBeOnTheScreen();

  act(() => mockPage.props.onNavigationStateChange?.({ url: www, canGoBack: false }));
  // With no history left in the page, false leaves the key to the next handler.
  expect(pressBackKey()).toBe(false);
});

// A non-empty origin becomes a prefix: 'home' and 'event_click' give 'home_event_click'. The
// route's `from` also replaces the 'page' that the message contains, even when it is empty.
test.each([
  ['home', 'home_event_click'],
  ['', 'event_click'],
])('an event of a page that was opened from "%s" is called %s', (from, name) => {
  const sendEvent = jest.spyOn(airbridge, 'sendEvent');
  open({ url: `${www}/event`, from });
  say({ target: 'airbridge-from', eventTitle: 'event_click', eventData: { action: 'a', from: 'page' } });
  expect(sendEvent).toHaveBeenCalledWith(name, expect.objectContaining({ action: 'a', from }));
});

test('the date of an identity check is stored at once, also while another screen covers the page', async () => {
  open({ url: `${www}/auth/certification` });
  // This second `Main` covers the page but leaves it mounted. The date must not wait for the
  // user's return, as the popups in `pendingPopups` do.
  act(() => push('Main'));
  say({ target: 'certificate', eventData: { success: true, message: '완료' } });
  await waitFor(() => expect(store.getState().auth.certified_date).toMatch(/^\d{4}-/));
});

test('a target without the data that it needs changes nothing', () => {
  open({ url: `${www}/event` });
  say({ target: 'toggleBounces', eventData: { hasBounce: false } });
  // `bounces` starts as true, so only the first message can have made it false. The second has no
  // `eventData` and must not reset it.
  say({ target: 'toggleBounces' });
  expect(mockPage.props.bounces).toBe(false);
});

test('a page that is opened offline shows an error until the user tries again', async () => {
  onlineManager.setOnline(false);
  open({ url: `${www}/event` });
  // The error stays although the device is online again, because `isOffline` is computed only when
  // the screen mounts. The button is what clears it.
  onlineManager.setOnline(true);
  jest.spyOn(network, 'checkConnection').mockResolvedValue(true);
  fireEvent.press(screen.getByRole('button', { name: '다시 시도하기' }));
  await waitFor(() => expect(screen.queryByText('현재 접속이 원활하지 않아요..')).toBeNull());

  // An open page stays open when the device goes offline.
  act(() => onlineManager.setOnline(false));
  expect(screen.queryByText('현재 접속이 원활하지 않아요..')).toBeNull();
  // `onlineManager` is shared by the tests in this module. Left offline, it would make the next
  // test open with the error.
  act(() => onlineManager.setOnline(true));
});

test('a page can close its screen', () => {
  open({ url: `${www}/event` });
  say({ target: 'back' });
  // `open` put `Main` below the page, so a single remaining route shows that the web screen was
  // removed.
  expect(getRoutes()).toEqual(['Main']);
});
