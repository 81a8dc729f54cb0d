/*
 * Tests the way from the request functions through the saga into the store. The first table looks
 * only at the addresses, with a client that always fails. The later tests use the replies of the
 * test service, and a test that needs another reply pushes a route into `overrides`. The tests of
 * the state share one store, so they call `loadAll` first to fill it.
 */
import { waitFor } from '@testing-library/react-native';

import { apiClient } from '@/core/api/http';
import { store } from '@/shell/store';
import { answerWithHtml, createRoute, refuse, type Route } from '@service/http';
import { runService } from '@test/service';

import * as api from './brandSearchApi';
import * as actions from './brandSearchSlice';

const overrides: Route[] = [];
runService({ overrides });
// The array is emptied in place because `runService` received this very object. Without the
// restore, the failing `get` of the address tests would stay in force for the tests after them.
afterEach(() => {
  overrides.length = 0;
  jest.restoreAllMocks();
});

/**
 * A function, because each change creates a new state object, and a stored one would be out of
 * date.
 */
const state = () => store.getState().brandSearch;
const [IS_BUY, , IS_SUV] = api.SORTING_ITEM_LIST;

// A slash in an id must not add a path segment, so it becomes `%2F`. The id `..` is encoded twice,
// since URL parsers treat `%2E%2E` like `..` and would go up one level. In query values, only `%`,
// `&`, `#` and `+` are encoded here, so the space and the Korean text stay as they are.
test.each([
  ['v7/brand/36/price-list', () => api.fetchBrandSearchData({ cargradeId: 36, brandCondition: [] })],
  [
    'v7/brand/36/price-list?is_buy=1&is_suv=1',
    () => api.fetchBrandSearchData({ cargradeId: 36, brandCondition: [IS_BUY!, IS_SUV!] }),
  ],
  ['v7/brand/..%2Fuser%3Fa%23/price-list', () => api.fetchBrandSearchData({ cargradeId: '../user?a#' })],
  ['v7/brand/%252E%252E/monthly-notice', () => api.fetchBrandMonthlyNotice('..')],
  ['v7/car/popular-rank/brand?id_brand=1%26a=%25%23%2B', () => api.fetchPopularBrandList('1&a=%#+')],
  ['v7/brand/electric/price-list?area1=', () => api.fetchBrandSearchEvData({ area1: '' })],
  [
    'v7/brand/electric/price-list?area1=경기도&brand_name=A%26B C&area2=수원시',
    () => api.fetchBrandSearchEvData({ brandName: 'A&B C', area1: '경기도', area2: '수원시' }),
  ],
  ['v7/car/popular-rank/electric?num_data=3', () => api.fetchPopularEvBrandList({ area1: '' })],
  [
    'v7/car/popular-rank/electric?num_data=3&area_1=경기도&area_2=수원시',
    () => api.fetchPopularEvBrandList({ area1: '경기도', area2: '수원시' }),
  ],
])('requests %s', async (path, request) => {
  const get = jest.spyOn(apiClient, 'get').mockRejectedValue(new Error('offline'));
  await expect(request()).rejects.toThrow('offline');
  // The comparison with a list of one path also proves that each function sends a single request.
  expect(get.mock.calls.map(([asked]) => asked)).toEqual([path]);
});

/**
 * The brand list must finish before the electric list starts, because the saga would cancel it
 * otherwise. The last wait looks for any flag in the slice that is still true. Failures clear the
 * flags too, so this also works with failing replies.
 */
async function loadAll(): Promise<void> {
  store.dispatch(actions.handleBrandSearchDataLoadAction({ cargradeId: 1 }));
  await waitFor(() => expect(state().isBrandSearchLoading).toBe(false));
  store.dispatch(actions.handleBrandSearchEvDataLoadAction({ area1: '' }));
  store.dispatch(actions.handleBrandMonthlyNoticeLoadAction(1));
  store.dispatch(actions.handlePopularBrandListLoadAction(1));
  store.dispatch(actions.handlePopularEvBrandListLoadAction({}));
  await waitFor(() => expect(JSON.stringify(state())).not.toMatch(/(Loading|Fetching)":true/));
}

const kept = () => [
  state().isBrandMonthlyNotice.brandMonthlyNoticeData,
  state().isPopularBrandList.popularBrandListData,
  state().isPopularEvBrandList.popularEvBrandListData,
];

test.each([
  ['a refusal', refuse(500, '오류')],
  ['a page in place of data', answerWithHtml('<p>점검 중</p>')],
])(
  '%s removes the old price lists, and all other data stay',
  async (_, reply) => {
    await loadAll();
    // Without data from a first successful load, the checks after the failure would prove nothing.
    expect(state().brandSearchData[0]?.brand).toBe('BMW');
    expect(state().isPopularBrandList.popularBrandListData).toHaveLength(3);
    const before = kept();

    overrides.push(createRoute('main', 'GET', '*', () => reply));
    await loadAll();
    expect([state().brandSearchData, state().brandSearchEvData]).toEqual([[], null]);
    // This is the error of the electric list, since the start of that request cleared the error of
    // the brand list.
    expect(state().brandSearchError).not.toBeNull();
    expect(kept()).toEqual(before);
  },
  30_000,
);

// Covers null at both levels: in the `grades` of a group and in the `groups` of a car.
test('null in place of the lists of a car counts as empty lists', async () => {
  const groups = [{ group_type: '디젤 1995', grades: null }];
  overrides.push(
    createRoute('main', 'GET', 'v7/brand/:id/price-list', () => ({ body: [{ groups }, { groups: null }] })),
  );
  const models = await api.fetchBrandSearchData({ cargradeId: 1 });
  expect(models.map((model) => model.groups)).toEqual([[{ group_type: '디젤 1995', grades: [] }], []]);
});

test('a reset for a brand keeps the electric prices, and a reset for electric cars keeps those of the brand', async () => {
  await loadAll();
  const [brand, electric] = [state().brandSearchData, state().brandSearchEvData];
  expect(electric).not.toBeNull();
  store.dispatch(actions.handleBrandSearchDataResetAction());
  expect([state().brandSearchData, state().brandSearchEvData]).toEqual([[], electric]);
  // Fills the brand list again, which the first reset emptied, so that the second reset has
  // something to keep.
  await loadAll();
  store.dispatch(actions.handleBrandSearchDataResetAction(true));
  expect([state().brandSearchData, state().brandSearchEvData]).toEqual([brand, null]);
});
