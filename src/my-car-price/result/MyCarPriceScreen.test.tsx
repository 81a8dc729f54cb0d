/*
 * Renders the car price screen in a navigation stack and checks it against a service that runs
 * inside the test process. A test first puts replies into `answers` or `switchTrouble`, then opens
 * the screen as a signed-in member, presses buttons and reads the result from four places: the
 * screen texts, the recorded requests, the logged events and the last state of the loading
 * overlay. These records are shared by the whole module, so `beforeEach` empties them together
 * with the query cache. Replies must be defined before the action that triggers the request,
 * because they are looked up when the request arrives.
 */
import { focusManager, onlineManager } from '@tanstack/react-query';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';

import { CHECK_MY_CAR_DATA, MY_CAR_PRICE, SUBSCRIBE_MY_CAR_PRICE } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { getHost } from '@/core/config/environment';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';
import { handleCleanUpAction } from '@/core/session/authSlice';
import { AUTHORIZED } from '@/integrations/notificationSettings/permissionSlice';
import { pushMessaging } from '@/platform/push';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Popup } from '@/ui/overlays/Popup';
import { UNKNOWN_OUTCOME_TEXT } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';
import { myCarPrice } from '@service/features/myCarPrice';
import { answerWithHtml, answerWithResult, type ServiceReply } from '@service/http';
import { actAndSettle, renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import MyCarPriceScreen from './MyCarPriceScreen';
import { dummyData } from '../records';

// Retries follow at once; with the usual growing delay of React Query, the tests with failing
// lookups would wait for seconds. Defaults match whole key elements, so this covers keys that
// start with 'myCar', but not ['myCarPricePush'] or ['myCarLastForm'].
queryClient.setQueryDefaults(['myCar'], { retryDelay: 0 });

/** Replies that a test defines, by path. If a function returns nothing, the stand-in service replies. */
let answers: Record<string, (query: URLSearchParams) => ServiceReply | void | Promise<ServiceReply | void>>;

/** Replaces the service's reply to a change of the price alert. `carryOut` makes the change on the service. */
let switchTrouble: ((carryOut: () => unknown) => ServiceReply) | undefined;

const service = runService({
  overrides: myCarPrice.map((route) => ({
    ...route,
    handle: async (request) => {
      const carryOut = () => route.handle(request);
      // This comes before `answers`, so while `switchTrouble` is set, it alone decides the reply
      // to a PATCH, and the change happens only if it calls `carryOut`.
      if (route.method === 'PATCH' && switchTrouble) return switchTrouble(carryOut);
      // The path alone selects the answer, whatever the method. The `await` lets a test hold a
      // reply back with a promise, and a function that yields undefined falls through to the real
      // handler.
      return (await answers[route.path]?.(request.query)) ?? carryOut();
    },
  })),
});
const events = watchEvents();
const popup = jest.spyOn(Popup, 'show');
const toast = jest.spyOn(Toast, 'show');
// Push counts as allowed here. A refusal would end the press on the alert button before its
// request is sent.
jest.spyOn(pushMessaging, 'getPermissionStatus').mockResolvedValue(AUTHORIZED);

let overlay: string | undefined;
// Takes the place of the rendered overlay and keeps just the latest state: 'loading', 'closed', or
// the status of the last update, such as 'success' or 'fail'.
LoadingOverlay.setRef({
  show: () => (overlay = 'loading'),
  close: () => (overlay = 'closed'),
  update: ({ status }) => (overlay = status),
});

const PRIVATE: MyCarPriceForm = { licensePlate: '12가3456', userName: null, isPrivately: true };
const COMPANY: MyCarPriceForm = { licensePlate: '123하4567', userName: '(주)카브린', isPrivately: false };
/**
 * Ids of members: the service knows a last lookup with 42,000 km for the first. Tests with the
 * second define the reply about the last lookup themselves.
 */
const [HAS_LOOKED_UP, NEWCOMER] = [1, 49];
/** The reply of a gateway whose server hasn't answered in time. */
const GIVEN_UP = { status: 504 };
const notFound = () => ({ status: 404 });

/**
 * Takes the last match, so that a button in a sheet above the screen wins over one with the same
 * name below. The async `act` also flushes promises that settle right after the press.
 */
const press = (name: string | RegExp) =>
  act(async () => fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!));
const eventsNamed = (name: string) => events().flatMap(([sent, data]) => (sent === name ? [data] : []));
/**
 * Queries of the price requests in the order in which they arrived. Retries count too, so one
 * failing lookup adds four entries.
 */
const lookups = () =>
  service.current.requests
    .filter(({ url }) => url.pathname === `/${MY_CAR_PRICE}`)
    .map(({ query }) => Object.fromEntries(query));

/**
 * Signs in before rendering, because the screen chooses between the guest view and the member view
 * on its first render.
 */
function open(member: number, form?: MyCarPriceForm): Promise<void> {
  signInAs(member);
  return renderStack('MyCarPrice', MyCarPriceScreen, form && { form });
}

/** Opens the screen with this form. The member has no last lookup, so there is no other input. */
async function openResult(form = PRIVATE): Promise<void> {
  // A 404 makes `fetchLastForm` return null, so the form of the route stays in use. Other answers
  // are kept, so a test can define the price reply before it calls this.
  answers[CHECK_MY_CAR_DATA] = notFound;
  await open(NEWCOMER, form);
  // Any of these three states means that the lookup has ended. The empty `act` after it lets React
  // apply updates that are still pending.
  await waitFor(() => expect(overlay).toMatch(/success|fail|closed/));
  await act(async () => undefined);
}

/**
 * Returns once the edit is submitted, not when its lookup has ended. Callers wait for the new
 * mileage or the overlay themselves.
 */
async function editMileage(text: string): Promise<void> {
  await press('수정');
  fireEvent.changeText(screen.getByLabelText('주행거리(km)'), text);
  await press('수정하기');
}

/**
 * A promise that the test resolves by hand, to hold a reply back until a chosen moment. The
 * executor runs synchronously, so `release` is assigned before anybody can call it.
 */
function gate() {
  let release!: () => void;
  return { opened: new Promise<void>((resolve) => (release = resolve)), release: () => release() };
}

beforeEach(() => {
  // Clears the recorded calls but keeps the mocked implementations, so the push permission stays
  // granted.
  jest.clearAllMocks();
  // Without this, a price cached by an earlier test could be shown without a request, and the
  // counts of lookups would be wrong. The retry delay set above survives, because clearing removes
  // queries, not defaults.
  queryClient.clear();
  // One test leaves the manager offline.
  onlineManager.setOnline(true);
  answers = {};
  switchTrouble = undefined;
  overlay = undefined;
  service.current.memory.clear();
  // Empties the array in place, because it belongs to the service, which goes on adding to it.
  service.current.requests.length = 0;
});

describe('without a form', () => {
  test('the last lookup is shown, with its mileage', async () => {
    await open(HAS_LOOKED_UP);
    await screen.findByText('42,000km');
    await press('전체보기');
    expect(screen.getByText('홍길동')).toBeVisible();
    expect(screen.getByText(/^\d{4}년 \d\d월 \d\d일$/)).toBeVisible();
    expect(lookups()).toEqual([{ isPrivately: 'true', driveDistance: '42000', licensePlate: '12가3456' }]);
    expect(eventsNamed('view_mycar_price')).toEqual([
      { action: '내 차 시세 화면', screen: '', created: expect.any(String) },
    ]);
  });

  // `fetchLastForm` turns the statuses 400 and 404 into null. The other replies succeed but
  // contain no usable form, which also ends as null.
  test.each<ServiceReply>([
    { status: 404 },
    { status: 400 },
    { status: 204 },
    answerWithResult(null),
    answerWithResult({ licensePlate: null }),
  ])('a member who has never looked up a car is sent to the plate form: %j', async (reply) => {
    answers[CHECK_MY_CAR_DATA] = () => reply;
    await open(NEWCOMER);
    await waitFor(() => expect(topRoute()[0]).toBe('CarPlateForm'));
  });

  test('if the last lookup cannot be fetched, the screen says so, and the user can try again', async () => {
    // Unlike 400 and 404, a 503 is thrown on by `fetchLastForm`. That query has no retries, so the
    // message appears after one request.
    answers[CHECK_MY_CAR_DATA] = () => ({ status: 503 });
    await open(HAS_LOOKED_UP);
    await screen.findByText('차량 시세를 불러오지 못했습니다.');
    answers = {};
    await press('다시 시도하기');
    await screen.findByText('42,000km');
  });

  test('a guest is asked to log in, and can also go back', async () => {
    // The store outlives a test, so a member from an earlier one would still be signed in.
    store.dispatch(handleCleanUpAction());
    await renderStack('MyCarPrice', MyCarPriceScreen);
    expect(screen.getByRole('button', { name: '뒤로 가기' })).toBeVisible();
    await act(async () => popup.mock.lastCall![0].rightButtonPressed!());
    expect(topRoute()).toEqual(['Auth', { screen: 'EmailLogin', params: { routeName: 'MyCarPrice' } }]);
    expect(events()).toEqual([]);
  });
});

describe('the lookup', () => {
  test('the form of the last lookup replaces that of the route, and an older reply is ignored', async () => {
    // `asked` holds back the last lookup until the price request for the route's form has arrived,
    // which fixes the order of the two forms. `slow` then holds back the reply to that first
    // request, recognizable by its lack of a mileage, until the second result is on the screen.
    const [asked, slow] = [gate(), gate()];
    answers[CHECK_MY_CAR_DATA] = () => asked.opened;
    answers[MY_CAR_PRICE] = (query) => {
      asked.release();
      return query.has('driveDistance') ? undefined : slow.opened.then(() => answerWithResult(dummyData));
    };
    await open(HAS_LOOKED_UP, PRIVATE);
    await screen.findByText('42,000km');

    slow.release();
    await waitFor(() => expect(lookups()).toHaveLength(2));
    await press(/시세 알림 받기/); // This request is sent later, so once its reply is shown, the slow reply has come, too.
    await screen.findByText(/시세 알림 해지하기/);
    expect(screen.getByText('42,000km')).toBeVisible();
    expect(overlay).toBe('success');
    // One event for the route's form and one for the stored form, since the provider logs whenever
    // `form` changes.
    expect(eventsNamed('view_mycar_price_result')).toHaveLength(2);
  });

  test('sends its event once, with the car that was found', async () => {
    const slow = gate();
    answers = { [CHECK_MY_CAR_DATA]: notFound, [MY_CAR_PRICE]: () => slow.opened };
    await open(NEWCOMER, PRIVATE);
    expect(screen.getByText('차량 조회중...')).toBeVisible();
    // Until a reply arrives, the current car is still `dummyData[0]`, whose plate is a
    // placeholder.
    expect(screen.getByText('000가 0000')).toBeVisible();
    expect([overlay, eventsNamed('mycar_price_complete')]).toEqual(['loading', []]);

    slow.release();
    await screen.findByText('30,000km');
    await editMileage('50000');
    await screen.findByText('50,000km');
    expect(eventsNamed('mycar_price_complete')).toEqual([
      { action: '내 차 시세 조회 성공', brand: '현대', model: '그랜저' },
    ]);
  });

  test('that fails is repeated three times, then shows the reason, and sends no event about a success', async () => {
    await openResult({ ...PRIVATE, licensePlate: '40가4002' });
    // One request and three retries make four.
    expect([overlay, lookups().length]).toEqual(['fail', 4]);
    expect(popup.mock.calls).toEqual([[expect.objectContaining({ title: '시세 조회 불가 안내' })]]);
    expect(eventsNamed('mycar_price_complete')).toEqual([]);
  });

  test('that fails at first shows no price. Only a press or another mileage starts the next one', async () => {
    answers[MY_CAR_PRICE] = () => ({ status: 503 });
    await openResult();
    expect(screen.getByText('차량 조회 실패')).toBeVisible();
    expect(screen.getByText('12가 3456')).toBeVisible();
    expect(screen.queryByText(/만원|조회중/)).toBeNull();

    // Coming back online or into focus normally makes React Query refetch failed queries. The
    // count must stay at four here, and only the press below raises it to 4 + 4 = 8.
    await actAndSettle(() => {
      [false, true].forEach((isOnline) => onlineManager.setOnline(isOnline));
      focusManager.onFocus();
    });
    expect(lookups()).toHaveLength(4);
    await press('다시 시도하기');
    await waitFor(() => expect(lookups()).toHaveLength(8));
    await screen.findByRole('button', { name: '다시 시도하기' });
    // Drops the 503 but keeps the 404, so the next lookup is answered by the service.
    answers = { [CHECK_MY_CAR_DATA]: notFound };
    await editMileage('50000');
    await screen.findByText('50,000km');
    expect(screen.queryByText('다시 시도하기')).toBeNull();
  });

  test('that fails later changes nothing on the screen, and can be repeated with the same mileage', async () => {
    await openResult();
    answers[MY_CAR_PRICE] = () => ({ status: 503 });
    await editMileage('50000');
    await waitFor(() => expect(overlay).toBe('fail'));
    expect(screen.getByText('30,000km')).toBeVisible();
    expect(screen.queryByText('다시 시도하기')).toBeNull();

    delete answers[MY_CAR_PRICE];
    // The inputs have held 50000 since the failed attempt, so `mergeInputs` returns the same
    // object. `fetchData` recognizes it as the failed one and passes on a copy, which starts the
    // lookup again.
    await press('수정');
    await press('수정하기');
    await screen.findByText('50,000km');
  });

  test('that finds no price says so', async () => {
    answers[MY_CAR_PRICE] = () => answerWithResult([]);
    await openResult();
    expect(screen.getByText('현재 산정된 시세가 없습니다.')).toBeVisible();
    expect(screen.queryByText(/만원|조회중/)).toBeNull();
  });

  test.each([
    ['an empty list', answerWithResult([]), 'success'],
    ['a record with hardly anything', answerWithResult([{ grade: '모던' }, null]), 'closed'],
    ['no result', { body: {} }, 'fail'],
    ['a page', answerWithHtml('<h1>502</h1>'), 'fail'],
  ])('ends its overlay if the reply is %s', async (_, reply, end) => {
    answers[MY_CAR_PRICE] = () => reply;
    await openResult();
    await press('전체보기');
    expect(overlay).toBe(end);
    expect(screen.queryByText(/undefined|NaN|Invalid/)).toBeNull();
  });

  test('fails while the device is offline, and does not wait under its overlay', async () => {
    // By default React Query pauses requests while offline, which would leave the overlay at
    // 'loading'. The service itself still replies, so the lookup can run into its 503.
    onlineManager.setOnline(false);
    answers[MY_CAR_PRICE] = () => ({ status: 503 });
    await openResult();
    expect(overlay).toBe('fail');
  });

  test('closes its overlay when the user leaves the screen', async () => {
    const slow = gate();
    answers = { [CHECK_MY_CAR_DATA]: notFound, [MY_CAR_PRICE]: () => slow.opened };
    await open(NEWCOMER, PRIVATE);
    await press('뒤로 가기');
    await waitFor(() => expect(overlay).toBe('closed'));
    slow.release();
    await waitFor(() => expect(lookups()).toHaveLength(1));
  });
});

describe('the card', () => {
  test('another grade changes all prices without a request, and is reset by the next reply', async () => {
    await openResult();
    const priceTexts = () => screen.getAllByText(/\d ?만원$/).map(({ props }) => String(props.children));
    const before = priceTexts();
    await press(/현대 그랜저/);
    await press('2.5 캘리그래피');
    // Compares by position: not one price may be the same as before the change of grade.
    expect(priceTexts().filter((text, index) => text === before[index])).toEqual([]);
    expect(lookups()).toHaveLength(1);
    expect(eventsNamed('mycar_price_result_carchange_click')).toEqual([
      { action: '셀렉시트 변경 차량 선택', screen: '' },
    ]);
    expect(eventsNamed('mycar_price_result_modelselect_click')).toEqual([]);

    await editMileage('15,000');
    await screen.findByText('15,000km');
    // Every reply with grades selects its first grade again, so the choice made above is gone.
    expect(screen.getByRole('button', { name: /현대 그랜저/ })).toHaveTextContent(/2.5 익스클루시브/);
  });

  test.each([
    ['61,000 km', PRIVATE, { isPrivately: 'true' }, '개인 차량 시세 결과'],
    ['61000', COMPANY, { isPrivately: 'false', userName: '(주)카브린' }, '리스 또는 법인 시세 결과'],
  ])('a new mileage, "%s", is looked up for the same owner: %j', async (mileage, form, owner, action) => {
    await openResult(form);
    await editMileage(mileage);
    await screen.findByText('61,000km');
    // Entry 0 is the lookup from opening the screen, entry 1 the one after the edit. Both
    // spellings must arrive as 61000.
    expect(lookups()[1]).toEqual({ ...owner, driveDistance: '61000', licensePlate: form.licensePlate });
    expect(eventsNamed('view_mycar_price_result')).toEqual([{ action, screen: '' }]);
  });

  test('a pasted text with a mileage and a year is not taken as one number', async () => {
    await openResult();
    await press('수정');
    const field = screen.getByLabelText('주행거리(km)');
    // Merely dropping the characters that aren't digits would turn this into 420002019. The field
    // keeps its old value instead.
    fireEvent.changeText(field, '42,000km / 2019');
    expect(field).toHaveDisplayValue('30,000');
  });

  test('no lookup starts with the same mileage, with an empty one, or after a cancelled edit', async () => {
    // The comma is removed when the form is merged, so '15,000' is stored as '15000' and typing
    // 15000 changes nothing. An empty mileage falls back to the stored one.
    await openResult({ ...PRIVATE, distance: '15,000' });
    // Forgets the overlay of the first lookup, so that any further call to it would show at the
    // end.
    overlay = undefined;
    await editMileage('15000');
    await editMileage('');
    await press('수정');
    fireEvent.changeText(screen.getByLabelText('주행거리(km)'), '99');
    await press('닫기');
    await press('수정');
    expect(screen.getByLabelText('주행거리(km)')).toHaveDisplayValue('15,000');
    expect(overlay).toBeUndefined();
  });
});

/** Tells the chart the positions of its labels, as a browser or a phone does. */
const layOutChart = () =>
  ['현재', '6개월 후', '1년 후', '2년 후', '3년 후'].forEach((period, index) => {
    // Places the labels at x = 10, 60, 110, 160 and 210. The test renderer computes no layout, so
    // the chart would otherwise wait forever.
    const layout = { x: 10 + 50 * index, y: 0, width: 30, height: 16 };
    fireEvent(screen.getAllByText(period)[0]!, 'layout', { nativeEvent: { layout } });
  });

test('the chart waits for the layout of its labels, and a new reply selects the current price again', async () => {
  await openResult();
  expect(screen.getByLabelText('차트를 그리는 중')).toBeOnTheScreen();
  layOutChart();
  const marked = () => screen.getByRole('button', { selected: true });
  await press(/^2년 후 /);
  expect(marked()).toHaveAccessibleName(/^2년 후 /);

  await editMileage('20000'); // Below the usual mileage the prices stay the same.
  await screen.findByText('20,000km');
  expect(marked()).toHaveAccessibleName(/^현재 /);
});

test.each([
  [['priceAfter1y'], ['현재 2,500 만원', '6개월 후 2,300 만원', '2년 후 1,900 만원', '3년 후 1,800 만원']],
  [
    ['priceAfter2y', 'priceAfter3y'],
    ['현재 2,500 만원', '6개월 후 2,300 만원', '1년 후 2,100 만원'],
  ],
  [['priceAvg'], ['6개월 후 2,300 만원', '1년 후 2,100 만원', '2년 후 1,900 만원', '3년 후 1,800 만원']],
])('without %j, the chart shows the other prices', async (missingFields, points) => {
  const prices = {
    priceAvg: 25_000_000,
    priceAfter6m: 23_000_000,
    priceAfter1y: 21_000_000,
    priceAfter2y: 19_000_000,
    priceAfter3y: 18_000_000,
  };
  // Spread last, these nulls override the prices above. The points are counted in units of 10,000
  // won, so 25,000,000 becomes 2,500 만원.
  const missing = Object.fromEntries(missingFields.map((field) => [field, null]));
  answers[MY_CAR_PRICE] = () => answerWithResult([{ ...dummyData[0], ...prices, ...missing }]);
  await openResult();
  layOutChart();
  const buttons = screen.getAllByRole('button', { name: /만원$/ });
  expect(buttons.map((button) => button.props.accessibilityLabel as string)).toEqual(points);
  expect(screen.queryByText(/NaN|null/)).toBeNull();
});

test.each([
  ['is carried out', undefined, '다음달 시세 알림이 설정되었습니다', /시세 알림 해지하기/],
  [
    'is carried out, but the server returns the old setting for a while',
    (carryOut: () => unknown) => {
      // Set while the change is under way, so a refetch after the success would read the old
      // setting and turn the button back.
      answers[SUBSCRIBE_MY_CAR_PRICE] = () => answerWithResult({ usedCarMarketPricePush: false });
      return carryOut() as ServiceReply;
    },
    '다음달 시세 알림이 설정되었습니다',
    /시세 알림 해지하기/,
  ],
  [
    'is answered otherwise',
    () => answerWithResult({ usedCarMarketPricePush: 'N' }),
    '다음달 시세 알림이 해제되었습니다',
    /시세 알림 받기/,
  ],
  [
    'loses its first answer',
    (carryOut: () => unknown) => ((switchTrouble = undefined), carryOut(), GIVEN_UP),
    '다음달 시세 알림이 설정되었습니다',
    /시세 알림 해지하기/,
  ],
  ['is refused', () => ({ status: 500 }), '에러가 발생했어요', /시세 알림 받기/],
  ['never arrives', () => GIVEN_UP, UNKNOWN_OUTCOME_TEXT, /시세 알림 받기/],
  [
    'is answered with nothing',
    () => ({ status: 204 }),
    '다음달 시세 알림이 설정되었습니다',
    /시세 알림 해지하기/,
  ],
])('the alert shows its setting if the request to switch it on %s', async (_, trouble, message, name) => {
  await openResult();
  // The setting must have been read before the trouble starts, so that the press is certain to
  // switch the alert on.
  await waitFor(() => expect(queryClient.getQueryData(['myCarPricePush'])).toBe(false));
  switchTrouble = trouble;
  await press(/시세 알림 받기/);
  await waitFor(() => expect(toast.mock.calls).toEqual([[message]]));
  // A failed change refetches the setting, and the button is reliable only after that reply.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.getByRole('button', { name })).toBeVisible();
});

test('a late reply with the old setting does not undo a change of the alert', async () => {
  const slow = gate();
  // Holds a single reply: the first request takes it, and later ones get undefined from `pop`, so
  // the service answers them. An empty array therefore shows that the first request is in flight.
  const late = [slow.opened.then(() => answerWithResult({ usedCarMarketPricePush: false }))];
  answers[SUBSCRIBE_MY_CAR_PRICE] = () => late.pop();
  await openResult();
  await waitFor(() => expect(late).toEqual([]));
  await press(/시세 알림 받기/);
  await waitFor(() => expect(toast).toHaveBeenCalled());
  // The change has cancelled the pending query by now, so this `false` must not overwrite the new
  // setting in the cache.
  slow.release();
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.getByRole('button', { name: /시세 알림 해지하기/ })).toBeVisible();
});

test('the loan opens outside the app, and the sale inside', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  await openResult();
  const before = events().length;
  await press(/내 차로 대출받기/);
  expect(new URL(openURL.mock.lastCall![0]).searchParams.get('utm_campaign')).toBe(
    '카브린-카브린_내차시세결과',
  );
  // The press on the loan link logs no event.
  expect(events()).toHaveLength(before);
  await press(/최고가로 내 차 팔기/);
  expect(topRoute()).toEqual([
    'Web',
    { title: '내 차 팔기', url: `${getHost()}/sell-my-car`, from: 'myCarPrice' },
  ]);
});
