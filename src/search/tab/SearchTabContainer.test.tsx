/*
 * Tests the search screen with the real store, query cache and navigation, against a test service
 * that answers the requests. `open` puts the variant into the store before it renders the screen.
 * A test then acts on the screen and checks the top route, the logged events or the recorded
 * requests. The tests share the store, the cache and the service. `beforeEach` resets the login
 * and the recorded requests but not the cache, so a test that depends on certain cache content has
 * to set it up itself.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { SPECIAL_CAR_BRAND } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { getHost } from '@/core/config/environment';
import { navigateGoBack } from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { handleOrvikVariableSetAction } from '@/integrations/device/orvikSlice';
import { store } from '@/shell/store';
import { createRoute, refuse, type Route } from '@service/http';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';

import SearchTabContainer from './SearchTabContainer';

// Pages that are loaded lazily have their own tests.
jest.mock('@/ui/screens/lazyScreen', () => ({ lazyScreen: () => () => null }));

/**
 * The service gets this very array. Tests add routes to it and empty it in place, so that the
 * service sees the change.
 */
const overrides: Route[] = [];
const service = runService({ overrides });
const events = watchEvents();
// `setDefaultOptions` replaces the earlier defaults, so the existing query options are copied in.
// Without a delay between retries, a failing request reaches its error state quickly.
queryClient.setDefaultOptions({ queries: { ...queryClient.getDefaultOptions().queries, retryDelay: 0 } });

beforeEach(() => {
  store.dispatch(successLogoutAction());
  service.current.requests.length = 0;
});

async function open(params: object = {}, search: object = { landing: { test: 'A' } }): Promise<void> {
  store.dispatch(handleOrvikVariableSetAction({ search }));
  await renderStack('Search', SearchTabContainer, params);
}

/**
 * 테슬라 is an ordinary brand and VIP온 a special one, so this waits until both lists are shown.
 */
const brandsShown = () =>
  Promise.all(['테슬라', 'VIP온'].map((name) => screen.findByText(name, { includeHiddenElements: true })));
const recordedBrands = () =>
  service.current.requests.filter(
    ({ method, url }) => method === 'POST' && url.pathname.endsWith('recently-view'),
  );

// The index may be text or a number. No tab has index 7, so the first tab is selected and the
// event has no tab name.
test.each([
  ['1', '조건별 검색', 'condition_search'],
  [2, 'VS 차량 비교', 'vs_search'],
  [7, '검색', undefined],
])('index %j opens the tab %s', async (initIdx, name, tab) => {
  await open({ initIdx, from: 'web' });
  await brandsShown();
  expect(screen.getByRole('tab', { name, selected: true })).toBeTruthy();
  expect(events()).toEqual([['view_search', { tab, from: 'web' }]]);
});

test('a tap on a tab changes the parameters of the route, and the keyword search gets the name of the tab', async () => {
  await open();
  await brandsShown();
  fireEvent(screen.UNSAFE_getByProps({ scrollable: true, swipeEnabled: false }), 'indexChange', 2);
  // `selectTab` changes the route in a timer, so the new parameters are not there right after the
  // event.
  await waitFor(() => expect(topRoute()).toEqual(['Search', { initIdx: 2, from: 'search' }]));
  fireEvent.press(screen.getByRole('button', { name: '검색' }));
  expect(topRoute()).toEqual(['KeywordSearch', { from: 'vs_search' }]);
  expect(events()).toEqual([
    ['search_tab_click', { action: 'VS 차량 비교 탭' }],
    ['view_search', { tab: 'vs_search', from: 'search' }],
    ['keywordsearch_click', { action: '탐색탭 검색', from: 'search' }],
  ]);
});

test('if the page of brands is switched off, there is no search button either', async () => {
  // Without `landing`, the first tab falls back to the keyword search, and the search button goes
  // with the brands.
  await open({}, {});
  expect(screen.queryByText('전기차 한 눈에 보기')).toBeNull();
  expect(screen.queryByRole('button', { name: '검색' })).toBeNull();
});

const from = 'brand_search';

// The last two columns are a route name and its parameters. The rest parameter `route` joins them
// into the pair that `topRoute` returns.
test.each([
  [/고품격/, false, 'Web', { title: '특장차 브랜드', url: `${getHost()}/ads/special-car`, from }],
  [/인증 중고차/, true, 'NonUsedAudi', { from }],
  [/VIP온/, false, 'Web', { title: 'VIP온', url: `${getHost()}/ads/special-car/brand/7`, from }],
  [
    /전기차 한 눈에/,
    true,
    'BrandPriceMain',
    { queryParams: { area_1: '서울' }, headerName: '전기차', idCarBrand: 'electric', isEv: true, from },
  ],
])('the link %s, with `audiEnabled` set to %s, opens %s', async (name, audiEnabled, ...route) => {
  await open({}, { landing: { test: 'A' }, audiEnabled });
  await brandsShown();
  fireEvent.press(screen.getByRole('button', { name }));
  expect(topRoute()).toEqual(route);
});

test('only members have recently viewed brands, and only their taps on a brand are stored', async () => {
  await open();
  await brandsShown();
  expect(screen.queryByText('최근 본 브랜드')).toBeNull();
  fireEvent.press(screen.getByText('볼보'));
  expect(topRoute()).toEqual(['BrandPriceMain', { idCarBrand: 10, headerName: '볼보', isEv: false, from }]);

  act(navigateGoBack);
  act(() => signInAs(1));
  await screen.findByText('최근 본 브랜드');
  // `getByText` accepts just one match, so 테슬라 must not be among the recent brands yet. After the
  // tap it is in both lists, which gives the two matches below.
  fireEvent.press(screen.getByText('테슬라'));
  act(navigateGoBack);
  await waitFor(() => expect(screen.getAllByText('테슬라')).toHaveLength(2));
  // The tap on 볼보 happened before the login, so its ID 10 must be absent here.
  expect(recordedBrands().map(({ body }) => body)).toEqual([{ id_carbrand: 18 }]);
});

test('the section of special cars has a title even if it has no brands', async () => {
  queryClient.setQueryData([SPECIAL_CAR_BRAND], { result: { brandList: [] } });
  await open();
  expect(screen.getByRole('heading', { name: '특장차 브랜드' })).toBeTruthy();
});

test('one button reloads all lists of brands that have failed to load', async () => {
  // Earlier tests can leave brands in the shared cache, which would hide the failure.
  queryClient.clear();
  overrides.push(
    createRoute('main', 'GET', 'v7.1/brand', () => refuse(503, '')),
    createRoute('newer', 'GET', SPECIAL_CAR_BRAND, () => refuse(503, '')),
  );
  await open();
  await settled();
  // The service now answers normally again. `getByRole` fails on several matches, so the next line
  // also proves that one button serves both lists.
  overrides.length = 0;
  fireEvent.press(screen.getByRole('button', { name: '다시 시도하기' }));
  await brandsShown();
});
