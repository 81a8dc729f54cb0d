/*
 * Renders the brand price page in a navigation stack and uses it as a reader would, by pressing
 * buttons and going back. The checks cover the screen, the top route, the logged events, the store
 * and the requests that reached the test service. All tests share one service and one store, so a
 * test sets the state that it depends on or compares with a value it has read before.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { handleBrandSearchCityDataSetAction } from '@/cars/selectionListSlice';
import { apiClient } from '@/core/api/http';
import { navigate, navigateGoBack, push } from '@/core/navigation/navigation';
import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import { store } from '@/shell/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Toast } from '@/ui/overlays/Toast';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import BrandPriceMainScreen from './BrandPriceMainScreen';

const service = runService();
const events = watchEvents();
// Emptying the array in place keeps the service's own reference valid, and `asked` then finds only
// requests of the current test.
beforeEach(() => {
  service.current.requests.length = 0;
});
afterEach(() => jest.restoreAllMocks());

const VOLVO = { idCarBrand: 10, headerName: '볼보', isEv: false, from: 'home' };
const AVANTE = { model: 101, modelYear: 501 };

/**
 * Takes the first match, because a pattern such as /개 등급/ fits several rows.
 */
const press = (name: string | RegExp, role = 'button') =>
  fireEvent.press(screen.getAllByRole(role, { name })[0]!);
/**
 * The last backdrop belongs to the sheet opened most recently.
 */
const closeSheet = () => fireEvent.press(screen.getAllByTestId('backdrop').at(-1)!);
/**
 * `part` is compared with the path only, not the query. The result is decoded so that expectations
 * can contain Korean text.
 */
const asked = (part: string) =>
  service.current.requests
    .filter(({ method, url }) => method === 'GET' && url.pathname.includes(part))
    .map(({ url }) => decodeURIComponent(url.pathname + url.search));

async function open(params: object): Promise<void> {
  await renderStack('BrandPriceMain', BrandPriceMainScreen, params);
  await settled();
}

test('a page loads its data only once, although a car is opened above it, and clears the list when it closes', async () => {
  // The spies must exist before the page opens, or the calls of the first load would be missed.
  const [show, close] = [jest.spyOn(LoadingOverlay, 'show'), jest.spyOn(LoadingOverlay, 'close')];
  await open(VOLVO);
  expect(events()).toEqual([['view_brand_detail', { brandId: 10, brandName: '볼보', from: 'home' }]]);

  act(() => navigate('CarDetail', { id: 1 }));
  act(navigateGoBack);
  await settled();
  // Sorted, because the order of the three requests does not matter. Loading again on return would
  // add a second set.
  expect(asked('brand').sort()).toEqual([
    '/v7/brand/10/monthly-notice',
    '/v7/brand/10/price-list',
    '/v7/car/popular-rank/brand?id_brand=10',
  ]);
  expect([show, close].map((spy) => spy.mock.calls.length)).toEqual([1, 1]);

  screen.unmount();
  expect(store.getState().brandSearch.brandSearchData).toEqual([]);
});

test.each([
  ['takes the place of the first', navigate],
  ['opens above the first', push],
])("a second brand's page that %s loads its own list", async (_, go) => {
  await open(VOLVO);
  act(() => go('BrandPriceMain', { idCarBrand: 18, headerName: '테슬라' }));
  await screen.findByText('사이버트럭 25년식');
  // Here the second page has replaced the first, so there is no Volvo page to return to.
  if (go === navigate) return;

  act(navigateGoBack);
  // Both pages use the same list in the store, so the first page has to load its own again.
  await waitFor(() => expect(store.getState().brandSearch.brandSearchData[0]?.brand).toBe('볼보'));
  await settled();
});

test.each([
  [VOLVO, /XC60/],
  [{ idCarBrand: 'electric', isEv: true }, /EV6/],
])(
  'with the parameters %j, a failed price list can be reloaded, and the popular cars are hidden until then',
  async (params, model) => {
    // Rejects every GET request through this client, not only the price list. The mock has to be
    // removed before the retry.
    const get = jest.spyOn(apiClient, 'get').mockRejectedValue(new Error('Network Error'));
    await open(params);
    expect(screen.queryByText('조회수 인기 TOP 3')).toBeNull();
    get.mockRestore();
    press('다시 시도하기');
    await settled();
    expect(screen.getByText('조회수 인기 TOP 3')).toBeOnTheScreen();
    expect(screen.getAllByText(model)).not.toEqual([]);
    expect(screen.queryByText('다시 시도하기')).toBeNull();
  },
);

test('a tap on a grade reports the filters that were used, until they are reset', async () => {
  await open({ idCarBrand: 36, headerName: '현대' });
  press('모델');
  press('아반떼 24년식', 'checkbox');
  press('확인');
  press(/개 등급/);
  press(/^스마트$/);
  expect(topRoute()).toEqual(['CarDetail', { id: 1001, from: 'brand_detail_filter' }]);
  // `slice(1)` skips the event for opening the page. In `filter_complete`, "전체" stands for a
  // filter without a selection.
  expect(events().slice(1)).toEqual([
    ['filter_click', { action: '모델' }],
    ['filter_model_click', { action: '아반떼 24년식' }],
    ['brand_detail_click', { action: '등급 리스트 클릭', brand: '현대', modelId: AVANTE.model }],
    [
      'filter_complete',
      { model: '아반떼 24년식', status: '전체', bodytype: '전체', fuel: '전체', brand: '현대' },
    ],
    ['brand_detail_click', { action: '실거래가', brand: '현대', model: '아반떼', carGradeId: 1001 }],
  ]);

  act(navigateGoBack);
  press('필터 초기화');
  // The row is still expanded, so the grade can be pressed at once. `from` loses its "_filter"
  // ending because the reset also clears the record of filter use.
  press(/^스마트$/);
  expect(topRoute()).toEqual(['CarDetail', { id: 1001, from: 'brand_detail' }]);
  // Filtering and resetting work on the loaded list, so there is still one request.
  expect(asked('price-list')).toHaveLength(1);
});

test('if no model matches the filters, this is reported once, and a reset shows all models in the default order', async () => {
  await open(VOLVO);
  const count = screen.getAllByText(/개 등급/).length;
  press('차종');
  press('세단', 'checkbox');
  // Closes the sheet through the backdrop instead of the confirm button. The selection counts all
  // the same.
  closeSheet();
  press('연료');
  press('전기', 'checkbox');
  closeSheet();
  press(/^정렬/);
  press('높은 가격순', 'radio');
  expect(screen.getByText('조건에 맞는 모델이 없습니다.')).toBeTruthy();
  // The event is logged when the empty notice mounts. Later changes that still match nothing keep
  // it mounted and log nothing more.
  expect(events().filter(([name]) => name === 'view_filter_empty')).toHaveLength(1);

  press('필터 초기화');
  expect(screen.getAllByText(/개 등급/)).toHaveLength(count);
  expect(screen.getByRole('button', { name: '정렬: 최신 연식순' })).toBeTruthy();
});

// In order: the model year is listed, only the model is listed, neither is listed, and no model is
// given, which skips the check.
test.each([
  [AVANTE.model, AVANTE.modelYear, [], 1],
  [AVANTE.model, 1, [['연식이 업데이트 된 모델입니다.']], 0],
  [1, 1, [['해당 모델은 단종되었습니다.']], 0],
  [undefined, 1, [], 0],
])(
  'a page that is opened for model %s and model year %s shows the toasts %j and expands %i rows',
  async (focusModelId, focusModelYearId, toasts, opened) => {
    const toast = jest.spyOn(Toast, 'show');
    await open({ idCarBrand: 36, focusModelId, focusModelYearId });
    expect(toast.mock.calls).toEqual(toasts);
    expect(screen.queryAllByRole('button', { expanded: true })).toHaveLength(opened);
  },
);

test.each([
  [19, true, 1],
  ['19', true, 0],
  [19, false, 0],
])(
  'the page of brand %j, with `audiEnabled` set to %s, has %i banners for certified cars',
  async (idCarBrand, audiEnabled, count) => {
    // Set in each case, so that the result does not depend on the case before.
    store.dispatch(handleOrvikVariableSetAction({ search: { audiEnabled } }));
    await open({ idCarBrand });
    expect(screen.queryAllByRole('button', { name: '아우디 인증 중고차관' })).toHaveLength(count);
  },
);

test('a brand without a notice says so', async () => {
  await open({ idCarBrand: 30 });
  expect(screen.getByText('브랜드 공지 메시지가 없습니다.')).toBeTruthy();
  expect(screen.getByText('견적 요청 메시지가 없습니다.')).toBeTruthy();
});

test('electric prices reload for the selected region, and the back button of the region picker selects nothing', async () => {
  await open({ idCarBrand: 'electric', isEv: true, queryParams: { brand_name: '볼보' } });
  expect(screen.queryByText('출시상태')).toBeNull();
  // No regions are requested until the picker opens.
  expect(asked('grants-area')).toEqual([]);

  press('서울');
  fireEvent.press(await screen.findByText('강원'));
  // Leaves the divisions of "강원" without choosing one. The press is still logged, but no price
  // list is requested for it.
  press('뒤로');
  fireEvent.press(screen.getByText('경기'));
  press('수원시');
  await settled();
  expect(screen.getByText('경기 수원시')).toBeTruthy();
  // The page keeps its region in `brandSearchCityData`, so this other selection must stay
  // untouched.
  expect(store.getState().selectionList.cityData).toEqual({});

  press('경기 수원시');
  press('경기');
  press('성남시');
  await settled();
  press('경기 성남시');
  press('부산');
  await settled();
  // The first request has an empty `area1`, although the button shows "서울". Later ones use the
  // full name, so "경기" becomes "경기도". "부산" is complete without a division and sends no `area2`.
  expect(asked('price-list')).toEqual(
    [
      'area1=&brand_name=볼보',
      'area1=경기도&brand_name=볼보&area2=수원시',
      'area1=경기도&brand_name=볼보&area2=성남시',
      'area1=부산광역시&brand_name=볼보',
    ].map((query) => `/v7/brand/electric/price-list?${query}`),
  );
  expect(events().slice(1)).toEqual(
    ['강원', '경기', '경기', '부산'].map((label) => [
      'condition_search_elec_filter_click',
      { action: '등록 기준지', label },
    ]),
  );
});

test('an electric list keeps its region while another page covers it, and restores the previous region when it closes', async () => {
  const getRegion = () => store.getState().selectionList.brandSearchCityData;
  const SUWON = { city: '경기', division: '수원시' };
  const ELECTRIC = { idCarBrand: 'electric', isEv: true };
  // A region left from before, which the page must put back when it unmounts.
  store.dispatch(handleBrandSearchCityDataSetAction(SUWON));
  await open(ELECTRIC);
  expect(getRegion()).toEqual({ city: '서울' });
  act(() => screen.unmount());
  expect(getRegion()).toEqual(SUWON);

  await open(ELECTRIC);
  press('서울');
  fireEvent.press(await screen.findByText('경기'));
  press('수원시');
  await settled();
  // A Volvo page leaves the region alone, while a second electric page starts with Seoul. After
  // either one closes, the first page must have Suwon again.
  for (const [params, region] of [
    [VOLVO, SUWON],
    [ELECTRIC, { city: '서울' }],
  ] as const) {
    act(() => push('BrandPriceMain', params));
    await settled();
    expect(getRegion()).toEqual(region);
    act(navigateGoBack);
    await settled();
    expect(getRegion()).toEqual(SUWON);
    // The second electric page has requested prices for Seoul, so the first must request those for
    // Suwon again. `toMatch` with a string looks for that exact text, so the question mark is
    // literal.
    expect(asked('electric/price-list').at(-1)).toMatch('?area1=경기도&area2=수원시');
  }
});
