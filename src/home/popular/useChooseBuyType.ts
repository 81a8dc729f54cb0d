import { BUY_TYPES_KOR, type BuyType, type PriceRange } from '@/cars/buyTypes';
import { setPriceRangeBuyType } from '@/cars/selectionListSlice';
import { logAction } from '@/core/analytics/logAction';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { handlePriceRangeListLoadAction, handlePriceRangeResetAction } from '../recommendSlice';

/**
 * Returns a function that stores how the user wants to buy cars with this monthly payment: by instalments, leasing or
 * renting. Then it loads these cars again.
 */
export function useChooseBuyType(priceRange: PriceRange) {
  const dispatch = useAppDispatch();
  const currentBuyType = useAppSelector((state) => state.selectionList.buyType?.[priceRange]);
  return (buyType: BuyType) => {
    logAction('home_byprice_car_detail_click', `구매방법 - ${BUY_TYPES_KOR[buyType]}`);
    // The cars in the store have the prices for the previous choice. Remove them.
    if (currentBuyType !== buyType) dispatch(handlePriceRangeResetAction(priceRange));
    // The saga that loads the cars reads the choice from the store. So store it first.
    dispatch(setPriceRangeBuyType({ key: priceRange, data: buyType }));
    dispatch(handlePriceRangeListLoadAction(priceRange));
  };
}
