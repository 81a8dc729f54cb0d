import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { BrandGrid } from '@/cars/brands/BrandGrid';
import { BrandTypeSections } from '@/cars/brands/BrandTypeSections';
import { handleRecentlyBrandViewLoadAction } from '@/cars/brands/recentlyViewBrandSlice';
import { isWeb } from '@/core/config/platformFlags';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { useOpenBrand } from '../useOpenBrand';
import { SpecialCarBrandGrid } from './SpecialCarBrandGrid';
import { ThemeRows } from './ThemeRows';

const NONE_SELECTED: readonly number[] = [];
/** Most members have some: the brands below should not jump when they come. */
const USUAL_COUNT = 5;

export function BrandSearchLanding() {
  const dispatch = useAppDispatch();
  const accessToken = useAppSelector(({ auth }) => auth.accessToken);
  const recent = useAppSelector(
    ({ recentlyViewBrand }) => recentlyViewBrand.isRecentlyBrand.recentlyBrandList,
  );
  const loadingCount = recent === null ? USUAL_COUNT : undefined;
  const openBrand = useOpenBrand('brand_search');

  useEffect(() => {
    if (accessToken) dispatch(handleRecentlyBrandViewLoadAction());
  }, [accessToken, dispatch]);

  return (
    <ScrollView showsVerticalScrollIndicator={!isWeb}>
      <ThemeRows />
      {Boolean(accessToken && (loadingCount || recent?.length)) && (
        <View style={styles.recent}>
          <BrandGrid
            title="최근 본 브랜드"
            brandList={recent}
            loadingCount={loadingCount}
            selectedList={NONE_SELECTED}
            handleButtonPress={openBrand}
          />
        </View>
      )}
      <BrandTypeSections onBrandButtonPress={openBrand} />
      <SpecialCarBrandGrid />
    </ScrollView>
  );
}

const styles = StyleSheet.create({ recent: { marginHorizontal: 20, marginBottom: 30 } });
