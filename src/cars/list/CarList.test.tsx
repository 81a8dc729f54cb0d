/*
 * Renders lists of cars and checks the row texts, the screens that a tap opens, the events it
 * sends and the state of the bookmark button. `navigate` and `sendLogEvent` are spies, so screens
 * and events are compared as plain arguments. Requests go to the test service, unless a test holds
 * back or rejects a response to fix the order in which things happen. The store and the signed-in
 * user are set up again before each test.
 */
import { act, fireEvent, screen, waitFor, waitForElementToBeRemoved } from '@testing-library/react-native';
import { AxiosError } from 'axios';
import type { ComponentProps } from 'react';

import * as eventLog from '@/core/analytics/eventLog';
import { apiClient } from '@/core/api/http';
import * as navigation from '@/core/navigation/navigation';
import { Colors } from '@/core/theme';
import { store } from '@/shell/store';
import { UNKNOWN_OUTCOME_TEXT } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';
import { setAppState } from '@test/setAppState';
import { signInAs } from '@test/signInAs';

import { handleCarComparisonDataSetAction, handleSelectionListStoreResetAction } from '../selectionListSlice';
import { CarList } from './CarList';
import type { CarListItem } from './types';

// Jest can't load components lazily. So the buttons of a row and their sheet are loaded at once.
jest.mock('@/ui/screens/lazyScreen', () => ({
  // Looks for a known name in the source text of the loader function and loads that module
  // directly. A loader that names neither gets `VsCarSelectSheet`, so another lazy component in
  // these rows needs its name in the pattern.
  lazyScreen: (load: () => unknown) => {
    const [file] = /BookmarkSwitch|CarListActions/.exec(String(load)) ?? [];
    return file
      ? jest.requireActual(`./${file}`).default
      : jest.requireActual('../pickers/VsCarSelectSheet').VsCarSelectSheet;
  },
}));

runService();

/**
 * Some amounts are strings and others are numbers, and both must be formatted. The price ends in
 * 9,999 to show that it is cut to 5,200, not rounded to 5,201.
 */
const ROW: CarListItem = {
  id_cargrade: 1029,
  state: 3,
  front_side_image_url: 'https://example.com/side.png',
  brand: '현대',
  model: '그랜저',
  model_year: 2023,
  grade: '프리미엄',
  price: '52009999',
  discount_rate: '5.2',
  discount_price: 49_296_000,
  monthly_price: '452000',
  rating: 4.5,
};

const renderRow = (values: Partial<CarListItem>, props: ComponentProps<typeof CarList> = {}) =>
  renderOnRoute(<CarList list={[{ ...ROW, ...values }]} {...props} />);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

let events: jest.SpyInstance;
let navigate: jest.SpyInstance;
/**
 * Builds the two arguments of `sendLogEvent`: first the event name for each service, then the data
 * for each service.
 */
const airbridge = (name: string, action: unknown) => [{ airbridge: name }, { airbridge: { action } }];
const viewedCarEvent = (action: string) => airbridge('home_liked_car_viewed_car_click', action);

// The store outlives a single test, so a comparison left in it would change what "차량비교" does in
// the next one.
beforeEach(() => {
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
  navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
  store.dispatch(handleSelectionListStoreResetAction());
  signInAs(1);
});
afterEach(() => jest.restoreAllMocks());

const { black, grey500: grey } = Colors.base;

// Each row gives the changed values, the price text and the colour of the number, where null skips
// the colour check. The list price reads 5,200 and `discount_price` reads 4,929. A rate of "0.0"
// is hidden while the discounted price stays. If `discount_price` is an empty string,
// `discounted_price` is shown instead, but if it is null, just the rate remains.
test.each<[Partial<CarListItem>, string, string | null]>([
  [{ state: 1 }, '미정', grey],
  [{ state: 2 }, '5,200 만원', black],
  ...[3, 4, 10].map((state): [object, string, string] => [{ state }, '5.2%4,929 만원', black]),
  ...[5, 6, 7, 9, 11].map((state): [object, string, string] => [{ state }, '5,200 만원', grey]),
  [{ state: 8 }, '', null],
  [{ discount_rate: '0.0' }, '4,929 만원', black],
  [{ discount_price: '', discounted_price: 31_200_000 }, '5.2%3,120 만원', black],
  [{ state: 8, model_year: null, name: '2023' }, '', null],
  [{ discount_price: null }, '5.2%', null],
  [{ state: 2, price: null }, '', null],
])('a row with %o has the price "%s"', (values, price, color) => {
  renderRow(values);
  expect(screen.getByRole('button')).toHaveTextContent(`현대 그랜저 23년식프리미엄${price}`);
  // The pattern fits "미정" or a number with commas, so it finds the amount and not the rate, which
  // has a point and a "%" sign.
  if (color) expect(screen.getByText(/^(미정|[\d,]+)$/)).toHaveStyle({ color });
});

// State 8 shows no price in the table above, so it proves that the monthly price skips that rule.
// The 452,000 won are cut to 45 units of 10,000.
test('monthly prices do not depend on the sale state', () => {
  renderRow({ state: 8 }, { isMonthlyPrice: true });
  expect(screen.getByText('월 45 만원')).toHaveStyle({ color: Colors.primary.red_kavrin });
});

test.each([
  [true, ['11 위 ~ 20 위', '21 위 ~ 30 위']],
  [false, []],
])('a ranking has three badges, and with isRankingBlock %s the dividers %o', (isRankingBlock, strips) => {
  // With 31 rows the list reaches past rank 30, so the test also shows that no divider is expected
  // for the ranks from 31 on.
  const list = Array.from({ length: 31 }, (_, index) => ({ ...ROW, id_cargrade: index }));
  renderOnRoute(<CarList list={list} isRankingTag isRankingBlock={isRankingBlock} />);
  // Takes texts that are a single digit or contain "위", which leaves the badges and the dividers.
  // A badge with the number 4 would be caught too.
  const marks = screen.getAllByText(/^\d$|위/).map((text) => text.children.join(''));
  expect(marks).toEqual(['1', '2', '3', ...strips]);
});

test.each([
  ['목록', [airbridge('list_click', '목록')]],
  [undefined, []],
])('a tap on a row opens the car, and sends an event if eventAction is set (%s)', (eventAction, sent) => {
  renderRow({}, { from: 'home', eventCategory: 'list_click', eventAction });
  fireEvent.press(screen.getByText('프리미엄'));
  expect(navigate.mock.calls).toEqual([['CarDetail', { id: 1029, from: 'home' }]]);
  expect(events.mock.calls).toEqual(sent);
});

test('the bookmark button removes the bookmark on the server and adds it again, and the row stays', async () => {
  // Asks the service for the bookmarks, because the button changes its label at once and so can't
  // prove that the server was told.
  const fetchBookmarks = async () =>
    (await apiClient.get<{ data: CarListItem[] }>('v7.1/user/car/bookmark')).data.data.map(
      (car) => car.id_cargrade,
    );
  renderRow({}, { isBookmark: true });
  press('북마크 해제');
  // Waiting here lets the first change arrive before the second tap, so the two requests can't
  // overtake each other.
  await waitFor(async () => expect(await fetchBookmarks()).not.toContain(1029));
  press('북마크 저장');
  await waitFor(async () => expect(await fetchBookmarks()).toContain(1029));
  expect(events.mock.calls).toEqual([
    airbridge('home_bookmark_unsave_click', 1029),
    airbridge('home_bookmark_save_click', 1029),
  ]);
  expect(navigate).not.toHaveBeenCalled();
});

test.each(['on the way back from a car', 'at the next visit'])(
  'a response with the list that is older than a tap does not undo the tap %s',
  async (when) => {
    let answer!: (reply: object) => void;
    // Holds back the response to the tap, so the list can be rendered again while the change is
    // unconfirmed. The promise runs its function at once, so `answer` is set before it is used.
    jest.spyOn(apiClient, 'post').mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    // The copy gives the button a new `car` object each time, as a refetch would, still with the
    // old bookmark value. With the same object its effect would not run again.
    const list = () => <CarList isBookmark list={[{ ...ROW }]} />;
    const { rerender, unmount } = renderOnRoute(list());
    press('북마크 해제');
    if (when === 'at the next visit') {
      // Unmounting discards the button's own state, so the new mount can learn of the tap only
      // from `restoreUnconfirmedSwitches`.
      unmount();
      renderOnRoute(list());
    } else {
      // Coming to the foreground clears `wasTappedSinceFocus`. The next list then resets the
      // button to the old value, and the unconfirmed tap has to be shown again on top of it.
      setAppState('active');
      rerender(list());
    }
    expect(screen.getByLabelText('북마크 저장')).toBeOnTheScreen();
    await act(async () => answer({ status: 200, data: {} }));
    // The list may be received after the response to the tap.
    screen.rerender(list());
    // The tap is confirmed now, so nothing is left to restore. The old value is ignored because
    // showing the tap again has also set `wasTappedSinceFocus` again.
    expect(screen.getByLabelText('북마크 저장')).toBeOnTheScreen();
  },
);

test('a tap changes the bookmark of a car in two lists, and still works after one list has unmounted', () => {
  // The keys let React keep the "home" list mounted when "above" is removed, so its button keeps
  // its state.
  const lists = (...names: string[]) => names.map((name) => <CarList key={name} isBookmark list={[ROW]} />);
  const { rerender } = renderOnRoute(<>{lists('home', 'above')}</>);
  fireEvent.press(screen.getAllByLabelText('북마크 해제')[1]!);
  expect(screen.getAllByLabelText('북마크 저장')).toHaveLength(2);
  // Removes the list whose button was tapped. Its listener must leave `tapListeners` without
  // taking the listener of the other list with it.
  rerender(<>{lists('home')}</>);
  press('북마크 저장');
  expect(screen.getByLabelText('북마크 해제')).toBeOnTheScreen();
});

// A request without a response is sent once more. If just the first is lost, the change stays and
// the user is told nothing. If both are lost, the button returns to its old value and a toast says
// that the outcome is unknown.
test.each([
  [1, '북마크 저장', []],
  [2, '북마크 해제', [[UNKNOWN_OUTCOME_TEXT]]],
])('after %i requests without a response the button is labelled "%s"', async (count, name, told) => {
  const toast = jest.spyOn(Toast, 'show');
  const post = jest.spyOn(apiClient, 'post');
  // Queues one rejection for each lost request. Later calls go through the spy to the real client.
  for (let lost = 0; lost < count; lost += 1)
    post.mockRejectedValueOnce(new AxiosError('timeout', AxiosError.ECONNABORTED));
  renderRow({}, { isBookmark: true });
  press('북마크 해제');
  expect(screen.getByLabelText('북마크 저장')).toBeOnTheScreen();
  await waitFor(() => expect(post).toHaveBeenCalledTimes(2));
  // The call count reaches 2 before the second request has ended, so wait for the promises
  // themselves. `allSettled` also accepts the rejected ones.
  await act(() => Promise.allSettled(post.mock.results.map(({ value }) => value)));
  expect(screen.getByLabelText(name)).toBeOnTheScreen();
  expect(toast.mock.calls).toEqual(told);
});

test('"관련글" opens the posts about the car, and sends a special event in the list of bookmarks', () => {
  renderRow({}, { isButtonList: true, isBookmark: true });
  press('관련글');
  const car = { state: 3, gradeId: 1029, brand: '현대', model: '그랜저', grade: '프리미엄', year: 2023 };
  const shown = { rating: 4.5, image: ROW.front_side_image_url, price: '52009999', discountRate: '5.2' };
  expect(navigate.mock.calls).toEqual([['RelatedPost', { ...car, ...shown, from: 'interest_car' }]]);
  // This button has its own event name in the list of bookmarks, unlike "견적 계산" and "차량비교", which
  // use `viewedCarEvent`.
  expect(events.mock.calls).toEqual([airbridge('home_liked_car_bookmark_car_click', '관련글')]);
});

test.each([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11])('"견적 계산" in sale state %i', (state) => {
  // In the other states the button is still there and the tap is still logged, but no calculator
  // opens and the `braze` event is not sent.
  const isOffered = [2, 3, 4, 10].includes(state);
  renderRow({ state }, { isButtonList: true });
  press('견적 계산');
  const braze = [
    { braze: 'interest_car_estimate_click' },
    { braze: { created: expect.any(String), brand: '현대', model: '그랜저' } },
  ];
  expect(navigate.mock.calls).toEqual(
    isOffered ? [['EstimateCalculator', { gradeId: 1029, from: 'interest_car' }]] : [],
  );
  expect(events.mock.calls).toEqual([...(isOffered ? [braze] : []), viewedCarEvent('견적 계산')]);
});

describe('"차량비교"', () => {
  // The sheet must still be there when this is called, because the wait fails at once if there is
  // nothing to remove. Hidden elements are included so that a backdrop hidden from accessibility
  // still counts as present.
  const sheetIsGone = () =>
    waitForElementToBeRemoved(() => screen.queryByTestId('backdrop', { includeHiddenElements: true }));

  test('offers a car that is still in the store from an earlier comparison', async () => {
    const carTwo = { gradeId: 1361 };
    // The stored first car, 1001, is the same one that the taps below choose. It would be refused
    // as already selected if the old pair were kept.
    store.dispatch(handleCarComparisonDataSetAction({ carOne: { gradeId: 1001 }, carTwo }));
    renderRow({}, { isButtonList: true });
    press('차량비교');
    expect(store.getState().selectionList.carComparisonData).toEqual({});
    // Each choice loads the next level of the sheet, so the taps run one after another and wait
    // for their row to appear.
    for (const row of ['현대', '아반떼', /^2024/, '스마트']) fireEvent.press(await screen.findByText(row));
    // The choice is made, but the comparison must not open until the sheet has gone.
    expect(navigate).not.toHaveBeenCalled();
    await sheetIsGone();

    expect(navigate.mock.calls).toEqual([
      ['CarMatch', { firstCompareId: 1029, secondCompareId: 1001, from: 'interest_car' }],
    ]);
    // Filters by name, so other events sent during the choice do not matter. One full comparison
    // is expected to send this event twice.
    const own = events.mock.calls.filter(([names]) => names.airbridge === 'home_liked_car_viewed_car_click');
    expect(own).toEqual([viewedCarEvent('차량비교'), viewedCarEvent('차량비교')]);
  });

  test('refuses to compare a car with itself', async () => {
    const toast = jest.spyOn(Toast, 'show');
    // The row itself is car 1001, which the four taps then choose as its partner.
    renderRow({ id_cargrade: 1001 }, { isButtonList: true });
    press('차량비교');
    await screen.findByLabelText('닫기');
    for (const row of ['현대', '아반떼', /^2024/, '스마트']) fireEvent.press(await screen.findByText(row));
    expect(toast.mock.calls).toEqual([['이미 선택된 차량입니다.']]);
    expect(store.getState().selectionList.carComparisonData).toEqual({});
  });

  test('opens no comparison if the sheet is closed without a choice, even if the store had a car before', async () => {
    store.dispatch(handleCarComparisonDataSetAction({ carTwo: { gradeId: 1361 } }));
    renderRow({}, { isButtonList: true });
    press('차량비교');
    await screen.findByText('현대');
    fireEvent.press(screen.getByLabelText('닫기'));
    // A comparison opens after the sheet has gone, so checking any earlier would pass even if one
    // was about to open.
    await sheetIsGone();
    expect(navigate).not.toHaveBeenCalled();
  });
});
