/*
 * Renders the estimate box with the app's store and a running service, and checks the texts on
 * screen, the requests sent, the toasts and the analytics events. A test changes the answers of
 * the service by adding routes to the shared `overrides`; without them, the service gives its
 * usual answers. The hook before each test empties that shared state and signs in member 1, so
 * guest tests must end that session first. The later tests follow the one-click offer from the
 * remote configuration through the popup to the request that it sends.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { toggleEnv } from '@/core/config/environment';
import { handleCleanUpAction, successGuestLoginAction } from '@/core/session/authSlice';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { firebase } from '@/platform/firebase';
import { store } from '@/shell/store';
import { PagedList } from '@/ui/lists/PagedList';
import { Toast } from '@/ui/overlays/Toast';
import { estimateBox } from '@service/features/estimateBox';
import { answerWithData, createRoute, refuse, type Route, type ServiceReply } from '@service/http';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { setAppState } from '@test/setAppState';
import { signInAs } from '@test/signInAs';

import { requestConsultingSubmitV7 } from './estimateBoxApi';
import EstimateListScreen from './EstimateListScreen';
import type { EstimateCarEntry, EstimateRequest } from './types';

// If a request is refused with 401 after the end of its test, the saga would open the login in the next test.
jest.mock('@/shell/sessionSaga', () => ({ sessionSaga: () => undefined }));

/**
 * The service gets this array once, so tests must change it in place. The first matching route
 * wins: `unshift` puts a temporary answer in front of a route that is already there.
 */
const overrides: Route[] = [];
const service = runService({ overrides });
const events = watchEvents();
const toast = jest.spyOn(Toast, 'show');
const GUEST_TOKEN = 'kavrin-guest-9001';
const SUBMIT = 'api/ll/v7-compatible-buy-multiple-request';

const open = (params = {}) => renderStack('EstimateList', EstimateListScreen, params);
/**
 * Returns the requests so far whose path contains `part`, in the order of sending. 'car/request/0'
 * does not match a guest's list, because 'guest/' stands before the page number there.
 */
const sent = (part: string) => service.current.requests.filter(({ url }) => url.pathname.includes(part));
/**
 * Call this again after each step. A kept result would have the `hasMore` and the callbacks of an
 * earlier render. It throws while no list is on the screen, for example when the list is empty.
 */
const list = () => screen.UNSAFE_getByType(PagedList).props;
const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));
const answerList = (reply: ServiceReply) =>
  overrides.push(createRoute('main', 'GET', 'v7.1/user/car/request/:page', () => reply));

/**
 * Answers with one day, one car and one request. The arguments are spread last, so they replace
 * the defaults. A `page_index` of -1 says that no page follows.
 */
function answerWith(
  request: Partial<EstimateRequest>,
  car: Partial<EstimateCarEntry> = {},
  date = '2022-02-01',
) {
  // Grade 1029 and '할부' both fit `MAP` below, so these defaults lead to an offer after a completed
  // request. A test that wants no offer changes one of them.
  const first = { id_cargrade: 1029, price: 30_000_000, buy_type_name: '할부', buy_type: 2, ...request };
  const entry = { brand: '현대', model: '그랜저', year: 2024, elapsed_days: 10, list: [first], ...car };
  answerList(answerWithData([{ date, list: [entry] }], { page_index: -1 }));
}

beforeEach(() => {
  // Setting the length empties the array that the service holds. A new array would have no effect
  // on it.
  overrides.length = 0;
  service.current.requests.length = 0;
  toast.mockClear();
  void storage.clear();
  signInAs(1);
});

test('a day that continues on the next page is one group, and a refresh loads the first page again', async () => {
  // Builds a reply from pairs of a date and a grade. `page_index` is the number of the next page.
  const page = (page_index: number, ...days: [string, string][]) =>
    answerWithData(
      days.map(([date, grade]) => ({ date, list: [{ grade, created: grade, list: [{}] }] })),
      { page_index },
    );
  // The position in the array is the page number. Page 0 ends with 5 March and page 1 begins with
  // it, so A and B have to share one heading.
  const pages = [page(1, ['2022-03-05', 'A']), page(-1, ['2022-03-05', 'B'], ['2022-03-04', 'C'])];
  // The handler reads `pages` at each request, so adding or removing an entry later changes what
  // page 0 returns.
  overrides.push(
    createRoute('main', 'GET', 'v7.1/user/car/request/:page', ({ params }) => pages[Number(params.page)]!),
  );
  // Makes one refresh fail, then takes the failing route away again. The refresh asks for page 0,
  // so only that page needs the route.
  const failPull = async () => {
    overrides.unshift(createRoute('main', 'GET', 'v7.1/user/car/request/0', () => refuse(500, 'down')));
    // A toast from an earlier step would end the wait below at once.
    toast.mockClear();
    act(() => void list().onRefresh());
    await waitFor(() => expect(toast).toHaveBeenCalledWith('에러가 발생했습니다'));
    overrides.shift();
  };
  // Collects the date headings and the grades in their order on the screen, which shows both the
  // grouping and the sorting.
  const shown = () => screen.getAllByText(/^[ABCN]$|^22년/).map(({ props }) => props.children);

  await open();
  await screen.findByText('A');
  await failPull();
  // The failed refresh must not have lost A or the number of the next page: this call still has to
  // load page 1.
  act(() => void list().onLoadMore());
  await screen.findByText('C');
  expect([shown(), list().hasMore]).toEqual([['22년 3월 5일', 'A', 'B', '22년 3월 4일', 'C'], false]);
  expect(screen.getAllByRole('button', { expanded: true })).toHaveLength(1);

  // The user has sent a request from another device. It is the first on the list now.
  pages.unshift(page(1, ['2022-03-06', 'N']));
  setAppState('active');
  await screen.findByText('N');
  // B and C came from a page after the first, so the refresh drops them. `hasMore` is true again
  // because the new first page names page 1 as the next.
  expect([shown(), list().hasMore]).toEqual([['22년 3월 6일', 'N'], true]);
  pages.shift();
  act(() => void list().onRefresh());
  await waitFor(() => expect(shown()).toEqual(['22년 3월 5일', 'A']));
});

test('the message about an empty list is hidden while the list loads', async () => {
  const EMPTY = '아직 견적 신청 이력이 없습니다.';
  answerList(answerWithData([], { page_index: -1 }));
  await open();
  await screen.findByText(EMPTY);
  // The promise runs its callback at once, so `release` is set before its first use. TypeScript
  // cannot see that, hence the `!`.
  let release!: () => void;
  const held = new Promise<void>((resolve) => (release = resolve));
  // Holds the reply back until `release`, so that the loading state lasts long enough to be
  // checked.
  overrides.unshift(
    createRoute('main', 'GET', 'v7.1/user/car/request/:page', async () => {
      await held;
      return answerWithData([{ date: '2022-03-05', list: [{ grade: 'A', list: [{}] }] }], { page_index: -1 });
    }),
  );
  setAppState('active');
  await screen.findByLabelText('불러오는 중');
  expect(screen.queryByText(EMPTY)).toBeNull();
  release();
  await screen.findByText('A');
});

test("a guest's list has no next page while a member is signed in, because it would have the member's requests", async () => {
  store.dispatch(handleCleanUpAction());
  store.dispatch(successGuestLoginAction({ guestAccessToken: GUEST_TOKEN }));
  const day = { date: '2022-03-05', list: [{ grade: 'A', list: [{}] }] };
  overrides.push(
    createRoute('main', 'GET', 'v7.1/user/car/request/guest/:page', () =>
      answerWithData([day], { page_index: 1 }),
    ),
  );
  await open({ isGuest: true });
  await screen.findByText('A');
  expect(list().hasMore).toBe(true);
  act(() => signInAs(1));
  // The service has announced page 1, yet `hasMore` turns false as soon as the member is signed
  // in, without a reload.
  expect(list().hasMore).toBe(false);
});

/**
 * In spite of its name, `dealer_discount` is the price after the discount. With a price of
 * 30,000,000, the card shows 28,000,000원 and a discount of -2,000,000원.
 */
const dealer_list = [
  { id_admin_dealer: 1, dealer_name: '김딜러', dealer_company: '강남', dealer_discount: 28_000_000 },
];

// Each row has a request, its date and the texts expected on the card. The first row shows the
// matched dealer; a lease with the same dealer shows a message about a consultation instead. The
// date decides too: the dealer of a request from 2022-01-31 is not counted, and one from
// 2022-02-01 is. In the last row, a missing `dealer_discount` counts as 0, so the discount is the
// full 30,000,000, and an empty company also removes the separator after the name.
test.each<[Partial<EstimateRequest>, string, string[]]>([
  [
    { term: 48, deposit: 30, sell_type: 2, dealer_list },
    '2022-02-01',
    [
      '할부 (48개월 / 선납금 30%)',
      '매칭 1건',
      '매칭 딜러 (1)',
      '김딜러 | 강남',
      '28,000,000원+서비스 품목(할인 -2,000,000원)',
    ],
  ],
  [
    { buy_type_name: '리스', term: 36, deposit: 20, sell_type: 2, dealer_list },
    '2022-02-01',
    ['리스 (36개월 / 보증금 20%)', '상담을 통해 안내 드릴 예정입니다.'],
  ],
  [
    { buy_type_name: '렌트', term: 36, deposit: 20, sell_type: 3 },
    '2022-02-01',
    ['렌트 (36개월 / 선납금 20%)', '딜러 매칭 중입니다. 조금만 기다려 주세요!'],
  ],
  [{ dealer_list }, '2022-01-31', ['매칭 0건', '매칭 딜러 정보는 22.02.01 이후 신청건부터 제공됩니다.']],
  [
    {
      buy_type_name: '현금',
      dealer_list: [{ id_admin_dealer: 1, dealer_name: '김딜러', dealer_company: '' }],
    },
    '2022-02-01',
    ['김딜러', '0원+서비스 품목(할인 -30,000,000원)'],
  ],
])('the card of %j', async (request, date, texts) => {
  answerWith(request, {}, date);
  await open();
  await screen.findByText('현대 그랜저 24년식');
  // Comparing the missing texts with an empty array makes a failure list each text that was not
  // found.
  expect(texts.filter((text) => !screen.queryByText(text))).toEqual([]);
  // The row with the purchase method depends on `term`, which the last two requests do not have.
  expect(Boolean(screen.queryByText('구매방식'))).toBe(Boolean(request.term));
});

test('unknown prices of a request are left out', async () => {
  answerWith(
    { price: null, dealer_list },
    { option_name: '선루프', option_price: null, interior_colors: null },
  );
  await open();
  await screen.findByText('선루프');
  // The text must match as a whole. Without a price there is nothing to subtract from, so the part
  // in brackets has to be absent.
  screen.getByText('28,000,000원+서비스 품목');
});

test('a member’s requests disappear when the session ends', async () => {
  await open();
  await screen.findByText('현대 그랜저 24년식');
  act(() => void store.dispatch(handleCleanUpAction()));
  // This check does not wait: the requests must be gone as soon as the session ends, not after a
  // refused reload.
  expect(screen.queryByText('현대 그랜저 24년식')).toBeNull();
});

// Each inner array holds the arguments of one run, so `data` is `[]` and then `null`. `isGuest` is
// the text 'false', which a plain truth test would take for a guest.
test.each([[[]], [null]])('an empty list (%j) has no notice above it', async (data) => {
  answerList(answerWithData(data, { page_index: -1 }));
  await open({ isGuest: 'false' });
  await screen.findByText('아직 견적 신청 이력이 없습니다.');
  expect(screen.queryByText(/24시간 내에/)).toBeNull();
});

// The replies are a refusal, a body without the expected data, and a body that is not JSON. The
// user must see the same error after each.
test.each([refuse(500, 'down'), { body: {} }, { body: '<html>' }])(
  'after the reply %j, a toast shows an error, and the user can retry',
  async (reply) => {
    answerList(reply);
    await open();
    await waitFor(() => expect(toast).toHaveBeenCalledWith('에러가 발생했습니다'));
    expect(screen.queryByLabelText('불러오는 중')).toBeNull();

    // Removes the bad reply, so the retry gets the usual answer of the service.
    overrides.length = 0;
    await press('다시 시도하기');
    await screen.findByText('현대 그랜저 24년식');
    expect(screen.queryByText('다시 시도하기')).toBeNull();
  },
);

describe('a guest', () => {
  const GUEST_LOGIN = ['Guest', { screen: 'GuestLogin', params: { from: 'mypage_estimate' } }];
  // Hooks of the outer level run first, so this ends the session of member 1 that the outer hook
  // has started.
  beforeEach(() => void store.dispatch(handleCleanUpAction()));

  test('has to sign up to see requests from three days ago, and gets a toast after a second refresh', async () => {
    store.dispatch(successGuestLoginAction({ guestAccessToken: GUEST_TOKEN }));
    await open({ isGuest: true, isJustComplete: true });
    await screen.findByText('기아 스포티지 24년식');
    expect(screen.queryByText(/투싼/)).toBeNull();
    expect(toast).not.toHaveBeenCalled();
    // Both calls happen before the first load can finish, so the second one gets the toast. `void`
    // keeps the callback from returning a value to `act`.
    act(() => void [list().onRefresh(), list().onRefresh()].at(-1));
    expect(toast).toHaveBeenCalledWith('요청 중입니다.');
    await waitFor(() => expect(screen.queryByLabelText('불러오는 중')).toBeNull());
    await press('회원가입');
    expect(topRoute()[1]).toEqual({
      screen: 'GuestSignUpFirst',
      params: { isGuest: true, from: 'mypage_estimate' },
    });
  });

  test('has to log in again after leaving', async () => {
    store.dispatch(successGuestLoginAction({ guestAccessToken: GUEST_TOKEN }));
    await open({ isGuest: 'true' });
    await screen.findByText('기아 스포티지 24년식');
    // Closing the last open box ends the guest's session.
    screen.unmount();
    await open({ isGuest: 'true' });
    await waitFor(() => expect(topRoute()).toEqual(GUEST_LOGIN));
    // The second visit opens the login without another request for the list.
    expect(sent('request/guest')).toHaveLength(1);
  });

  test('whose token is the text "undefined" sends no token, and gets the login', async () => {
    // This text is not empty, so a plain truth test would accept it as a token.
    store.dispatch(successGuestLoginAction({ guestAccessToken: 'undefined' }));
    await open({ isGuest: true });
    await waitFor(() => expect(topRoute()).toEqual(GUEST_LOGIN));
    expect(sent('request/guest')[0]?.headers.authorization).toBeUndefined();
  });
});

describe('the one-click offer', () => {
  const ACCEPT = '원클릭 상담 신청';
  // Maps the requested grade 1029 to the recommended grade 1155, for the listed buy types only.
  // Grade 1030 has no entry.
  const MAP = JSON.stringify({ 1029: 1155, condition: { buyTypeList: ['할부', '현금'] } });
  const configure = (text: string) =>
    jest
      .spyOn(firebase, 'getValue')
      .mockImplementation(
        (key) => ({ asString: () => (key === 'pro_estimate_recommend_car' ? text : '') }) as never,
      );
  const isSending = () => store.getState().myPage.isRecommendOneClickLoading;

  beforeEach(() => void configure(MAP));

  // Each row breaks exactly one condition for the offer: the completed request, the car, the buy
  // type or the configuration.
  test.each<[string, object, Partial<EstimateRequest>, string]>([
    ['on an ordinary visit', {}, {}, MAP],
    ['for another car', { isJustComplete: true }, { id_cargrade: 1030 }, MAP],
    ['for another buy type', { isJustComplete: true }, { buy_type_name: '렌트' }, MAP],
    ['without a configuration', { isJustComplete: true }, {}, ''],
  ])('is not made %s', async (_, params, request, map) => {
    configure(map);
    answerWith(request);
    await open(params);
    await screen.findByText('현대 그랜저 24년식');
    // The app requests the recommended car before it refreshes the list, so a request would have been sent by now.
    act(() => void list().onRefresh());
    await waitFor(() => expect(screen.queryByLabelText('불러오는 중')).toBeNull());
    expect(sent('car/grade/info')).toEqual([]);
  });

  test('is not made again after the configuration has become "false"', async () => {
    answerWith({});
    await open({ isJustComplete: true });
    await screen.findByText(ACCEPT);
    configure('false');
    // An offer for the first new list would have been requested before the second one arrives.
    for (const model of ['쏘나타', '아반떼']) {
      overrides.length = 0;
      // A new model name for each list lets the wait below tell the new list from the old one.
      answerWith({}, { model });
      act(() => void list().onRefresh());
      await screen.findByText(`현대 ${model} 24년식`, { includeHiddenElements: true }); // Below the popup.
    }
    expect(sent('car/grade/info')).toHaveLength(1);
  });

  test('is not made again after the user has declined it, until the next visit', async () => {
    answerWith({});
    await open({ isJustComplete: true });
    await press('괜찮아요');
    act(() => void list().onRefresh());
    await waitFor(() => expect(screen.queryByLabelText('불러오는 중')).toBeNull());
    expect([sent('car/grade/info').length, store.getState().myPage.isEstimatePopUpOpen]).toEqual([1, false]);
    screen.unmount();
    // Closing the box sets the flag back, which allows an offer at the next visit.
    expect(store.getState().myPage.isEstimatePopUpOpen).toBe(true);
  });

  test.each([
    ['pro', 'kavrin-member-1', 'consultation', 'Bearer kavrin-member-1'],
    ['dev', 'undefined', 'dev-consultation', undefined],
    ['dev', '', 'dev-consultation', undefined],
  ] as const)(
    'its request goes to the server of "%s", and has a token unless the token is empty: %j',
    async (environment, accessToken, host, authorization) => {
      await toggleEnv(environment);
      await storage.setItem(SHARED_KEYS.deviceId, 'device-7');
      signInAs(1, { accessToken });
      // Only the request matters here, so a failure of the call is ignored.
      await requestConsultingSubmitV7({} as Parameters<typeof requestConsultingSubmitV7>[0]).catch(
        () => null,
      );
      // Goes back to 'pro' before the checks. A failed check would otherwise leave the next tests
      // in the other environment.
      await toggleEnv('pro');
      const { url, headers, body } = sent(SUBMIT)[0]!;
      expect([url.hostname.split('.')[0], headers.authorization]).toEqual([host, authorization]);
      expect([headers['x-orvik-device-id'], body]).toEqual([
        'device-7',
        { server: environment === 'pro' ? 'pro' : 'test' },
      ]);
    },
  );

  test.each([
    ['answered late', { status: 200 }],
    ['carried out, and its answer lost', { isCutOff: true }],
  ])('is sent once, even if the user taps the button twice, when the request is %s', async (_, reply) => {
    // The K8 that is expected at the end must come from the request of this test.
    service.current.memory.clear();
    const usual = estimateBox.find(({ path }) => path === SUBMIT)!;
    let release: () => void = () => undefined;
    const answer = new Promise<void>((resolve) => (release = resolve));
    overrides.push({
      ...usual,
      handle: async (request) => {
        await answer;
        // Carries the request out before the reply is given. With `isCutOff`, the service
        // therefore has the request although the app gets no answer.
        await usual.handle(request);
        return reply;
      },
    });
    await open({ isJustComplete: true });
    await press(ACCEPT);
    await waitFor(() => expect(sent('car/request/0')).toHaveLength(2));
    // The first request is still waiting for its answer, so this tap must not send another.
    await press(ACCEPT);
    release();
    await waitFor(() => expect(toast).toHaveBeenCalledWith('신청이 완료되었습니다.'));
    await screen.findByText(/^기아 K8/);
    expect([toast.mock.calls.length, sent(SUBMIT).length]).toEqual([1, 1]);
  });

  test('can be tapped again after a failure, and a cash request goes without conditions', async () => {
    answerWith({ buy_type: 1, buy_type_name: '현금', term: 0, deposit: 0, buy_date: '2', location: '부산' });
    // The app must treat this bare 201 as a failure.
    overrides.push(createRoute('consultation', 'POST', SUBMIT, () => ({ status: 201 })));
    await open({ isJustComplete: true });
    await press(ACCEPT);
    await waitFor(() => expect(toast).toHaveBeenCalledWith('오류가 발생하였습니다.'));

    // Replaces the 201 route, which is the last one, and keeps the list from `answerWith`. The
    // second attempt now fails before the submission, so the number of submissions stays at 1.
    overrides.splice(
      -1,
      1,
      createRoute('main', 'GET', 'v7/app/user/info', () => refuse(500, 'down')),
    );
    await press(ACCEPT);
    // The first failure has already shown the same toast text, so the end of this attempt is read
    // from the store.
    await waitFor(() => expect(isSending()).toBe(false));
    expect([toast.mock.calls.length, sent(SUBMIT).length]).toEqual([2, 1]);

    overrides.pop();
    await press(ACCEPT);
    await waitFor(() => expect(toast).toHaveBeenLastCalledWith('신청이 완료되었습니다.'));
    expect(sent('prepare')).toEqual([]);
    // Index 1 is the second submission, after the one answered with 201. It has the recommended
    // grade 1155 and takes the date and the place from the earlier request. The term and deposit
    // of 0 are left out.
    expect(sent(SUBMIT)[1]?.body).toEqual({
      buy_type_list: [{ buy_type: 1 }],
      car_info: { id_cargrade: 1155 },
      user_info: { sign: '홍길동', buy_date: '2', location: '부산', user_type: 1, id_user: 1 },
      is_sms_needed: false,
      server: 'pro',
    });
    // The first event reports the view of the box and is skipped. Accepting also closes the popup
    // through `closeOffer`, which reports '괜찮아요', so that event comes before the acceptance.
    await waitFor(() =>
      expect(
        events()
          .slice(1)
          .map(([, data]) => data),
      ).toEqual([
        { action: '괜찮아요' },
        {
          action: '원클릭 상담신청',
          label: expect.stringMatching(/^1029 \/ 1155 기아 K8 20\d\d 2.5 노블레스$/),
        },
      ]),
    );
  });
});
