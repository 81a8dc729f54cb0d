/*
 * Puts the brand lists and theme links on one scrolling page, and adds the recently viewed brands
 * for a user with an access token. These brands come from the store: an effect dispatches their
 * loading, and the section changes from placeholders to brands, or disappears if there are none.
 * The brand buttons share the handler `openBrand`.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { BrandGrid } from '@/cars/brands/BrandGrid';
import { BrandTypeSections } from '@/cars/brands/BrandTypeSections';
import { handleRecentlyBrandViewLoadAction } from '@/cars/brands/recentlyViewBrandSlice';
import { isWeb } from '@/core/config/platformFlags';
import { useAppDispatch, useAppSelector } from '@/core/state/store';

import { useOpenBrand } from '../useOpenBrand';
import { CarThemeLinks } from './CarThemeLinks';
import { SpecialCarBrandGrid } from './SpecialCarBrandGrid';

/**
 * Defined once outside the component, so the grid gets the same array on each render instead of a
 * new empty one.
 */
const NO_SELECTED_BRANDS: readonly number[] = [];
/**
 * The number of placeholders while the recently viewed brands load. They keep space, so that the content below doesn't
 * move later.
 */
const PLACEHOLDER_COUNT = 5;

/** The first page of the search tab: all brands, and links to special cars. */
export function BrandSearchLanding() {
  const dispatch = useAppDispatch();
  const accessToken = useAppSelector(({ auth }) => auth.accessToken);
  const recentBrands = useAppSelector(
    ({ recentlyViewBrand }) => recentlyViewBrand.isRecentlyBrand.recentlyBrandList,
  );
  // Null means "not loaded yet" and differs from an empty list: null shows five placeholders,
  // while `[]` removes the section.
  const isLoading = recentBrands === null;
  const hasRecentBrands = isLoading || Boolean(recentBrands?.length);
  const openBrand = useOpenBrand('brand_search');

  // Runs on mount and again when the token changes, so a login while the page is open loads the
  // brands. Without a token, nothing is requested.
  useEffect(() => {
    if (accessToken) dispatch(handleRecentlyBrandViewLoadAction());
  }, [accessToken, dispatch]);

  return (
    <ScrollView showsVerticalScrollIndicator={!isWeb}>
      <CarThemeLinks />
      {Boolean(accessToken) && hasRecentBrands && (
        <View style={styles.recent}>
          <BrandGrid
            title="최근 본 브랜드"
            brandList={recentBrands}
            loadingCount={isLoading ? PLACEHOLDER_COUNT : undefined}
            selectedList={NO_SELECTED_BRANDS}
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
