import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { retryFailedQueries } from '@/core/api/query';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { BrandGrid } from './BrandGrid';
import { useBrandQuery, useFetchBrand } from './brandQueries';
import { BRAND_TYPE, getListByBrandType } from './getListByBrandType';

/** How many grey shapes each grid shows while the brands load: about as many as there are brands. */
const SKELETON_COUNT = { DOMESTIC: 6, IMPORT: 30 };

const NONE_SELECTED: readonly number[] = [];

/** Shows all brands in two grids: one for domestic brands, and one for imported brands. */
export function BrandTypeSections({ onBrandButtonPress }: { onBrandButtonPress: (brandId: number) => void }) {
  const fetchedBrands = useFetchBrand();
  const [shownBrands, setShownBrands] = useState(fetchedBrands);
  // If a later response has no brands, the previous brands stay on the screen.
  const hasNewBrands = fetchedBrands.length > 0 && fetchedBrands !== shownBrands;
  if (hasNewBrands) setShownBrands(fetchedBrands);
  const brandsByType = getListByBrandType(shownBrands);
  const query = useBrandQuery();

  // `BrandGrid` may keep an old function. So give it a function that always calls the latest handler.
  const latestHandler = useRef(onBrandButtonPress);
  useEffect(() => {
    latestHandler.current = onBrandButtonPress;
  });
  const callLatestHandler = (brandId: number) => latestHandler.current(brandId);

  if (query.isError && shownBrands.length === 0) {
    // Retries all failed requests: the other sections of the screen have no retry button.
    return <LoadFailure text="브랜드를 불러오지 못했습니다." onRetry={retryFailedQueries} />;
  }
  return [BRAND_TYPE.DOMESTIC, BRAND_TYPE.IMPORT].map(({ key, title }) => (
    <View key={key} style={styles.section}>
      <BrandGrid
        title={`${title} 브랜드`}
        brandList={brandsByType[key]}
        loadingCount={query.isPending ? SKELETON_COUNT[key] : undefined}
        selectedList={NONE_SELECTED}
        handleButtonPress={callLatestHandler}
      />
    </View>
  ));
}

const styles = StyleSheet.create({ section: { marginHorizontal: 20, marginBottom: 30 } });
