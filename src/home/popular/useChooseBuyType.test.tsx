import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { BUY_TYPES, PRICE_RANGES } from '@/cars/buyTypes';
import { store } from '@/shell/store';
import { runService } from '@test/service';

import { handlePriceRangeListSuccessAction } from '../recommendSlice';
import { useChooseBuyType } from './useChooseBuyType';

runService();

const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;

test('another way to buy empties the list of its bucket alone', () => {
  const { TWENTY, FOURTY } = PRICE_RANGES;
  for (const key of [TWENTY, FOURTY]) store.dispatch(handlePriceRangeListSuccessAction({ key, data: [] }));
  const { result } = renderHook(() => useChooseBuyType(FOURTY), { wrapper });
  act(() => result.current(BUY_TYPES.LEASE));
  expect(store.getState().recommend.priceRanges).toMatchObject({ [TWENTY]: [], [FOURTY]: null });
});
