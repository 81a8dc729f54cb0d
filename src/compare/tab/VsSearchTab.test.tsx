/*
 * Runs the whole flow of picking two cars against the test service, from the button on the landing
 * page to the route of the comparison. The helpers open the first picker and press rows in the one
 * that is shown, and the tests then check the top route and the logged events.
 */
import { fireEvent, screen, waitFor, waitForElementToBeRemoved } from '@testing-library/react-native';

import { handleCarComparisonDataSetAction } from '@/cars/selectionListSlice';
import { store } from '@/shell/store';
import { renderStack, topRoute, watchEvents } from '@test/renderStack';
import { runService } from '@test/service';

import VsSearchTab from './VsSearchTab';

runService();
const events = watchEvents();
/**
 * The suffix matches both `home_vs_car_click` and the plain `vs_car_click`, and drops events of
 * other components.
 */
const ownEvents = () => events().filter(([name]) => name?.endsWith('vs_car_click'));

async function start(): Promise<void> {
  await renderStack('VsTab', () => <VsSearchTab isFrom="home" />);
  // The landing page shows this text twice, in the button at the top and in the floating bar. The
  // first match is the button.
  fireEvent.press(screen.getAllByText('비교할 차량 선택하기')[0]!);
}

async function pick(which: string, ...rows: (string | RegExp)[]): Promise<void> {
  // The title tells the two pickers apart, as both list the same brands. Without rows, the helper
  // only waits for the picker.
  await screen.findByText(`${which} 차량의 브랜드를 선택하세요`);
  for (const row of rows) fireEvent.press(await screen.findByText(row));
}

test('two picks lead to their comparison', async () => {
  await start();
  await pick('첫 번째', '현대', '그랜저', /^2024/, '2.5 프리미엄');
  await pick('두 번째', '현대', '아반떼', /^2024/, '스마트');
  await waitFor(() =>
    expect(topRoute()).toEqual([
      'CarMatch',
      { firstCompareId: 1029, secondCompareId: 1001, from: 'vs_search' },
    ]),
  );
  const car = { created: expect.any(String), brand: '현대', brandId: 36, modelId: expect.any(Number) };
  expect(ownEvents()).toEqual([
    ['home_vs_car_click', { action: '차량선택' }],
    ['home_vs_car_click', { action: '차량 선택 모두 완료' }],
    ['vs_car_click', { ...car, model: '그랜저' }],
    ['vs_car_click', { ...car, model: '아반떼' }],
  ]);
});

test.each(['첫 번째', '두 번째'])(
  'closing the picker of the "%s" car cancels the comparison, whatever was picked before',
  async (which) => {
    // Two complete cars from an earlier comparison are in the store, so closing a picker must not
    // open the comparison with them.
    store.dispatch(
      handleCarComparisonDataSetAction({ carOne: { gradeId: 1223 }, carTwo: { gradeId: 1361 } }),
    );
    await start();
    if (which === '두 번째') await pick('첫 번째', '현대', '아반떼', /^2024/, '스마트');
    await pick(which);
    await screen.findByText('현대');
    fireEvent.press(screen.getByLabelText('닫기'));
    await waitForElementToBeRemoved(() => screen.queryByTestId('backdrop', { includeHiddenElements: true }));
    expect(topRoute()[0]).toBe('VsTab');
    expect(ownEvents().at(-1)).toEqual(['home_vs_car_click', { action: `${which} 차량 선택 팝업 닫기` }]);
  },
);
