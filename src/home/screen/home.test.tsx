/*
 * Renders the home screen with the real store and query client against a simulated service, and
 * checks what each button opens and reports. Navigation and event logging are replaced by spies,
 * so a press leaves the home screen in place and one test can press many buttons in turn. Small
 * helpers build the expected arguments. Two module variables let a test spoil the answer for the
 * events or delay the check-in. Store and spies are shared, so the hooks around each test reset
 * them.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { QueryClientProvider } from '@tanstack/react-query';
import {
  act,
  fireEvent,
  render,
  screen,
  waitFor,
  waitForElementToBeRemoved,
} from '@testing-library/react-native';
import { ScrollView } from 'react-native';
import { Provider } from 'react-redux';

import { handleConsultingCarDataSetAction } from '@/cars/selectionListSlice';
import * as eventLog from '@/core/analytics/eventLog';
import { queryClient } from '@/core/api/query';
import { getHost } from '@/core/config/environment';
import * as navigation from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { postOrvikCheckIn } from '@/integrations/device/orvikService';
import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import type { RemoteVariables } from '@/integrations/device/remoteVariables';
import { store } from '@/shell/store';
import { OverlayHost } from '@/ui/overlays/OverlayHost';
import { Toast } from '@/ui/overlays/Toast';
import { device } from '@service/features/device';
import { home } from '@service/features/home';
import { createRoute, refuse, type ServiceReply } from '@service/http';
import { createRemoteVariables } from '@service/remoteVariables';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';
import { setAppState } from '@test/setAppState';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import RecommendTabContainer from './RecommendTabContainer';
import { SellMyCarBanner } from '../hotKeys/SellMyCarBanner';
import { SubHotKeyRow } from '../hotKeys/SubHotKeyRow';

// These sections have their own tests. Without them, the tests here are faster.
jest.mock('../popular/HomeBodyTypeSection', () => ({ HomeBodyTypeSection: () => null }));
jest.mock('../popular/PopularPriceRange', () => ({ PopularPriceRange: () => null }));
// Jest cannot load scripts on demand, so load the one for the sheet that these tests open.
jest.mock('@/ui/screens/lazyScreen', () => ({
  lazyScreen: () => jest.requireActual('@/cars/pickers/ConsultingCarSelectSheet').ConsultingCarSelectSheet,
}));

const EVENTS = 'v7.1/events';
const CHECK_IN = 'api/orvik/device/check-in';
/**
 * While this is set, it replaces the normal answer for the events. `beforeEach` clears it.
 */
let eventsTrouble: ServiceReply | undefined;
/**
 * The check-in waits for this promise. Undefined doesn't delay it noticeably, and neither does a
 * promise that has already resolved, so the test that sets it needs no cleanup.
 */
let checkInHeldBack: Promise<void> | undefined;
/**
 * The overrides below wrap the service's own handlers, so they need references to them. If a path
 * changed there, `find` would return undefined and loading this file would fail here.
 */
const answerEvents = home.find(({ path }) => path === EVENTS)!.handle;
const answerCheckIn = device.find(({ path }) => path === CHECK_IN)!.handle;
runService({
  overrides: [
    createRoute('main', 'GET', EVENTS, (request) => eventsTrouble ?? answerEvents(request)),
    createRoute('device', 'POST', CHECK_IN, async (request) => {
      await checkInHeldBack;
      return answerCheckIn(request);
    }),
  ],
});

const SERVED = createRemoteVariables({ url: new URL('http://device.kavrin.localhost') }) as RemoteVariables;
/**
 * The merge is one level deep. Passing `hotKey` replaces that whole object, while the other
 * entries of `home` stay as served.
 */
const withHome = (changes: RemoteVariables['home']) => ({ ...SERVED, home: { ...SERVED.home, ...changes } });

const Stack = createStackNavigator();

/**
 * Stores the variables before rendering, so the first render already uses them. Everything before
 * the first `await` runs synchronously, which lets a test look at the screen before the data has
 * arrived.
 */
async function openHome(variables: RemoteVariables = SERVED): Promise<void> {
  store.dispatch(handleOrvikVariableSetAction(variables));
  render(
    <Provider store={store}>
      <QueryClientProvider client={queryClient}>
        <NavigationContainer>
          <OverlayHost>
            <Stack.Navigator screenOptions={{ headerShown: false }}>
              <Stack.Screen
                name="Recommend"
                component={RecommendTabContainer}
                initialParams={{ from: 'login' }}
              />
            </Stack.Navigator>
          </OverlayHost>
        </NavigationContainer>
      </QueryClientProvider>
    </Provider>,
  );
  await settled();
  // The counter climbs to this number, so finding it means that the total has loaded and the
  // counting has ended.
  await screen.findByText('2,847,316 건');
}

/**
 * Tries the accessibility label first and then the visible text. If neither exists, `getByText`
 * throws and the test fails.
 */
const press = (name: string) => fireEvent.press(screen.queryByLabelText(name) ?? screen.getByText(name));

/** Presses a button. Returns the screen that it opened and the analytics events. */
async function follow(name: string) {
  // Clear both spies first, so that the result holds only what this press caused.
  navigate.mockClear();
  events.mockClear();
  press(name);
  // Some buttons navigate only after asynchronous work, so the call may come after the press has
  // returned.
  await waitFor(() => expect(navigate).toHaveBeenCalled());
  return { opened: navigate.mock.calls, reported: events.mock.calls };
}

/**
 * Builds the two arguments of `sendLogEvent` for an event that goes to Airbridge alone.
 * `tap('home_data_click', '누적 데이터')` gives `{ airbridge: 'home_data_click' }` and `{ airbridge: {
 * action: '누적 데이터' } }`.
 */
const tap = (name: string, action: string, more = {}) => [
  { airbridge: name },
  { airbridge: { action, ...more } },
];
/**
 * Builds the arguments of `navigate` for a web page. `more` is spread last, so it can add
 * parameters or replace the ones before it.
 */
const page = (title: string, path: string, more = {}) => [
  'Web',
  { title, url: getHost() + path, from: 'home', ...more },
];
const searchTab = (initIdx: number) => [
  'Main',
  { screen: 'TabSearch', params: { screen: 'Search', params: { initIdx, from: 'home' } } },
];
/**
 * Event cards report to both Airbridge and Braze, with a differently worded action for each.
 */
const eventTap = (click: string, name: string) => [
  { airbridge: click, braze: click },
  { airbridge: { action: '이벤트 클릭', abTest: 'A' }, braze: { action: `홈 > ${name} 클릭`, abTest: 'A' } },
];

let navigate: jest.SpyInstance;
let events: jest.SpyInstance;
beforeEach(async () => {
  navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
  eventsTrouble = undefined;
  // The store outlives a test, so a member who signed in earlier must be signed out here.
  store.dispatch(successLogoutAction());
  await storage.setItem('expirationTime', String(Date.now() + 60_000));
});
afterEach(() => {
  // Cached answers would otherwise carry over, and the next test would start with data already
  // loaded.
  queryClient.clear();
  navigate.mockRestore();
  events.mockRestore();
});

test('every button of the home opens its screen and sends its event', async () => {
  await openHome();
  // Comparing the whole list of calls also proves that opening the screen reports a single view
  // and nothing else.
  expect(events.mock.calls).toEqual([[{ braze: 'view_home' }, { braze: { from: 'login' } }]]);

  const mainKey = (name: string, opened: unknown[]) =>
    [name, opened, tap('home_mainkey_click', name)] as const;
  const subKey = (name: string, opened: unknown[]) => [name, opened, tap('home_subkey_click', name)] as const;
  // The parameters for a guest. For a member, `is_participate` is true, as a later test checks.
  const draw = {
    eventId: 911,
    is_participate: false,
    eventRound: 12,
    eventStatus: 1,
    eventKey: 'DC',
    from: 'home',
  };
  // Each row holds the button, the arguments of `navigate` and the arguments of the event. A row
  // without the third entry, such as the policy links, expects no event at all.
  const controls: (readonly [string, unknown[], unknown[]?])[] = [
    [
      '회원가입',
      ['Auth', { screen: 'SignUpFirst', params: { from: 'home_banner' } }],
      tap('home_sign_up_banner_click', '회원가입 유도 배너 클릭'),
    ],
    ['누적 견적 계산', ['IntegratedData', { from: 'home' }], tap('home_data_click', '누적 데이터')],
    ['검색', ['KeywordSearch', { from: 'home' }], tap('keywordsearch_click', '홈탭 검색', { from: 'home' })],
    mainKey('차량 시세 확인', searchTab(0)),
    mainKey('신차 구매 상담', ['ConsultingLanding', { isFrom: 'home' }]),
    mainKey('오토캐시백', ['AutoCashback', { from: 'home' }]),
    subKey('특장차', page('특장차 브랜드', '/ads/special-car')),
    subKey('빠른렌트/리스', page('빠른렌트/리스', '/ads/hyundai-capital/quick-rent-lease')),
    subKey('내차팔기', page('내차팔기', '/sell-my-car')),
    subKey('차량비교', searchTab(2)),
    ['응모하기', ['Benefit', draw], eventTap('home_draw_click', '응모')],
    ['참여하기', ['KavrinRun', { from: 'home' }], eventTap('home_kavrin_run_click', '카브린런')],
    ['초대하기', ['Invite', { from: 'home' }], tap('home_invite_click', '친구 초대하기 클릭')],
    [
      '점검하기',
      page('겨울 점검표', '/ads/winter-check?utm_source=app&token=null&inApp=Y', { name: '겨울 점검표' }),
      eventTap('home_winter_check_click', '겨울 점검표'),
    ],
    ['이용약관', ['TOS']],
    ['개인정보처리방침', ['PrivacyPolicy']],
  ];
  for (const [name, opened, reported] of controls) {
    expect(await follow(name)).toEqual({ opened: [opened], reported: reported ? [reported] : [] });
  }
  // Selling is switched off in the served variables and the switch-over date has passed, so
  // neither condition for this banner holds.
  expect(screen.queryByText('최고가로 내차팔기')).toBeNull();
  expect(screen.queryByText('내 차 이름 짓기 대회')).toBeNull(); // The remote variables switch this event off.
});

test('the remote variables change banners, hot keys and office hours', async () => {
  await openHome({
    ...withHome({ hotKey: { corpCarEnabled: true, sellMyCarEnabled: true } }),
    myPage: { socialLogin: { enabled: true } },
    consulting: { startTime: '09:30', endTime: '18:00' },
  });
  expect((await follow('법인차량')).opened).toEqual([page('법인차량', '/ads/corporation-car')]);
  expect(await follow('최고가로 내차팔기')).toEqual({
    opened: [page('내차팔기', '/sell-my-car')],
    reported: [tap('home_banner_click', '내차팔기')],
  });
  expect((await follow('회원가입')).opened).toEqual([
    ['Auth', { screen: 'Login', params: { from: 'home_banner' } }],
  ]);
  expect(screen.getByText('평일 : 09:30 - 18:00 | 점심시간 : 12:30 - 13:30 (주말&공휴일 제외)')).toBeTruthy();

  // The cast allows values that the type forbids. Null and an empty string both have to fall back
  // to the default hours, 10:00 - 17:00.
  const consulting = { startTime: null, endTime: '' } as unknown as RemoteVariables['consulting'];
  // This set has only `consulting`. The checks below show that it replaces the earlier variables:
  // without `home`, the sign-up banner and the events disappear.
  act(() => void store.dispatch(handleOrvikVariableSetAction({ consulting })));
  expect(screen.queryByLabelText('회원가입')).toBeNull();
  expect(screen.queryByText('이벤트')).toBeNull();
  expect(screen.getByText(/^평일 : 10:00 - 17:00 \| 점심시간/)).toBeTruthy();
});

test('before October 2022 the banner opens the page about flooded cars, and the rent button opens the older page', () => {
  // Months count from 0, so 8 is September and the clock stands at 23:00 on 30 September 2022, one
  // hour before October.
  jest.useFakeTimers({ now: new Date(2022, 8, 30, 23) });
  store.dispatch(handleOrvikVariableSetAction(SERVED));
  renderOnRoute(
    <>
      <SellMyCarBanner />
      <SubHotKeyRow />
    </>,
  );
  press('최고가로 내차팔기');
  press('빠른렌트/리스');
  // The fake clock stands still until it is advanced, so delayed work from the two presses runs
  // here.
  act(() => jest.advanceTimersByTime(200));
  jest.useRealTimers();
  // The calls are in the order in which the pages opened. The banner was pressed first, but its
  // page opens after the one for the rent button.
  expect(navigate.mock.calls).toEqual([
    page('빠른렌트/리스', '/ads/hyundai-capital'),
    page('카브린 침수차 지원금', '/ads/flood-car-request?isInApp=true&token=null'),
  ]);
  expect(events).toHaveBeenLastCalledWith(...tap('home_banner_click', '침수차 지원금 받기'));
});

test('the estimate button opens the calculator for the chosen car, and never for one that was chosen earlier', async () => {
  const choose = async (name: string) => fireEvent.press(await screen.findByText(name));
  // Stores an earlier choice. If the button used it, closing the sheet without choosing would
  // still open a calculator, for grade 1361.
  store.dispatch(handleConsultingCarDataSetAction({ gradeId: 1361 }));
  await openHome();

  press('견적 계산');
  fireEvent.press(await screen.findByLabelText('닫기'));
  // Wait until the sheet is gone, so that the second press opens a new one and doesn't meet the
  // one that is closing.
  await waitForElementToBeRemoved(() => screen.queryByLabelText('닫기'));
  expect(events).toHaveBeenLastCalledWith(...tap('home_estimate_click', '차량 선택 팝업 닫기'));
  expect(navigate).not.toHaveBeenCalled();

  press('견적 계산');
  // Each choice leads to the next list, so the names must be pressed in this order, and `choose`
  // waits for each to appear.
  for (const name of ['현대', '그랜저', '2024년식', '2.5 프리미엄']) await choose(name);
  await waitFor(() =>
    expect(navigate.mock.calls).toEqual([['EstimateCalculator', { gradeId: 1029, from: 'home' }]]),
  );
  expect(events).toHaveBeenLastCalledWith(
    { airbridge: 'home_estimate_click', braze: 'home_estimate_click' },
    {
      airbridge: { action: '차량 선택 완료' },
      braze: { created: expect.any(String), brand: '현대', model: '그랜저', brandId: 36, modelId: 104 },
    },
  );
});

test('members see no sign-up banner, and event pages get their token', async () => {
  signInAs(39);
  await openHome();
  expect(screen.queryByLabelText('회원가입')).toBeNull();
  // `[0][1]` is the second argument of the first `navigate` call, which holds the route
  // parameters.
  expect((await follow('응모하기')).opened[0][1]).toMatchObject({ is_participate: true });
  // Guests get `token=null` at this place in the address, as the first test shows.
  expect((await follow('점검하기')).opened[0][1].url).toMatch(/&token=kavrin-member-39&inApp=Y$/);
});

test('signing in scrolls the page to the top', async () => {
  await openHome();
  // Clear the mock after opening, because the screen may already have scrolled when it mounted.
  // What remains is the scroll caused by signing in.
  const scrollTo = jest.mocked(ScrollView.prototype.scrollTo).mockClear();
  act(() => signInAs(39));
  expect(scrollTo.mock.calls).toEqual([[{ y: 0, animated: false }]]);
  await settled();
});

test('the server can change the texts of an event, and an event without a page shows a message', async () => {
  const toast = jest.spyOn(Toast, 'show');
  const test = { title: '다른 제목', eventType: '다른 혜택' };
  // The given `benefit` replaces the served one, so the winter check is the only event configured
  // here. Its `test` entry supplies the texts but no page, which is why the press ends in a
  // message.
  await openHome(withHome({ benefit: { enabled: true, WINTER_CHECK: { enabled: true, test } } }));
  expect(screen.getByText('다른 제목')).toBeTruthy();
  press('다른 혜택');
  expect(toast).toHaveBeenCalledWith('이벤트 페이지를 준비하고 있어요.');
  expect(navigate).not.toHaveBeenCalled();
});

test('a placeholder is visible until the remote variables determine which events are shown', async () => {
  let letThrough = () => {};
  // A promise runs its executor at once, so from here on `letThrough` is the function that
  // releases the check-in.
  checkInHeldBack = new Promise<void>((resolve) => (letThrough = resolve));
  // Don't await this: the check-in can't finish before `letThrough` runs, and the test would hang.
  void postOrvikCheckIn(0);
  // The empty variables don't say which events to show. The promise is kept and awaited later,
  // because the placeholder has to be checked while the check-in is still pending.
  const opening = openHome({});
  expect(screen.getByText('이벤트')).toBeTruthy();
  expect(screen.queryByText('응모하기')).toBeNull();
  letThrough();
  await opening;
  await screen.findByText('응모하기');
});

test('the events are refetched in the foreground, and a retry button replaces them if the server refuses that', async () => {
  // Failed requests are retried without a pause, so the test doesn't have to sit through the usual
  // delays.
  queryClient.setQueryDefaults(['events'], { retryDelay: 0 });
  await openHome();

  // Without an answer, the earlier events stay visible.
  eventsTrouble = { isCutOff: true };
  // Simulates the app's return to the foreground, which starts a refetch of the events.
  setAppState('active');
  await settled();
  expect(screen.getByText('응모하기')).toBeTruthy();

  eventsTrouble = refuse(500, '점검 중');
  setAppState('active');
  // This runs before the refusal can arrive, so the earlier events must still be there.
  expect(screen.getByText('응모하기')).toBeTruthy();
  const retry = await screen.findByText('다시 시도하기');
  expect(screen.queryByText('응모하기')).toBeNull();
  // Restore the normal answer before pressing the button, or the retry would be refused as well.
  eventsTrouble = undefined;
  fireEvent.press(retry);
  await screen.findByText('응모하기');
});
