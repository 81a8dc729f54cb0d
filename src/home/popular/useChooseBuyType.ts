import { BUY_TYPES_KOR, type BuyType, type PriceRange } from '@/cars/buyTypes';
import { setPriceRangeBuyType } from '@/cars/selectionListSlice';
import { logAction } from '@/core/analytics/logAction';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handlePriceRangeListLoadAction, handlePriceRangeResetAction } from '../recommendSlice';

/**
 * Returns a function that selects the purchase method for one monthly payment, and loads the popular cars for it. The
 * method is renting, leasing or instalments.
 */
export function useChooseBuyType(priceRange: PriceRange) {
  const dispatch = useAppDispatch();
  const currentBuyType = useAppSelector((state) => state.selectionList.buyType?.[priceRange]);
  return (buyType: BuyType) => {
    logAction('home_byprice_car_detail_click', `구매방법 - ${BUY_TYPES_KOR[buyType]}`);
    // The prices in the store are for the previous purchase method. Remove them, so that they are not shown any longer.
    if (currentBuyType !== buyType) dispatch(handlePriceRangeResetAction(priceRange));
    // The saga that loads the cars reads the purchase method from the store. So store the method first.
    dispatch(setPriceRangeBuyType({ key: priceRange, data: buyType }));
    dispatch(handlePriceRangeListLoadAction(priceRange));
  };
}
