import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { BrandLogoButton } from '@/cars/brands/BrandLogoButton';
import {
  handleRecentlyBrandViewLoadAction,
  requestSetRecentlyBrandViewAction,
} from '@/cars/brands/recentlyViewBrandSlice';
import { logAction } from '@/core/analytics/logAction';
import { navigate } from '@/core/navigation/navigation';
import { BRAND_PRICE_MAIN } from '@/core/navigation/routeNames';
import { BRAND_SEARCH_TAB_INDEX } from '@/core/navigation/searchTabs';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { Typography } from '@/ui/text/Typography';

import { ALL_BRANDS, POPULAR_BRANDS, setEmptyBrandArray, type BrandRowItem } from './brandRow';
import { openSearchTab } from '../hotKeys/openHomeTargets';

type Props = {
  /** Has no effect. */
  isShowAll?: boolean;
};

/** A row with the brands that the member has viewed last, or with popular brands. */
export function BrandList(_: Props) {
  const dispatch = useAppDispatch();
  const accessToken = useAppSelector((state) => state.auth.accessToken);
  const loadedBrands = useAppSelector((state) => state.recentlyViewBrand.isRecentlyBrand.recentlyBrandList);

  useEffect(() => {
    if (accessToken) dispatch(handleRecentlyBrandViewLoadAction());
  }, [accessToken, dispatch]);

  const isLoading = accessToken && loadedBrands === null;
  if (isLoading) return null;
  // Empty for guests and new members, and if the brands could not be loaded. Then the row shows popular brands.
  const recentBrands = (accessToken && loadedBrands) || [];
  const hasRecentBrands = recentBrands.length > 0;
  const items = hasRecentBrands ? setEmptyBrandArray(recentBrands) : POPULAR_BRANDS;
  const heading = hasRecentBrands ? '최근 본 브랜드' : '인기 브랜드';

  /** `position` is for the analytics event: 1 for the first brand of the row. */
  function openBrand(item: BrandRowItem, position: number): void {
    // Add a popular brand to the brands that the member has viewed. The recent brands are among them already.
    const addsToViewedBrands = accessToken && !hasRecentBrands;
    if (addsToViewedBrands) dispatch(requestSetRecentlyBrandViewAction(item.id_carbrand));
    const isAll = item === ALL_BRANDS;
    const action = isAll ? `${heading}-전체` : `${heading}-0${position}`;
    logAction('home_popular_brand_click', action);
    if (isAll) {
      openSearchTab(BRAND_SEARCH_TAB_INDEX);
      return;
    }
    navigate(BRAND_PRICE_MAIN, {
      idCarBrand: item.id_carbrand,
      headerName: item.brand,
      isEv: false,
      from: 'home',
    });
  }

  return (
    <View>
      <Typography.H20 role="heading">{heading}</Typography.H20>
      <View style={styles.row}>
        {items.map((item, index) => (
          <BrandLogoButton
            key={item.brand || index}
            idx={index}
            carBrandId={item.id_carbrand}
            uri={item.logo}
            name={item.brand}
            backgroundColor={Colors.base.grey100}
            handleButtonPress={() => openBrand(item, index + 1)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', marginTop: 16 } });
