/*
 * Tests the consultation form, the address it loads, the messages it handles and the landing page
 * that leads to it. A mock stands in for the hosted page, so a test plays the part of the page: it
 * calls the callbacks in `mockPage.props`, then checks the route stack, the store, the card's
 * style or the logged events. The tests share one store, which is cleaned up before each of them.
 * The address tests need no screen, because the address is computed from the route parameters and
 * a state object alone.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Platform } from 'react-native';

import { getHost } from '@/core/config/environment';
import { navigationRef } from '@/core/navigation/navigation';
import { handleCleanUpAction, successGuestLoginAction } from '@/core/session/authSlice';
import { facebook } from '@/platform/facebook';
import { store } from '@/shell/store';
import { mockPage } from '@test/mockHostedPage';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { signInAs } from '@test/signInAs';

import { getConsultingPageUrl } from './consultingAddress';
import ConsultingLandingScreen from './ConsultingLandingScreen';
import ConsultingWebScreen from './ConsultingWebScreen';
import type { CalculatorCarOption } from '../calculator/types';

// Jest moves this call above the imports, so the factory loads the mock itself instead of using an
// imported name.
jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));
// Their animations would cause renders between the steps of a test.
jest.mock('@/cars/totals/EstimateCountUp', () => ({ EstimateCountUp: () => null }));
jest.mock('./SpinningCoin', () => ({ SpinningCoin: () => null }));

/**
 * Most checks compare the complete list, so an additional event or another order fails as well.
 */
const events = watchEvents();
/**
 * The app adds the current time to Braze events, so only the type of `created` can be checked.
 */
const created = expect.any(String);
const open = (params: object) => renderStack('Consulting', ConsultingWebScreen, params);
/**
 * Sends a message as the page would, as JSON text. The screen doesn't return the promise of its
 * message handler, so the asynchronous `act` gives that work time to finish before the next check.
 */
const say = (message: object) =>
  act(async () =>
    mockPage.props.onMessage?.({ url: mockPage.props.url, canGoBack: false, text: JSON.stringify(message) }),
  );
const signIn = () => act(() => signInAs(1, { accessToken: 'T' }));

// Without this, a login or a guest token from one test would reach the next. `void` drops the
// result of the dispatch, because Jest accepts only a promise or nothing from a hook.
beforeEach(() => void store.dispatch(handleCleanUpAction()));

/**
 * The addresses are compared as whole texts, so the order of these parts in a row matters too.
 */
const APP = 'in_app=Y&app_version=7.0';
const OS = `platform=${Platform.OS}`;
/**
 * Must agree with the token "T" and the user ID 5 that the test puts into the state.
 */
const MEMBER = 'token=T&id_user=5&user_type=1';

// Each row has the route parameters, whether a member is signed in, the selected option IDs and
// the expected address. A known `payType` wins over `url`, and passed `conditions` win over the
// calculator: car 8 is used, not 7. "constructor" is a name that every object inherits, so it must
// not count as a pay type. The text ".elsewhere.example/?a" has no leading slash: joined to the
// host, it would name another server, so the member gets the fixed page instead.
test.each([
  [{ payType: 'cash' }, false, [], `/consulting?id_cargrade=7&pay_type=1&user_type=0&${APP}&${OS}`],
  [
    { payType: 'rent', url: '/x?y' },
    true,
    [12, 11],
    `/consulting?id_cargrade=7&pay_type=4&duration=48&prepaid_or_deposit=30&age_type=26&${MEMBER}&${APP}&options=[12,11]&option_price=900&${OS}`,
  ],
  [
    { payType: 'installment' },
    false,
    [],
    `/consulting?id_cargrade=7&pay_type=2&duration=48&prepaid_or_deposit=30&is_jasa=false&user_type=0&${APP}&${OS}`,
  ],
  [
    { payType: 'lease' },
    false,
    [],
    `/consulting?id_cargrade=7&pay_type=3&duration=36&prepaid_or_deposit=0&user_type=0&${APP}&${OS}`,
  ],
  [
    {
      payType: 'rent',
      conditions: { car: { id_cargrade: 8, duration: 60 }, options: { options: '[9]', option_price: 5 } },
    },
    true,
    [12, 11],
    `/consulting?id_cargrade=8&duration=60&${MEMBER}&${APP}&options=[9]&option_price=5&${OS}`,
  ],
  [{ payType: 'constructor', url: '/c?a=1' }, true, [], `/c?a=1&${MEMBER}&${APP}&${OS}`],
  [{ url: '/c?a=1' }, false, [], `/c?a=1&user_type=0&${APP}&${OS}`],
  [{ url: '.elsewhere.example/?a' }, true, [], `/modules/consulting-car-popup?${MEMBER}&${APP}&${OS}`],
  [{ from: 'web' }, false, [], `/consulting?${APP}&${OS}&from=web`],
])('the address for %j', (params, isMember, optionIds, address) => {
  // Only the lease terms are replaced here. The rent and installment rows take theirs from the
  // calculator's state in the store. The lease has an advance of 0, which must still appear in the
  // address. The option price of 900 appears only in rows with selected options.
  const { auth, estimateCalculator } = store.getState();
  const state = {
    auth: isMember ? { ...auth, accessToken: 'T', userId: 5 } : auth,
    estimateCalculator: {
      ...estimateCalculator,
      selectedIdCarGrade: 7,
      selectedOptions: optionIds.map((id) => ({ id_cargrade_option: id }) as CalculatorCarOption),
      totalOptionPrice: 900,
      lease: { duration: 36, prepaid: 0 },
    },
  };
  expect(getConsultingPageUrl(params, state)).toBe(getHost() + address);
});

test('the screen is transparent until the page fills the window, and the page reloads after a logout', async () => {
  signIn();
  await open({ from: 'web' });
  // In a browser, an error page of the web server reports no start.
  act(() => mockPage.props.onLoadEnd?.(''));
  // Neither a start nor a message came before the end of loading, so the screen takes this for an
  // error page. This case has to come first: once the page has reported, the screen doesn't forget
  // it.
  expect(screen.getByTestId('consulting-card')).toHaveStyle({ backgroundColor: '#ffffff' });
  act(() => mockPage.props.onLoadStart?.(''));
  act(() => mockPage.props.onLoadEnd?.(''));
  expect(screen.getByTestId('consulting-card')).not.toHaveStyle({ backgroundColor: '#ffffff' });
  await say({ target: 'newWindow' });
  // This time the background comes from `isFullWindow`, not from the error state.
  expect(screen.getByTestId('consulting-card')).toHaveStyle({ backgroundColor: '#ffffff' });

  await say({ target: 'logout' });
  // The address depends on the session, so the logout alone gives the page a new URL without the
  // token.
  expect(mockPage.props.url).not.toContain('token');
  await say({ target: 'back' });
  expect(topRoute()[0]).toBe('Main');
  // The second event has the fixed origin "home", whatever the route parameter says.
  expect(events()).toEqual([
    ['view_consulting', { from: 'web' }],
    ['car_select_sheet_click', { from: 'home', type: '구매상담', action: '샐렉시트 닫기' }],
  ]);
});

test('the user can go back from a page that fails to load', async () => {
  await open({});
  act(() => mockPage.props.onError?.());
  fireEvent.press(screen.getByRole('button', { name: /뒤로/ }));
  expect(topRoute()[0]).toBe('Main');
});

test.each([
  ['estimate', 'G', ['Main', 'User'], { isGuest: true }, 'G'],
  ['estimate', 'undefined', ['Main', 'User'], { isGuest: true }, 'earlier'],
  ['mypage_estimate', '', ['Main', 'Consulting', 'User'], { isGuest: false, from: 'consulting' }, 'earlier'],
])(
  'after a consultation, opened from %s, with the guest token "%s", the estimate box opens',
  async (from, guestToken, stack, params, guest) => {
    // An earlier token must exist, because the app keeps one only if the store has it. The text
    // "undefined" then leaves "earlier" in place, although `isGuest` is still true for it.
    store.dispatch(successGuestLoginAction({ guestAccessToken: 'earlier' }));
    await open({ from });
    await say({ target: 'estimateList', guestToken });
    expect(navigationRef.getRootState()?.routes.map(({ name }) => name)).toEqual(stack);
    expect(topRoute()[1]).toEqual({ screen: 'EstimateList', params: { ...params, isJustComplete: true } });
    expect(store.getState().auth.guestAccessToken).toBe(guest);
  },
);

test('analytics events of the page say from where the user has opened the screen', async () => {
  const logEvent = jest.spyOn(facebook, 'logEvent').mockReturnValue();
  await open({ from: 'community' });
  // The page's own `from` shows which value wins: the route's "community" replaces it for `braze`,
  // but in the completion event of `airbridge-contents-stock`, "page" replaces the route's value.
  const report = { eventTitle: 'done', eventData: { price: 1 }, brazeData: { from: 'page' } };
  for (const target of ['braze', 'selectsheet', 'airbridge-contents-stock']) await say({ target, ...report });
  expect(events().slice(1)).toEqual([
    ['done', { from: 'community', created }],
    ['done', { price: 1 }],
    ['done', { action: '상담신청 완료', from: 'page' }],
    ['purchase_conversion', { price: 1 }],
  ]);
  expect(logEvent).toHaveBeenCalledWith('purchase_conversion', { price: 1 });
});

test('the landing page offers the login to guests only', async () => {
  await renderStack('ConsultingLanding', ConsultingLandingScreen);
  fireEvent.press(screen.getByRole('button', { name: '로그인' }));
  expect(topRoute()).toEqual(['Auth', { screen: 'EmailLogin', params: { from: 'consulting_landing' } }]);
  signIn();
  // The landing screen stayed mounted below the login, so it has to change its button by itself,
  // and its view is logged only once.
  act(() => navigationRef.goBack());
  fireEvent.press(await screen.findByRole('button', { name: '구매상담 신청하고 견적 받아보기' }));
  expect(topRoute()).toEqual(['Consulting', { from: 'consulting_landing' }]);
  expect(events()).toEqual([
    ['view_consulting_landing', { action: '구매상담 랜딩 페이지', from: 'home', type: '비로그인' }],
    ['consulting_landing_click', { action: '로그인', type: '비로그인' }],
    ['consulting_landing_click', { action: '상담 신청', type: '로그인' }],
  ]);
});
