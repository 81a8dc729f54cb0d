import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

import { BUY_TYPES } from '@/cars/buyTypes';
import { handleBuyTypeDataResetAction } from '@/cars/selectionListSlice';
import { sendLogEvent } from '@/core/analytics/eventLog';
import { useOwnsSharedState } from '@/core/navigation/useOwnsSharedState';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { TopTabView } from '@/ui/tabs/TopTabView';

import { handlePriceRangeListLoadAction, handlePriceRangeResetAction } from '../recommendSlice';
import { PriceRangePage } from './PriceRangePage';
import { POPULAR_PRICE_RANGE, findPriceTabOrFirst } from './priceTabs';
import { useChooseBuyType } from './useChooseBuyType';

/**
 * The full lists of popular cars, with a tab for each monthly payment. The selected tab is in the route parameter
 * `min`, so that it is also part of the page's address. A link can also contain a purchase method as `buyType`, such as
 * "LEASE".
 */
export default function PriceRangeViewMoreScreen() {
  const navigation = useScreenNavigation<'PriceRangeViewMore'>();
  const dispatch = useAppDispatch();
  const { min: requestedMin, buyType, from } = useRouteParams<'PriceRangeViewMore'>();
  const tab = findPriceTabOrFirst(requestedMin);
  const { priceRange, min } = tab;
  const linkedBuyType = Object.entries(BUY_TYPES).find(([name]) => name === buyType)?.[1];
  const chooseBuyType = useChooseBuyType(priceRange);

  const loadSelectedTab = useEffectEvent(() => {
    sendLogEvent({ braze: 'view_byprice_car' }, { braze: { price: min, from } });
    // The purchase method in the link applies to each tab that the user opens.
    if (linkedBuyType) chooseBuyType(linkedBuyType);
    else dispatch(handlePriceRangeListLoadAction(priceRange));
  });
  // This screen may be open twice, but the store has the cars for only one of them: the one that was focused last.
  const ownsPrices = useOwnsSharedState('priceRanges');
  useEffect(() => {
    if (ownsPrices) loadSelectedTab();
  }, [priceRange, linkedBuyType, ownsPrices]);

  const clearCarsInStore = useEffectEvent(() => {
    // If the cars in the store belong to another screen, they must stay.
    if (!ownsPrices) return;
    dispatch(handleBuyTypeDataResetAction());
    dispatch(handlePriceRangeResetAction());
  });
  useEffect(() => () => clearCarsInStore(), []);

  return (
    <TopTabView
      fontSize="small"
      style={styles.screen}
      routes={POPULAR_PRICE_RANGE}
      currentIndex={POPULAR_PRICE_RANGE.indexOf(tab)}
      onIndexChange={(next) => navigation.setParams({ min: POPULAR_PRICE_RANGE[next]?.min })}
      renderScene={({ route }) => <PriceRangePage priceRange={route.priceRange} min={route.min} />}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
