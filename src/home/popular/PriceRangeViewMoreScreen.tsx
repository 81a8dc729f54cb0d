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
import { POPULAR_PRICE_RANGE, findPriceTab } from './priceTabs';
import { useChooseBuyType } from './useChooseBuyType';

/**
 * The whole ranking of each monthly payment. The route's `min` is the shown tab, so the address always names it.
 * `buyType` is a name such as "LEASE".
 */
export default function PriceRangeViewMoreScreen() {
  const navigation = useScreenNavigation<'PriceRangeViewMore'>();
  const dispatch = useAppDispatch();
  const { buyType, from, ...route } = useRouteParams<'PriceRangeViewMore'>();
  const tab = findPriceTab(route.min);
  const { priceRange, min } = tab;
  const linkedBuyType = Object.entries(BUY_TYPES).find(([name]) => name === buyType)?.[1];
  const chooseBuyType = useChooseBuyType(priceRange);

  const showBucket = useEffectEvent(() => {
    sendLogEvent({ braze: 'view_byprice_car' }, { braze: { price: min, from } });
    // A link's way to buy holds for every tab that is opened.
    if (linkedBuyType) chooseBuyType(linkedBuyType);
    else dispatch(handlePriceRangeListLoadAction(priceRange));
  });
  const ownsPrices = useOwnsSharedState('priceRanges');
  useEffect(() => {
    if (ownsPrices) showBucket();
  }, [priceRange, linkedBuyType, ownsPrices]);

  const clearPrices = useEffectEvent(() => {
    // Otherwise another ranking shows them.
    if (!ownsPrices) return;
    dispatch(handleBuyTypeDataResetAction());
    dispatch(handlePriceRangeResetAction());
  });
  useEffect(() => () => clearPrices(), []);

  return (
    <TopTabView
      fontSize="small"
      style={styles.screen}
      routes={POPULAR_PRICE_RANGE}
      currentIndex={POPULAR_PRICE_RANGE.indexOf(tab)}
      onIndexChange={(next) => navigation.setParams({ min: POPULAR_PRICE_RANGE[next]?.min })}
      renderScene={({ route: shown }) => <PriceRangePage priceRange={shown.priceRange} min={shown.min} />}
    />
  );
}

const styles = StyleSheet.create({ screen: { backgroundColor: Colors.base.white } });
