/*
 * Shows the cars that the store holds for one price range, below a row that opens the purchase
 * method sheet. The page doesn't start the first load itself: the screen around it does, and the
 * page reads the result from the store. Choosing a method closes the sheet through `closePicker`.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';

import type { PriceRange } from '@/cars/buyTypes';
import { CarList } from '@/cars/list/CarList';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { BottomPopup } from '@/ui/modals/BottomPopup';

import { handlePriceRangeListLoadAction } from '../recommendSlice';
import { BuyTypePicker } from './BuyTypePicker';
import { CarsLoadingOrFailure, CarListNotice } from './ListNotice';
import { PriceRangeHeaderRow } from './PriceRangeHeaderRow';

/** Both are the monthly payment of the cars: `priceRange` in won (200000), and `min` in units of 10,000 won (20). */
type Props = { priceRange: PriceRange; min: number };

/** The full list of popular cars for one monthly payment, and a button to select how to buy them. */
export function PriceRangePage({ priceRange, min }: Props) {
  // Undefined means that no cars are stored yet, so the loading or failure view appears. An empty
  // array is a finished load without cars and shows the notice.
  const list = useAppSelector((state) => state.recommend.priceRanges[priceRange]);
  // The store has one error value for all price ranges. It matters here just while this range has
  // no list.
  const hasFailed = useAppSelector((state) => state.recommend.isPriceRangeListError !== null);
  const dispatch = useAppDispatch();
  const [isPickerShown, setIsPickerShown] = useState(false);
  const closePicker = () => setIsPickerShown(false);

  return (
    <>
      <ScrollView>
        <PriceRangeHeaderRow priceRange={priceRange} onPressSelect={() => setIsPickerShown(true)} />
        {!list && (
          <CarsLoadingOrFailure
            query={{
              isError: hasFailed,
              // Retrying loads this price range again, not the other tabs.
              refetch: () => dispatch(handlePriceRangeListLoadAction(priceRange)),
            }}
          />
        )}
        {list?.length === 0 && <CarListNotice />}
        {!!list?.length && (
          <CarList
            isRankingTag
            isRankingBlock
            isMonthlyPrice
            list={list}
            from="byprice_car"
            eventCategory="home_byprice_car_detail_click"
            eventAction={`[${min}만원] 더보기 > 차량리스트`}
          />
        )}
      </ScrollView>
      <BottomPopup isHeightAuto isShow={isPickerShown} handleClose={closePicker}>
        <BuyTypePicker priceRange={priceRange} handleClose={closePicker} />
      </BottomPopup>
    </>
  );
}
