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

/** The full lists of popular cars, with a tab for each monthly payment. */
export default function PriceRangeViewMoreScreen() {
  const navigation = useScreenNavigation<'PriceRangeViewMore'>();
  const dispatch = useAppDispatch();
  // `min` is the selected tab. As a route parameter, it is also part of the page's address.
  const { min: requestedMin, buyType, from } = useRouteParams<'PriceRangeViewMore'>();
  const tab = findPriceTabOrFirst(requestedMin);
  const { priceRange, min } = tab;
  // A link can also contain a purchase method, such as "LEASE".
  const linkedBuyType = Object.entries(BUY_TYPES).find(([name]) => name === buyType)?.[1];
  const chooseBuyType = useChooseBuyType(priceRange);

  const loadSelectedTab = useEffectEvent(() => {
    sendLogEvent({ braze: 'view_byprice_car' }, { braze: { price: min, from } });
    // The purchase method in the link applies to each tab that the user opens.
    if (linkedBuyType) chooseBuyType(linkedBuyType);
    else dispatch(handlePriceRangeListLoadAction(priceRange));
  });
  // This screen can be open twice, one above the other. The store contains only the cars of the one that was focused
  // last. When the user returns to the other one, load its cars again.
  const ownsCarsInStore = useOwnsSharedState('priceRanges');
  useEffect(() => {
    if (ownsCarsInStore) loadSelectedTab();
  }, [priceRange, linkedBuyType, ownsCarsInStore]);

  const clearCarsInStore = useEffectEvent(() => {
    if (!ownsCarsInStore) return; // The cars in the store belong to another screen, which still needs them.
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
