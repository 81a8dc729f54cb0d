import { act, fireEvent, screen } from '@testing-library/react-native';

import { handleRecentlyBrandViewFailureAction } from '@/cars/brands/recentlyViewBrandSlice';
import * as eventLog from '@/core/analytics/eventLog';
import * as navigation from '@/core/navigation/navigation';
import { successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';

import { BrandList } from './BrandList';
import { setEmptyBrandArray } from './brandRow';

const service = runService();

const signIn = (index: number) => signInAs(index + 1);
const shownTexts = () => screen.queryAllByText(/./).map((text) => text.children.join(''));
const clickEvent = (action: string) => [{ airbridge: 'home_popular_brand_click' }, { airbridge: { action } }];

let events: jest.SpyInstance;
let navigate: jest.SpyInstance;
beforeEach(() => {
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
  navigate = jest.spyOn(navigation, 'navigate').mockReturnValue();
  store.dispatch(successLogoutAction());
  store.dispatch(handleRecentlyBrandViewFailureAction({ message: '' }));
  service.current.requests.length = 0;
});
afterEach(() => jest.restoreAllMocks());

test.each([
  ['가', ['가', '', '', '', '전체']],
  ['가나다라마', ['가', '나', '다', '라', '전체']],
])('the brands %s fill the row as %o', (names, row) => {
  const recent = [...names].map((brand, index) => ({ id_carbrand: index, brand }));
  expect(setEmptyBrandArray(recent).map(({ brand }) => brand)).toEqual(row);
});

test('a guest opens a popular brand, or the search for all', () => {
  renderOnRoute(<BrandList />);
  fireEvent.press(screen.getByText('벤츠'));
  fireEvent.press(screen.getByText('전체'));
  expect(navigate.mock.calls).toEqual([
    ['BrandPriceMain', { idCarBrand: 13, headerName: '벤츠', isEv: false, from: 'home' }],
    ['Main', { screen: 'TabSearch', params: { screen: 'Search', params: { initIdx: 0, from: 'home' } } }],
  ]);
  expect(events).toHaveBeenCalledWith(...clickEvent('인기 브랜드-02'));
  expect(events).toHaveBeenCalledWith(...clickEvent('인기 브랜드-전체'));
  expect(store.getState().recentlyViewBrand.isRecentlyBrand.isRecentlyBrandFetching).toBe(false);
});

test('a member sees the viewed brands, and the popular ones after signing out or if the viewed ones could not be loaded', async () => {
  const popular = ['인기 브랜드', 'BMW', '벤츠', '현대', '아우디', '전체'];
  signIn(0);
  renderOnRoute(<BrandList />);
  expect(shownTexts()).toEqual(popular);
  await screen.findByText('최근 본 브랜드');
  expect(shownTexts()).toEqual(['최근 본 브랜드', '현대', 'BMW', '벤츠', '전체']);
  expect(screen.getAllByRole('button')).toHaveLength(4);
  expect(service.current.requests.map(({ url }) => url.search)).toEqual(['?num_brand=5']);

  act(() => void store.dispatch(successLogoutAction()));
  expect(shownTexts()).toEqual(popular);
});

test("a member's first brand is stored as viewed", async () => {
  signIn(1);
  renderOnRoute(<BrandList />);
  fireEvent.press(await screen.findByText('현대'));
  await screen.findByText('최근 본 브랜드');
  expect(shownTexts()).toEqual(['최근 본 브랜드', '현대', '전체']);
  expect(service.current.requests.at(-1)?.body).toEqual({ id_carbrand: 36 });
});
