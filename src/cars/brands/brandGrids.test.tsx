/*
 * Checks how brands are grouped, drawn in grids and reported on a tap, and how the sections behave
 * while their data changes. The grouping is tested as a plain function, and the components are
 * rendered on a route, because the brand buttons read `from` from its parameters. Brands come from
 * `brandsOf` or from the test service through the shared query client, which is emptied after each
 * test.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Dimensions, Text } from 'react-native';

import * as eventLog from '@/core/analytics/eventLog';
import { queryClient } from '@/core/api/query';
import { Colors } from '@/core/theme';
import { renderOnRoute } from '@test/renderOnRoute';
import { runService } from '@test/service';

import type { CarBrand } from '../types';
import { BrandGrid } from './BrandGrid';
import { useFetchSpecialCarBrands } from './brandQueries';
import { BrandTypeSections } from './BrandTypeSections';
import { getListByBrandType } from './getListByBrandType';

runService();

let events: jest.SpyInstance;
beforeEach(() => {
  events = jest.spyOn(eventLog, 'sendLogEvent').mockReturnValue();
});
afterEach(() => {
  // Undoes the spies on the event log and on `Dimensions`, so the screen width set in one test
  // doesn't reach the next.
  jest.restoreAllMocks();
  queryClient.clear();
});

/** Creates brands from names that are separated by spaces. A star after a name marks an imported brand. */
const brandsOf = (names: string): CarBrand[] =>
  names.split(' ').map((name, index) => ({
    id_carbrand: index + 1,
    brand: name.replace('*', ''),
    ...(name.endsWith('*') && { imported_yn: 'Y' }),
  }));

// Porsche moves behind Volvo and Benz in the first case, while the other brands keep their order.
// A group without brands has no key at all: an empty list would show up here as an empty text.
test.each([
  [
    '현대 BMW* 기아 포르쉐* 볼보* 벤츠* 렉서스*',
    { DOMESTIC: '현대 기아', IMPORT: 'BMW 볼보 벤츠 포르쉐 렉서스' },
  ],
  ['볼보* BMW*', { IMPORT: '볼보 BMW' }],
  ['현대', { DOMESTIC: '현대' }],
])('%s are grouped as %o', (names, expected) => {
  const groups = Object.entries(getListByBrandType(brandsOf(names)));
  const grouped = groups.map(([type, brands]) => [type, brands.map(({ brand }) => brand).join(' ')]);
  expect(Object.fromEntries(grouped)).toEqual(expected);
});

/**
 * The button stamps the event with the time of the tap, so just the type can be compared.
 */
const created = expect.any(String);

test.each([
  [
    '최근 본 브랜드',
    'search_brand_search_popular_brand_click',
    { action: '최근 본 브랜드 02', brand: '기아' },
    { created, brand: '기아', brandId: 2 },
  ],
  [
    '제조사',
    'search_brand_search_brand_click',
    { action: '브랜드 클릭', brand: '기아', from: 'home' },
    { created, brand: '기아', brandId: 2, from: 'home' },
  ],
])('a tap in the grid "%s" hands over the brand and sends %s', (title, name, airbridge, braze) => {
  const press = jest.fn();
  renderOnRoute(
    <BrandGrid title={title} brandList={brandsOf('현대 기아')} selectedList={[]} handleButtonPress={press} />,
    { params: { from: 'home' } },
  );
  fireEvent.press(screen.getByText('기아'));
  // The IDs of `brandsOf` start at 1, so the second brand has 2. Its index in the grid is 1, which
  // the recent brands report as "02".
  expect(press.mock.calls).toEqual([[2]]);
  expect(events.mock.calls).toEqual([
    [
      { airbridge: name, braze: 'search_brand_click' },
      { airbridge, braze },
    ],
  ]);
});

test('five buttons fit a row, and the selected ones are red', () => {
  // The button width is computed from the screen width, so the test has to fix it.
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 360, height: 800, scale: 2, fontScale: 1 });
  renderOnRoute(
    <BrandGrid
      title="제조사"
      brandList={brandsOf('가 나 다 라 마 바')}
      selectedList={[5]}
      handleButtonPress={jest.fn()}
    />,
  );
  // (360 - 41 - 6 * 4) / 5 = 59, with the 41 points of side margins that apply on Android. Index 4
  // ends the first row, so it has no right margin.
  expect(screen.getByRole('button', { name: '마' })).toHaveStyle({
    width: 59,
    marginLeft: 2.5,
    marginRight: 0,
  });
  // Index 5 begins the second row, since 5 % 5 is 0.
  expect(screen.getByRole('button', { name: '바' })).toHaveStyle({ marginLeft: 0, marginRight: 2.5 });
  expect(screen.getByText('마')).toHaveStyle({ color: Colors.primary.red_kavrin });
  expect(screen.getByText('바')).toHaveStyle({ color: Colors.base.grey900 });
});

test('the sections show titles while they load, the old brands after an empty response, and call the latest handler', async () => {
  const [first, newest] = [jest.fn(), jest.fn()];
  renderOnRoute(<BrandTypeSections onBrandButtonPress={first} />);
  expect(screen.getAllByText(/^(국산|수입) 브랜드$/)).toHaveLength(2);
  // The grey shapes are no buttons, so none may be found before the brands arrive.
  expect(screen.queryByRole('button')).toBeNull();
  await screen.findByText('현대');

  act(() => void queryClient.setQueryData(['brand'], { data: [] }));
  // The empty response must leave the earlier brands in place, or there would be no BMW to press.
  // `BrandGrid` ignores a new function by itself, so the press reaches `newest` through the ref in
  // `BrandTypeSections`.
  screen.rerender(<BrandTypeSections onBrandButtonPress={newest} />);
  fireEvent.press(screen.getByText('BMW'));
  expect(newest.mock.calls).toEqual([[1]]);
  expect(first).not.toHaveBeenCalled();
});

test('the makers of special vehicles come from the newer server', async () => {
  // The hook returns undefined while it loads, so the component renders nothing until the list
  // arrives.
  const Makers = () => useFetchSpecialCarBrands()?.map(({ id, name }) => <Text key={id}>{name}</Text>);
  renderOnRoute(<Makers />);
  expect(await screen.findByText('누리리무진')).toBeOnTheScreen();
});
