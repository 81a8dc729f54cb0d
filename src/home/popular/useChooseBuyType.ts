import { BUY_TYPES_KOR, type BuyType, type PriceRange } from '@/cars/buyTypes';
import { setPriceRangeBuyType } from '@/cars/selectionListSlice';
import { logAction } from '@/core/analytics/logAction';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handlePriceRangeListLoadAction, handlePriceRangeResetAction } from '../recommendSlice';

/** Gives the function that shows a bucket's cars for another way to buy. */
export function useChooseBuyType(priceRange: PriceRange) {
  const dispatch = useAppDispatch();
  const chosen = useAppSelector((state) => state.selectionList.buyType?.[priceRange]);
  return (buyType: BuyType) => {
    logAction('home_byprice_car_detail_click', `구매방법 - ${BUY_TYPES_KOR[buyType]}`);
    // The prices that are shown are those of the former choice.
    if (chosen !== buyType) dispatch(handlePriceRangeResetAction(priceRange));
    // In this order: the load reads the choice from the store.
    dispatch(setPriceRangeBuyType({ key: priceRange, data: buyType }));
    dispatch(handlePriceRangeListLoadAction(priceRange));
  };
}
