/*
 * Runs the car detail screen in a real navigator with the app's store, while a mock stands in for
 * the hosted web page. `open` renders the screen, `say` and `endLoad` play the part of the page,
 * and the tests then read the routes, the address in `mockPage.props` or the messages given to
 * `mockPage.handle.post`. The store, the storage and the mocks are shared by the tests, so they
 * are reset before each one.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { BackHandler, Linking } from 'react-native';
import { Provider } from 'react-redux';

import { handleBrandSearchCityDataSetAction } from '@/cars/selectionListSlice';
import * as eventLog from '@/core/analytics/eventLog';
import { getCarDetailHost, MOBILE_WEB_URL } from '@/core/config/environment';
import { isReadyRef, navigate, navigationRef } from '@/core/navigation/navigation';
import { expireSessionAction, handleCleanUpAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { errorReporter } from '@/platform/errorReporter';
import { firebase } from '@/platform/firebase';
import { shareSheet } from '@/platform/shareSheet';
import { store } from '@/shell/store';
import { mockPage } from '@test/mockHostedPage';
import { signInAs } from '@test/signInAs';

import CarDetailWebScreen from './CarDetailWebScreen';

// The mock is loaded inside the factory because Jest moves this call above the imports.
jest.mock('@/platform/hostedPage', () => jest.requireActual('@test/mockHostedPage'));

const Stack = createStackNavigator();
const Blank = () => null;
/**
 * The navigator can only open routes that it knows, so each possible destination is registered
 * with an empty screen.
 */
const OTHER_ROUTES =
  'Main Auth Web EstimateCalculator Consulting InterestedCar CommunityDetail CommunityWrite'.split(' ');
const from = 'car_detail';
/**
 * Matches any string, because the creation time in an event differs from run to run.
 */
const created = expect.any(String);

/**
 * `behind` lists the routes below the screen, from the bottom up. The index equals its length, so
 * the car detail screen is the one on top.
 */
function open(params: object = { id: 7 }, behind = [{ name: 'Main' }]): void {
  const routes = [...behind, { name: 'CarDetail', params }];
  render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef} initialState={{ routes, index: behind.length }}>
        <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
          <Stack.Screen name="CarDetail" component={CarDetailWebScreen} />
          {OTHER_ROUTES.map((name) => (
            <Stack.Screen key={name} name={name} component={Blank} />
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
}

/**
 * Delivers a message as the page does, as JSON text together with the current address. Await it
 * before reading the routes.
 */
async function say(message: object): Promise<void> {
  await act(async () =>
    mockPage.props.onMessage?.({ url: mockPage.props.url, canGoBack: false, text: JSON.stringify(message) }),
  );
  // The navigator shows a new screen only after two frames.
  await act(() => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))));
}
const endLoad = () => act(async () => mockPage.props.onLoadEnd?.(mockPage.props.url));
/**
 * The routes run from the bottom of the stack to the top, so `at(-1)` is the visible screen.
 */
const getRoutes = () => navigationRef.getRootState()?.routes.map(({ name, params }) => [name, params]);
/**
 * The plus sign in the token shows whether the token is encoded in the address and left as it is
 * in a message.
 */
const signIn = () => act(() => signInAs(1, { accessToken: 'a+b' }));

let sendLogEvent: jest.SpyInstance;

beforeEach(async () => {
  // The container in `open` has no `onReady` callback that could set this flag.
  isReadyRef.current = true;
  // Signs out and clears the region, since both would otherwise carry over from the previous test.
  store.dispatch(handleCleanUpAction());
  store.dispatch(handleBrandSearchCityDataSetAction({}));
  await storage.clear();
  jest.clearAllMocks();
  // `clearAllMocks` empties the recorded calls but keeps the implementations. This spy swallows
  // the events, so a test sees only its own calls.
  sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();
});

test('the address of the web page has the current token and region', () => {
  open();
  const query = (token: string, location: string, city: string) =>
    `${getCarDetailHost()}/7?token=${token}&location=${encodeURI(location)}&city=${encodeURI(city)}&platform=android&isGallery=undefined`;
  // For a guest, the token is the word "null". Without a chosen region, the location is 서울 and the
  // city is empty.
  expect(mockPage.props.url).toBe(query('null', '서울', ''));
  signIn();
  act(() => void store.dispatch(handleBrandSearchCityDataSetAction({ city: '경기', division: '수원시' })));
  // In a query, a bare plus sign is read as a space, so the token needs `%2B`. `encodeURI` would
  // leave the plus sign alone.
  expect(mockPage.props.url).toBe(query('a%2Bb', '경기', '수원시'));
});

test("a region in the route's parameters is used instead of the one in the store, and passed on to the next car", async () => {
  store.dispatch(handleBrandSearchCityDataSetAction({ city: '부산' }));
  const region = { city: '경기', division: '성남시' };
  open({ id: 7, ...region });
  const { searchParams } = new URL(mockPage.props.url);
  expect([searchParams.get('location'), searchParams.get('city')]).toEqual(['경기', '성남시']);
  await say({ target: 'carDetail', gradeId: 8 });
  expect(getRoutes()?.at(-1)).toEqual(['CarDetail', { id: 8, from, ...region }]);
});

// The token is the same before and after. The page still has to get it again, because it was told
// null in between. Expiry and clean-up together send null only once.
test('if the session expires and the user signs in later, the page gets the token, even if it is the old one', () => {
  signIn();
  open();
  act(() => void store.dispatch(expireSessionAction('')));
  act(() => void store.dispatch(handleCleanUpAction()));
  signIn();
  expect(mockPage.handle.post.mock.calls.map(([text]) => text)).toEqual([
    '{"token":null}',
    '{"token":"a+b"}',
  ]);
  // The page learns of the tokens through messages. A second mount would load it anew.
  expect(mockPage.onMount).toHaveBeenCalledTimes(1);
});

test.each(['../event', '..', '.', '7?next=', '7#', '..\\event', '%2e%2e'])(
  'the id "%s" does not lead to another path',
  (id) => {
    open({ id });
    // Keeps what stands between the host and the query, which is the id as it appears in the path.
    const path = mockPage.props.url.slice(getCarDetailHost().length).split('?token=')[0];
    expect(path).toMatch(/^\/[^/\\?#]+$/);
    // URL parsers read `%2e` as a dot, so a segment such as `%2e%2e` also means the parent path.
    expect(path).not.toMatch(/^\/(\.|%2e){1,2}$/i);
  },
);

test.each([
  ['brand_detail_filter', 'y'],
  ['home', 'n'],
])('a view from %s is reported with filter %s', (origin, filter) => {
  // The id comes in as the string "7" but is logged as the number 7.
  const logEvent = jest.spyOn(firebase, 'logEvent');
  open({ id: '7', from: origin });
  expect(sendLogEvent.mock.calls).toEqual([[{ airbridge: 'view_car_detail' }, { airbridge: { filter } }]]);
  expect(logEvent).toHaveBeenCalledWith('view_car_detail', { from: origin, carGradeId: 7 });
});

test('a missing id is reported as an error, but the page still loads', () => {
  const report = jest.spyOn(errorReporter, 'captureMessage').mockReturnValue();
  open({});
  const extras = { routes: [expect.anything(), expect.objectContaining({ name: 'CarDetail' })] };
  expect(report).toHaveBeenCalledWith('id_cargrade없이 차량상세 페이지 진입', extras, 'fatal');
  expect(mockPage.props.url).toContain('/car-detail/undefined?');
});

// Before any car is viewed, the message is an empty object. Signing in does not clear the list,
// and here it sends no message of its own, since the token goes into the address.
test('after each load, the page gets the viewed cars', async () => {
  open();
  await endLoad();

  // "x" is not a number, and "7" repeats the number 7, so the list is [7,3], in the order of the
  // first views.
  for (const gradeId of [7, 3, 'x', '7']) await say({ target: 'viewedCarGradeId', gradeId });
  signIn();
  await endLoad();
  expect(mockPage.handle.post.mock.calls.map(([text]) => text)).toEqual([
    '{}',
    '{"viewedCarGradeIdList":[7,3]}',
  ]);
});

test('if the page fails to load, the app shows a back button', () => {
  open();
  act(() => mockPage.props.onError?.());
  fireEvent.press(screen.getByRole('button', { name: /뒤로/ }));
  expect(getRoutes()).toEqual([['Main', undefined]]);
});

test('on a sub-page, the back key goes back in the page, unless another screen covers it', () => {
  const listen = jest.spyOn(BackHandler, 'addEventListener');
  // Calls the handler that was registered last. True means that the screen has used the key press,
  // and false leaves it to others.
  const pressBackKey = () => listen.mock.lastCall![1]({ type: 'hardwareBackPress', timeStamp: 0 });
  const moveTo = (url: string) =>
    act(() => mockPage.props.onNavigationStateChange?.({ url, canGoBack: true }));
  open();
  moveTo('/7?pageName=gallery');
  expect(pressBackKey()).toBe(true);
  moveTo('/7');
  expect(pressBackKey()).toBe(false);
  moveTo('/7?pageName=gallery');
  act(() => navigate('Web'));
  // The page is still on its sub-page here, but the `Web` route is on top, so the screen must not
  // take the key. `goBack` therefore runs for the first press only.
  expect(pressBackKey()).toBe(false);
  expect(mockPage.handle.goBack).toHaveBeenCalledTimes(1);
});

const LOGIN = ['Auth', { screen: 'EmailLogin', params: { from, routeName: 'opener' } }];
const post = { type: 11, typeName: '오너리뷰', contentId: 5 };

// The route gets the fields of the message without `target`, plus `from`. A `from` in the message
// itself wins, as "bar" does for consulting.
test.each([
  [{ target: 'carDetail', gradeId: 8 }, ['CarDetail', { id: 8, from }]],
  [{ target: 'web', title: 't', url: 'u' }, ['Web', { title: 't', url: 'u', from }]],
  [{ target: 'login' }, LOGIN],
  [
    { target: 'calculator', gradeId: 7, payType: 'rent' },
    ['EstimateCalculator', { gradeId: 7, payType: 'rent', from }],
  ],
  [{ target: 'consulting', url: '/c?', from: 'bar' }, ['Consulting', { url: '/c?', from: 'bar' }]],
  [{ target: 'bookmark' }, ['InterestedCar', { tabIndex: 0, from }]],
  [{ target: 'communityDetail', ...post }, ['CommunityDetail', { ...post, from }]],
])('the message %j opens the route %j', async (message, route) => {
  open();
  await say(message);
  expect(getRoutes()?.slice(1)).toEqual([['CarDetail', { id: 7 }], route]);
});

// If there is a screen below, the car detail screen is just removed. If it is the only one, the
// recommendation tab takes its place.
test.each([
  [[{ name: 'Web' }], ['Web', undefined]],
  [[], ['Main', { screen: 'TabRecommend', params: { screen: 'Recommend', params: { from } } }]],
])('with %j below the screen, the message "back" leads to %j', async (behind, route) => {
  open({ id: 7 }, behind);
  await say({ target: 'back' });
  expect(getRoutes()).toEqual([route]);
});

const car = { brand: '기아', model: 'K5', grade: '노블레스', year: 2024, gradeId: 7 };
const vsCar = { ...car, image: 'k5.png', price: 30_000_000, status: 3, rating: 4.5 };
/**
 * Holds the fields for all topics at once, so each row below shows which of them a topic picks.
 */
const subject = { target: 'communityWrite', ...vsCar, centerId: 4, centerName: '종로' };

test('a guest who wants to write a post has to sign in first, and the store keeps its selection', async () => {
  const before = store.getState().selectionList;
  open();
  await say({ ...subject, type: 12 });
  expect(getRoutes()?.at(-1)).toEqual(LOGIN);
  // `toBe` compares identity, so even a new object with equal contents would fail.
  expect(store.getState().selectionList).toBe(before);
});

// Topic 12 takes the whole car, topic 26 takes it without image, price, status and rating, and
// topics 27 and 28 take only the centre. The type reaches the route unchanged, whether string or
// number.
test.each([
  ['12', { carComparisonData: { carOne: vsCar } }],
  [27, { showroomData: { id: 4, name: '종로' } }],
  [28, { serviceCenterData: { id: 4, name: '종로' } }],
  [26, { carData: car }],
])('for topic %j, the editor opens with the subject %j', async (type, chosen) => {
  open();
  signIn();
  await say({ ...subject, type });
  expect(getRoutes()?.at(-1)).toEqual(['CommunityWrite', { type, from, subject: chosen }]);
});

const data = { eventData: { a: 1 }, brazeData: { b: 2 } };
const toAirbridge = [{ airbridge: 'A' }, { airbridge: { a: 1 } }];
/**
 * `more` is spread last, so a row can replace the `created` matcher with a fixed value.
 */
const toBraze = (more = {}) => [{ braze: 'B' }, { braze: { created, b: 2, ...more } }];

// Each message carries data for both services, but only a service with an event title gets an
// event. In the last row, `from` and `created` in the page's own data win over the values that the
// app would add.
test.each([
  [{ target: 'airbridge', eventTitle: 'A' }, [toAirbridge]],
  [{ target: 'braze', eventTitle: 'B' }, [toBraze()]],
  [{ target: 'calculator', eventTitle: { airbridge: 'A', braze: 'B' } }, [toAirbridge, toBraze()]],
  [{ target: 'calculator', eventTitle: { airbridge: 'A' } }, [toAirbridge]],
  [{ target: 'consulting', eventTitle: { braze: 'B' }, from: 'bar' }, [toBraze({ from: 'bar' })]],
  [
    {
      target: 'consulting',
      eventTitle: { braze: 'B' },
      from: 'bar',
      brazeData: { b: 2, from: 'own', created: 1 },
    },
    [toBraze({ from: 'own', created: 1 })],
  ],
])('the message %j is reported to analytics', async (message, events) => {
  // Opening the screen already reports a view, so the calls are cleared before the message is
  // sent.
  open();
  sendLogEvent.mockClear();
  await say({ ...data, ...message });
  expect(sendLogEvent.mock.calls).toEqual(events);
});

// The shared text is the title, a line break and an address built from the grade id. An external
// link goes to the system as it is, even with a scheme such as `tel:`.
test('the page can open the share sheet and external links', async () => {
  const share = jest.spyOn(shareSheet, 'open').mockResolvedValue({ outcome: 'dismissed' });
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  open();
  await say({ target: 'share', gradeId: 7, title: 'K5' });
  await say({ target: 'outLinkOpen', outLinkUrl: 'tel:1' });
  expect(share.mock.lastCall?.[0]).toBe(`K5\n${MOBILE_WEB_URL.pro}/car/7`);
  expect(openURL).toHaveBeenCalledWith('tel:1');
});
