import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

import { BUY_TYPES } from '@/cars/buyTypes';
import { handleBuyTypeDataResetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { POPULAR_PRICE_RANGE } from '@/core/navigation/tabRoutes';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { TopTabView } from '@/ui/tabs/TopTabView';

import { handlePriceRangeListLoadAction, handlePriceRangeResetAction } from '../recommendSlice';
import { PriceRangePage } from './PriceRangePage';
import { bucketOfTab, minOfTab, tabOfMin } from './priceTabs';
import { useChooseBuyType } from './useChooseBuyType';

/** `min` is in 만원, and text when it comes from a link. `buyType` is a name such as "LEASE". */
const TABS = POPULAR_PRICE_RANGE.map((tab, index) => ({ ...tab, index }));

/** The whole ranking of each monthly payment. The route's `min` is the shown tab, so the address always names it. */
export default function PriceRangeViewMoreScreen() {
  const navigation = useScreenNavigation<'PriceRangeViewMore'>();
  const dispatch = useAppDispatch();
  const { min, buyType, from } = useRouteParams<'PriceRangeViewMore'>();
  const index = tabOfMin(min);
  const linkedBuyType = Object.entries(BUY_TYPES).find(([name]) => name === buyType)?.[1];
  const chooseBuyType = useChooseBuyType(bucketOfTab(index));

  const showBucket = useEffectEvent(() => {
    dispatch(handlePriceRangeListLoadAction(bucketOfTab(index)));
    sendLogEvent({ braze: 'view_byprice_car' }, { braze: { price: minOfTab(index), from } });
    // A link's way to buy holds for every tab that is opened. Its load replaces the one above.
    if (linkedBuyType) chooseBuyType(linkedBuyType);
  });
  useEffect(() => showBucket(), [index, linkedBuyType]);

  useEffect(
    () => () => {
      dispatch(handleBuyTypeDataResetAction());
      dispatch(handlePriceRangeResetAction());
    },
    [dispatch],
  );

  return (
    <TopTabView
      fontSize="small"
      style={styles.screen}
      routes={TABS}
      currentIndex={index}
      onIndexChange={(next) => navigation.setParams({ min: minOfTab(next) })}
      renderScene={({ route }) => (
        <PriceRangePage tabIndex={route.index} priceRange={bucketOfTab(route.index)} />
      )}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
