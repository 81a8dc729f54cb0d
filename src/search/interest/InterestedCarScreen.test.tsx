/*
 * Tests the two tabs of the screen inside a navigation stack, with the app's real store and a test
 * service that answers requests. The tests compare what the user sees with the requests, analytics
 * events and store state behind it. Store, query cache, device storage and service are shared by
 * all tests, so each one starts with a reset. A test can also delay one response with bookmarks
 * through `slowAnswer`.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { requestCarGradePush } from '@/cars/carApi';
import { apiClient } from '@/core/api/http';
import { queryClient } from '@/core/api/query';
import { navigateGoBack } from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { storage } from '@/core/state/storage';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { interestCars } from '@service/features/interestCars';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import InterestedCarScreen from './InterestedCarScreen';
import { saveViewedCarGradeId } from '../viewedCars';

// The rows load some of their buttons lazily. These have their own tests.
jest.mock('@/ui/screens/lazyScreen', () => ({ lazyScreen: () => () => null }));

/** If this is set, the next response with bookmarks waits for this promise. */
let slowAnswer: Promise<void> | undefined;

/**
 * Only the bookmark route is wrapped. Without a held promise, the wrapper awaits undefined and
 * then answers as the original route does.
 */
const service = runService({
  overrides: interestCars
    .filter(({ path }) => path === 'v7.1/user/car/bookmark')
    .map((route) => ({
      ...route,
      handle: async (request) => {
        const held = slowAnswer;
        // Cleared before the wait, so that just one request is held and later ones are answered at
        // once. The change to undefined also tells a test that the request has arrived.
        slowAnswer = undefined;
        await held;
        return route.handle(request);
      },
    })),
});
const events = watchEvents();

beforeEach(async () => {
  store.dispatch(successLogoutAction());
  queryClient.clear();
  await storage.clear();
  service.current.requests.length = 0;
  service.current.memory.clear();
});
afterEach(() => jest.restoreAllMocks());

const open = (tabIndex: unknown) =>
  renderStack('InterestedCar', InterestedCarScreen, { tabIndex, from: 'home' });
const signIn = (index: number) => signInAs(index + 1);
const asked = () => service.current.requests.map(({ url }) => url.pathname + url.search);
const click = (action: string) => ['home_liked_car_detail_click', { action }];

// There are only two tabs, so index 5 is out of range. It must give the same result as index 0.
test.each([0, 5])('with the tab index %i, a guest sees a login button', async (tabIndex) => {
  await open(tabIndex);
  fireEvent.press(screen.getByRole('button', { name: '로그인' }));
  expect(topRoute()).toMatchObject(['Auth', { screen: 'EmailLogin', params: { from: 'interest_car' } }]);
  expect(events()).toEqual([
    click('북마크 탭'),
    ['view_interest_car', { tab: 'bookmark', from: 'home' }],
    click('로그인'),
  ]);
  // The bookmark tab loads only for members, so a guest causes no request.
  expect(asked()).toEqual([]);
});

test("a guest's viewed cars are read from the device, and again when the user returns from a car", async () => {
  const [show, close] = [jest.spyOn(LoadingOverlay, 'show'), jest.spyOn(LoadingOverlay, 'close')];
  await saveViewedCarGradeId(1029);
  // The index is text here, and must still select the second tab.
  await open('1');
  fireEvent.press(await screen.findByText(/그랜저/));
  expect(topRoute()).toEqual(['CarDetail', { id: 1029, from: 'interest_car' }]);
  // The click for the bookmark tab comes first although the screen opens with the other tab.
  expect(events()).toEqual([
    click('북마크 탭'),
    click('최근 본 탭'),
    ['view_interest_car', { tab: 'recently_viewed', from: 'home' }],
    click('최근 본 차량 리스트'),
  ]);

  await saveViewedCarGradeId(1223);
  act(navigateGoBack);
  await screen.findByText(/EV6/);
  // The car viewed last comes first: after 1029, saving 1223 gives `1223,1029`. The new text is a
  // new query key, which causes the second request.
  expect(asked()).toEqual(['1029', '1223,1029'].map((ids) => `/v7.1/guest/car/recent-view?grades=${ids}`));
  // The old cars stay visible during the second request, so the loading overlay appears for the
  // first one only.
  expect([show, close].map((spy) => spy.mock.calls.length)).toEqual([1, 1]);
});

test('null in place of the viewed cars of a guest is an empty list, and no failure', async () => {
  jest.spyOn(apiClient, 'get').mockResolvedValue({ data: { data: null } });
  await saveViewedCarGradeId(1029);
  await open(1);
  await screen.findByText('최근 본 차량이 없습니다.');
});

test('a member who has viewed no cars sees an empty list, even if the device has stored viewed cars', async () => {
  await saveViewedCarGradeId(1029);
  signIn(1);
  await open(1);
  await screen.findByText('최근 본 차량이 없습니다.');
  // The bookmark tab also loads when it is not selected, hence two requests. They are sorted
  // because their order does not matter. No request contains the stored ID 1029.
  await waitFor(() => expect(asked().sort()).toEqual(['/v7.1/user/car/bookmark', '/v7/user/car/view/grade']));
});

test('bookmarks that were changed on the page of a car are updated, and removed ones stay until the screen closes', async () => {
  signIn(0);
  await open(0);
  fireEvent.press(await screen.findByText(/그랜저/));
  await requestCarGradePush({ carGradeId: 1029, body: { is_push: false } });
  await requestCarGradePush({ carGradeId: 1001, body: { is_push: true } });
  act(navigateGoBack);
  // The refresh on return calls the API directly instead of dispatching the load action, so the
  // flag that shows the overlay stays false.
  expect(store.getState().user.isBookmarkedCarDataRequesting).toBe(false);
  await screen.findByText(/아반떼/);
  const shown = store.getState().user.bookmarkedCarData;
  // 1001 is new and goes to the front. 1029 is missing from the new response, so it keeps its
  // place before 1361 and 1223 and is marked as removed.
  expect(shown.map(({ id_cargrade, isBookmarkRemoved = false }) => [id_cargrade, isBookmarkRemoved])).toEqual(
    [
      [1001, false],
      [1029, true],
      [1361, false],
      [1223, false],
    ],
  );
  expect(asked().filter((path) => path.endsWith('bookmark'))).toHaveLength(2);
  screen.unmount();
  expect(store.getState().user.bookmarkedCarData).toEqual([]);
});

test('an empty list of bookmarks shows a picture, and is requested only once', async () => {
  signIn(1);
  await open(0);
  await waitFor(() => screen.getByLabelText('북마크한 차량이 없습니다.'));
  expect(store.getState().user.isBookmarkedCarDataRequesting).toBe(false);
  // `hasCars` is still false after an empty response, so the dependencies of the loading effect do
  // not change and it does not run again.
  expect(asked()).toHaveLength(1);
});

test('bookmarks that are received after the screen has closed are not used for the next visit', async () => {
  // The Promise constructor runs its callback synchronously, so `release` is set before it is
  // used. TypeScript can't see this, hence the `!`.
  let release!: () => void;
  slowAnswer = new Promise((resolve) => (release = resolve));
  signIn(0);
  await open(0);
  // Waits until the service holds the request. Otherwise the screen could close before anything
  // was requested.
  await waitFor(() => expect(slowAnswer).toBeUndefined());
  screen.unmount();
  release();
  await waitFor(() => expect(asked()).toHaveLength(1));
  await open(0);
  await screen.findByText(/그랜저/);
  // The second visit must send its own request. With one request in total, the late response would
  // have filled the list.
  expect(asked()).toHaveLength(2);
});
