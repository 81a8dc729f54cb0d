/*
 * Tests the filter form and both result screens together, in a navigator and with the store of the
 * app, mostly by comparing the search requests that they send. The helpers open the screens, act
 * like a user and wait until everything has settled. `takeSearches` returns the requests since its
 * last call, so a test discards earlier requests by calling it without using the result. Its
 * position and the kind of search are shared by all tests, and are reset before each one together
 * with the stored filters.
 */
import 'react-native-gesture-handler/jestSetup';

import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { onlineManager } from '@tanstack/react-query';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { Provider } from 'react-redux';

import { handleElectricLocationListLoadAction } from '@/cars/locationSlice';
import * as eventLog from '@/core/analytics/eventLog';
import { apiClient } from '@/core/api/http';
import { isReadyRef, navigationRef } from '@/core/navigation/navigation';
import { store } from '@/shell/store';
import { OverlayHost } from '@/ui/overlays/OverlayHost';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import {
  handleElectricSearchDataResetAction,
  handleNonElectricSearchDataResetAction,
  handleSearchValueChangeAction,
} from './conditionSearchSlice';
import ConditionSearchTab from './ConditionSearchTab';
import { getConditions } from './getConditions';
import ElectricSearchResultScreen from './results/ElectricSearchResultScreen';
import NonElectricSearchResultScreen from './results/NonElectricSearchResultScreen';
import type { Choice, Condition, ListTarget, SearchResultGrade } from './types';

runService();

const Stack = createStackNavigator();
const Blank = () => null;
/**
 * This must be read before the spy replaces `get`. Tests that fake a reply use it to return to the
 * normal behaviour.
 */
const realGet = apiClient.get;
/**
 * A spy without its own implementation still calls the original method, so requests are recorded
 * and answered.
 */
const get = jest.spyOn(apiClient, 'get');
const sendLogEvent = jest.spyOn(eventLog, 'sendLogEvent').mockImplementation();

/**
 * The filter is always at the bottom of the stack, with the given routes above it. So a test can
 * begin on a result screen and still go back to the filter.
 */
async function open(...routes: { name: string; params?: object }[]): Promise<void> {
  render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef} initialState={{ routes: [{ name: 'Search' }, ...routes] }}>
        <OverlayHost>
          <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
            <Stack.Screen name="Search" component={ConditionSearchTab} />
            <Stack.Screen name="NonElectricSearchResult" component={NonElectricSearchResultScreen} />
            <Stack.Screen name="ElectricSearchResult" component={ElectricSearchResultScreen} />
            <Stack.Screen name="CarDetail" component={Blank} />
          </Stack.Navigator>
        </OverlayHost>
      </NavigationContainer>
    </Provider>,
  );
  await settled();
}

const openResults = (params?: object) => open({ name: 'NonElectricSearchResult', params });

/**
 * Presses the first match if there are several. If there is none, `getAllByRole` throws, and the
 * test fails here.
 */
async function press(name: string | RegExp, role = 'button'): Promise<void> {
  fireEvent.press(screen.getAllByRole(role, { name })[0]!);
  await settled();
}

async function goBack(): Promise<void> {
  act(() => navigationRef.goBack());
  await settled();
}

async function openElectric(): Promise<void> {
  // `takeSearches` now skips requests for non-electric cars, including those of the tab that is
  // open before the press.
  kind = 'electric';
  await open();
  await press('전기차', 'tab');
}

async function reconnect(): Promise<void> {
  act(() => {
    // The manager informs its listeners only if the value changes, so it has to go offline first.
    onlineManager.setOnline(false);
    onlineManager.setOnline(true);
  });
  await settled();
}

/**
 * An index into the recorded calls. It must return to 0 whenever these are cleared, or the next
 * calls would be skipped.
 */
let taken = 0;
let kind = 'normal';
/** Returns the searches of `kind` that were sent since the last call, without the parameters that all searches have. */
function takeSearches(): string[] {
  // Decoding the paths lets the tests state the expected values in Korean.
  const paths = get.mock.calls.slice(taken).map(([path]) => decodeURIComponent(path));
  taken = get.mock.calls.length;
  // For example, `normal?page=2&page_per_count=50&query_mode=all&state=3,4,10` becomes
  // `2&state=3,4,10`. Any other path has no part after the split, and the empty list drops it.
  return paths.flatMap(
    (path) => path.split(`${kind}?page=`)[1]?.replace('&page_per_count=50&query_mode=all', '') ?? [],
  );
}

/**
 * Stores a condition without using the form. The tests call this before they open a screen, so the
 * first render already has it.
 */
const choose = (target: ListTarget, value: Choice[]) =>
  store.dispatch(handleSearchValueChangeAction({ key: 'nonElectricSearchData', target, value }));

beforeEach(() => {
  isReadyRef.current = true;
  kind = 'normal';
  store.dispatch(handleNonElectricSearchDataResetAction());
  store.dispatch(handleElectricSearchDataResetAction());
  jest.clearAllMocks();
  // Clearing the mocks removes the recorded calls, but not a faked implementation of an earlier
  // test. A reply queued with a `Once` method also survives, so each test has to use up its own.
  get.mockImplementation(realGet);
  taken = 0;
});

describe('the filter for non-electric cars', () => {
  // The part of a touch event that carries the horizontal position, for calling the touch handlers
  // of a slider directly.
  const touch = (pageX: number) => ({ nativeEvent: { pageX } });
  const thumb = (name: string) => screen.getByLabelText(name);

  test('searches once for each change, and shows the result bar only while a condition is set', async () => {
    await open();
    expect(screen.queryByRole('button', { name: /모델보기/ })).toBeNull();
    await press('디젤');
    await press('10명 이상');
    await press('디젤');
    expect(screen.getByRole('button', { name: /^[1-9]\d*대 모델보기$/ })).toBeEnabled();
    await press('쿠페');
    // A count of zero disables the button. A missing count, as after a failed search, does not,
    // because the button then repeats the search.
    expect(screen.getByRole('button', { name: '0대 모델보기' })).toBeDisabled();
    await press('선택 초기화');
    expect(screen.queryByRole('button', { name: /모델보기/ })).toBeNull();
    // Opening the form sends the first search, and each of the five presses sends one more. The
    // second press on 디젤 removes it again. The server has its own names for some fuels, so 디젤 is
    // sent as 경유.
    expect(takeSearches()).toEqual([
      '1',
      '1&fuel_type=경유',
      '1&fuel_type=경유&capacity=10',
      '1&capacity=10',
      '1&body_style=쿠페&capacity=10',
      '1',
    ]);
  });

  test('a slider starts with the stored range, and searches only when the user releases the thumb', async () => {
    choose('priceValueList', [20_000_000, 70_000_000]);
    await open();
    takeSearches();
    expect(screen.getByText('2,000만원 ~ 7,000만원')).toBeOnTheScreen();

    act(() => void thumb('가격대 최소').props.onResponderGrant(touch(0)));
    // This position is far beyond the upper thumb. The lower thumb must stop there, at 70,000,000,
    // and not pass it.
    act(() => void thumb('가격대 최소').props.onResponderMove(touch(5000)));
    expect(screen.getByText('7,000만원 ~ 7,000만원')).toBeOnTheScreen();
    expect(takeSearches()).toEqual([]);
    act(() => void thumb('가격대 최소').props.onResponderRelease());
    await settled();
    expect(takeSearches()).toEqual(['1&price_min=70000000&price_max=70000000']);

    // An assistive action has no release, so it searches at once. The next step above 70,000,000
    // is 100,000,000.
    fireEvent(thumb('가격대 최대'), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
    await settled();
    expect(takeSearches()).toEqual(['1&price_min=70000000&price_max=100000000']);

    await press('선택 초기화');
    // Without a stored range, the slider shows its outer bounds.
    expect(screen.getByText('1,000만원 ~ 70,000만원')).toBeOnTheScreen();
  });

  test('a slider whose bounds failed to load shows a retry button', async () => {
    // Only the first request fails, which has to be the one for the bounds. The retry gets a
    // normal reply.
    get.mockRejectedValueOnce(new Error('Network Error'));
    await open();
    expect(screen.queryByLabelText('가격대 최소')).toBeNull();
    await press('다시 시도하기');
    expect(thumb('가격대 최소')).toBeOnTheScreen();
  });

  // Both ways run through the same steps: the search fails, its first repeat fails too, and the
  // second repeat succeeds.
  test.each([
    ['a press', () => press('대 모델보기')],
    ['the device being online again', reconnect],
  ])('a failed search is repeated by %s', async (_, countAgain) => {
    await open();
    get.mockRejectedValue(new Error('Network Error'));
    await press('쿠페');
    await countAgain();
    expect(screen.getByRole('button', { name: '대 모델보기' })).toBeEnabled();
    get.mockImplementation(realGet);
    await countAgain();
    expect(screen.getByRole('button', { name: /^[1-9]\d*대 모델보기$/ })).toBeEnabled();
    // The search on opening is followed by three equal ones: the failed search and its two
    // repeats. After the success, being online again must not cause another.
    expect(takeSearches()).toEqual(['1', ...Array(3).fill('1&body_style=쿠페')]);
    await reconnect();
    expect(takeSearches()).toEqual([]);
  });

  test('logs the conditions when the user opens the results', async () => {
    choose('priceValueList', [10_000_000, 50_000_000]);
    choose('fuelTypeList', ['가솔린', 'LPG']);
    choose('ccValueList', [500, 1000]);
    choose('optionList', ['블루투스', '후방 카메라']);
    await open();
    await press(/모델보기/);
    // The labels are not simply the stored values: a price range is logged by its upper end, 가솔린
    // by the server's name 휘발유, and the engine size without any label.
    const records = [
      { action: '가격대', label: '5,000만원' },
      { action: '연료', label: '휘발유,LPG' },
      { action: '배기량' },
      { action: '옵션', label: '블루투스,후방 카메라' },
    ];
    // Comparing the whole list also checks the order: first the conditions, then the press, and
    // last the event that the result screen sends when it mounts.
    expect(sendLogEvent.mock.calls).toEqual([
      [{ airbridge: 'condition_search_non_elec_filter_click' }, { airbridge: records }],
      [
        { airbridge: 'condition_search_non_elec_click', braze: 'search_condition_click' },
        { airbridge: { action: '일반차 모델보기' }, braze: { created: expect.any(String) } },
      ],
      [{ braze: 'view_condition_result' }],
    ]);
  });
});

describe('the results for non-electric cars', () => {
  test('when the user removes a tag, the filter searches first, and the result screen searches last', async () => {
    choose('carTypeList', ['트럭']);
    choose('fuelTypeList', ['디젤']);
    await open();
    await press(/모델보기/);
    await press('판매 중만 보기', 'checkbox');
    takeSearches();
    await press('디젤 조건 삭제');
    // The search of the form has neither an order nor sale states, which shows that it is the
    // first of the two.
    expect(takeSearches()).toEqual([
      '1&body_style=트럭',
      '1&body_style=트럭&state=3,4,10&query_order=discount',
    ]);
    await goBack();
    // The form has already searched with this filter when the tag was removed, so the return sends
    // nothing.
    expect(takeSearches()).toEqual([]);
  });

  test('the next page has the same order and sale setting; after the return from a car, only the order is the same', async () => {
    // With 50 models on a page, a total of 51 is the smallest that needs a second page.
    const grades = [{ id_cargrade: 1, grade: 'A', price: 35_000_000, state: 3 }];
    const page = {
      current_page: 1,
      total_count: 51,
      infos: [{ brand: '현대', model: 'M', year: 2024, grades }],
    };
    // Every search gets this same page, whatever its parameters are. Other requests are answered
    // as usual.
    get.mockImplementation(async (path) =>
      path.includes('search') ? { data: { data: page } } : realGet(path),
    );
    await openResults({ order: '최신 출시 순' });
    await press('판매 중만 보기', 'checkbox');
    await press('2페이지');
    await press(/만원/);
    expect(navigationRef.getCurrentRoute()).toMatchObject({
      name: 'CarDetail',
      params: { from: 'condition_result' },
    });
    await goBack();
    // The page and the sale setting are back at their defaults after the return, while the order
    // from the route parameters still applies.
    expect(takeSearches()).toEqual([
      '1&query_order=release_date',
      '1&state=3,4,10&query_order=release_date',
      '2&state=3,4,10&query_order=release_date',
      '1&query_order=release_date',
    ]);
  });

  test('after a push message, only the conditions of its link apply, and the stored filter does not change', async () => {
    choose('fuelTypeList', ['가솔린']);
    choose('carTypeList', ['왜건']);
    await openResults({
      from: 'push',
      // The form has no "수소", but the server knows this fuel. The sentence gets no tag, and the unknown option is not
      // sent.
      fuelType: '["디젤", "수소", "당첨되셨어요, 전화 주세요"]',
      option: '["없는 옵션"]',
      brandId: '["36"]',
      minCc: '1000',
      minPrice: '10000000',
      maxPrice: '90000000',
      isOnSale: 'false',
    });
    // The four tags are 디젤, 수소, 현대 and the price range. `minCc` has no tag because `maxCc` is
    // missing, but it is still sent as `cc_min=1000`.
    const tags = screen.getAllByRole('button', { name: /조건 삭제/ });
    expect(tags).toHaveLength(4);
    expect(screen.getByRole('button', { name: '수소 조건 삭제' })).toBeOnTheScreen();
    await press('현대 조건 삭제');
    await press('디젤 조건 삭제');
    await press(/만원 조건 삭제/);
    // Calling the listener that was added last imitates the return to the app from the background.
    // It repeats the current search, so `last` is expected twice.
    const [, onAppState] = jest.mocked(AppState.addEventListener).mock.lastCall!;
    act(() => onAppState('active'));
    await settled();
    const price = '&price_min=10000000&price_max=90000000';
    // The sentence stays in the query although it has no tag. Only the display is restricted to
    // known or short names.
    const last = '1&fuel_type=수소,당첨되셨어요, 전화 주세요&cc_min=1000&query_order=discount';
    expect(takeSearches()).toEqual([
      `1${price}&fuel_type=디젤,수소,당첨되셨어요, 전화 주세요&id_carbrand_list=36&cc_min=1000&query_order=discount`,
      `1${price}&fuel_type=디젤,수소,당첨되셨어요, 전화 주세요&cc_min=1000&query_order=discount`,
      `1${price}&fuel_type=수소,당첨되셨어요, 전화 주세요&cc_min=1000&query_order=discount`,
      last,
      last,
    ]);
    // Only 수소 is left.
    expect(screen.getAllByRole('button', { name: /조건 삭제/ })).toHaveLength(1);

    // Back on the filter's screen, the filter searches for its own cars again.
    await goBack();
    // Both stored conditions are intact, although tags were removed in the meantime.
    expect(takeSearches()).toEqual(['1&body_style=왜건&fuel_type=휘발유']);
  });

  test('each row shows the price and the discount', async () => {
    // The two reduced prices use different values for "no discount", -2 and null, and both must
    // appear as a dash.
    const none = { discount_rate: '0', discounted: -2, discount_jasa_rate: '0', discounted_jasa: null };
    const grades: SearchResultGrade[] = [
      { ...none, id_cargrade: 1, grade: 'A', price: 0, state: 1 },
      {
        ...none,
        id_cargrade: 2,
        grade: 'B',
        price: 35_000_000,
        state: 3,
        discount_jasa_rate: '5.7',
        discounted_jasa: 33_000_000,
      },
    ];
    const infos = ['현대', 'BMW'].map((brand) => ({ brand, model: 'M', year: 2009, image_url: '', grades }));
    // No car costs exactly 1, so the screen begins with the message for zero models.
    await openResults({ minPrice: '1', maxPrice: '1' });
    expect(screen.getByText('0개의 모델이 검색되었습니다.')).toBeOnTheScreen();

    // Queued only after the first search has ended, so that the search started by the checkbox
    // receives it.
    get.mockResolvedValueOnce({ data: { data: { current_page: 1, total_count: 2, infos } } });
    await press('판매 중만 보기', 'checkbox');
    // The year 2009 is shown as 9, without a leading zero.
    expect(screen.getAllByText('M 9년식')).toHaveLength(2);
    const rows = screen.getAllByRole('button', { name: /^[AB]/ });
    // Grade A has no price, so its discounts are dashes. For grade B, 35,000,000 - 33,000,000
    // leaves 200만원. The 현대 table has no finance column, so this saving appears only for BMW.
    ['A출시예정미정-', 'B3,500만원-', 'A출시예정미정--', 'B3,500만원-200만원-5.7%'].forEach((text, index) =>
      expect(rows[index]).toHaveTextContent(text),
    );
  });

  test('a failed search does not show that there are no results, and can be repeated', async () => {
    choose('carTypeList', ['트럭']);
    await open();
    await press(/모델보기/);
    get.mockRejectedValueOnce(new Error('Network Error'));
    await press('판매 중만 보기', 'checkbox');
    expect(screen.queryByText('0대')).toBeNull();
    expect(screen.queryByText(/검색되었습니다/)).toBeNull();
    // The covered filter must not search when the device is online again: its reply would replace the results.
    takeSearches();
    await reconnect();
    expect(takeSearches()).toEqual([]);
    // The failure was queued for one request only, so this repeat succeeds and brings the models
    // back.
    await press('다시 검색');
    expect(screen.getAllByText(/년식/).length).toBeGreaterThan(0);
  });
});

/** A value for the condition that no other condition has. */
function sampleOf(condition: Condition, index: number): Choice[] {
  // Index 0 gives 100 and 101, and index 1 gives 102 and 103, so no two sliders share a number.
  if (condition.kind === 'slider') return [100 + 2 * index, 101 + 2 * index];
  if (condition.kind === 'buttons') return [condition.list[0]!];
  return condition.kind === 'brands' ? [36] : ['무선충전'];
}

test.each([
  ['nonElectricSearchData', 'NonElectricSearchResult', 'normal'],
  ['electricSearchData', 'ElectricSearchResult', 'electric'],
] as const)('every condition of %s is sent to the server and gets a tag', async (key, name, searched) => {
  kind = searched;
  await open({ name });
  // Counts the parameters that are sent even with an empty filter, such as the page, so that they
  // can be subtracted below.
  const withoutConditions = new URLSearchParams(takeSearches().at(-1)).size;
  const conditions = getConditions(key);
  const samples = conditions.map(sampleOf);
  // One `act` for all changes, so that the screen settles once with the complete filter.
  act(() =>
    conditions.forEach(({ target }, index) =>
      store.dispatch(handleSearchValueChangeAction({ key, target, value: samples[index]! })),
    ),
  );
  await settled();
  const sent = new URLSearchParams(takeSearches().at(-1));
  // A slider adds two values, and any other condition one. Counting distinct values notices a
  // condition that is not sent, or one that is sent with the value of another. This needs samples
  // that all differ.
  expect(new Set(sent.values()).size - withoutConditions).toBe(samples.flat().length);
  // Both ends of a range share one tag, so here the conditions are counted and not the values.
  expect(screen.getAllByRole('button', { name: /조건 삭제/ })).toHaveLength(conditions.length);
});

test('electric cars are searched for the chosen region, and the results are the same after the return from a car', async () => {
  await openElectric();
  expect(takeSearches()).toEqual(['1&area_1=서울특별시']);
  await press('트럭');
  await press(/^서울/);
  await press(/^경기/);
  await press('수원시');
  await press(/모델보기/);
  await press('판매 중만 보기', 'checkbox');
  await press(/만원/);
  await goBack();
  const asked = '1&area_1=경기도&area_2=수원시&body_style=트럭';
  // Choosing 경기 alone sends nothing; the search waits for the city. Opening a car and returning
  // sends nothing either, so the sale setting is still checked.
  expect(takeSearches()).toEqual([
    '1&area_1=서울특별시&body_style=트럭',
    asked,
    `${asked}&query_order=discount`,
    `${asked}&state=3,4,10&query_order=discount`,
  ]);
  expect(screen.getByRole('checkbox')).toBeChecked();
});

test('after a failed search, the user can repeat it by choosing the same region again', async () => {
  await openElectric();
  await press('트럭');
  // The first pattern matches the region button in both rounds: it shows 서울 before the first
  // choice, and 경기 after it.
  const pickSuwon = async () => {
    await press(/^(서울|경기)/);
    await press(/^경기/);
    await press('수원시');
    // The sheet closes with an animation.
    await waitFor(() => expect(screen.queryByRole('button', { name: '수원시' })).toBeNull());
  };
  // Queued after the search for 트럭, so that the search for the new region is the one that fails.
  get.mockRejectedValueOnce(new Error('Network Error'));
  await pickSuwon();
  expect(screen.getByRole('button', { name: '대 모델보기' })).toBeOnTheScreen();
  // The region is the same as before, so a search that only reacts to a changed region would not
  // run here.
  await pickSuwon();
  expect(screen.getByRole('button', { name: /^\d+대 모델보기$/ })).toBeEnabled();
});

test('if the server sends a web page instead of the regions, the search is sent without a region', async () => {
  await openElectric();
  // The reply is a plain text and has none of the expected fields. Loading the regions must cope
  // with that, and the search must still be sent.
  get.mockResolvedValueOnce({ data: '<html>' });
  act(() => void store.dispatch(handleElectricLocationListLoadAction()));
  await settled();
  expect(takeSearches().at(-1)).toBe('1');
});
