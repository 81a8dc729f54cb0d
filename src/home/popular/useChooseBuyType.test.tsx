/*
 * Tests how the choice of a purchase method and the ranking screen use the car lists in the shared
 * store, which has one entry per monthly payment. The hook runs alone in the first test, while the
 * other tests render the whole screen against the test service. The store lives on between the
 * tests, so what one test leaves in it is there for the next.
 */
import { act, render, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { BUY_TYPES, PRICE_RANGES } from '@/cars/buyTypes';
import { store } from '@/shell/store';
import { focusScreen, FocusableScreen } from '@test/focus';
import { renderStack } from '@test/renderStack';
import { runService } from '@test/service';
import { settled } from '@test/settled';

import { handlePriceRangeListSuccessAction } from '../recommendSlice';
import PriceRangeViewMoreScreen from './PriceRangeViewMoreScreen';
import { useChooseBuyType } from './useChooseBuyType';

const service = runService();

const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;

test('another purchase method removes only the cars for the same monthly payment', () => {
  const { TWENTY, FOURTY } = PRICE_RANGES;
  // Empty arrays count as loaded lists, so a null afterwards can only come from a reset.
  for (const key of [TWENTY, FOURTY]) store.dispatch(handlePriceRangeListSuccessAction({ key, data: [] }));
  const { result } = renderHook(() => useChooseBuyType(FOURTY), { wrapper });
  act(() => result.current(BUY_TYPES.LEASE));
  expect(store.getState().recommend.priceRanges).toMatchObject({ [TWENTY]: [], [FOURTY]: null });
});

test.each([
  [undefined, 'price=600000&buy_type=4'],
  ['LEASE', 'price=600000&buy_type=3'],
])('a link with the way to buy %s loads the one list that it shows', async (buyType, query) => {
  // Requests that are still running must end before the array is emptied. Otherwise they could be
  // counted as requests of this screen.
  await settled();
  service.current.requests.length = 0;
  await renderStack('PriceRangeViewMore', PriceRangeViewMoreScreen, { min: '60', buyType });
  await settled();
  // The comparison with an array of one element also fails if the screen loads a list twice, for
  // example first with the default purchase method.
  const asked = service.current.requests.filter(({ url }) => url.pathname.endsWith('popular-rank/price'));
  expect(asked.map(({ url }) => url.search)).toEqual([`?${query}`]);
});

test('when one of two open rankings closes, the other one has its cars before the closing animation ends', async () => {
  // Both screens get `min: 20`, so they share the store entry for 200,000 won.
  const open = (...names: string[]) => (
    <Provider store={store}>
      {names.map((name) => (
        <FocusableScreen key={name} name={name} params={{ min: 20 }}>
          <PriceRangeViewMoreScreen />
        </FocusableScreen>
      ))}
    </Provider>
  );
  const cars = () => store.getState().recommend.priceRanges[PRICE_RANGES.TWENTY];
  focusScreen('lower');
  const { rerender } = render(open('lower'));
  rerender(open('lower', 'upper'));
  focusScreen('upper');
  // The lower screen gets the focus back while the upper one is still mounted, as during a closing
  // animation.
  focusScreen('lower');
  await settled();
  // Unmounting the upper screen must not clear the entry that the lower one shows. Only when the
  // last screen is gone does the entry become null.
  rerender(open('lower'));
  expect(cars()).not.toBeNull();
  rerender(open());
  expect(cars()).toBeNull();
});
