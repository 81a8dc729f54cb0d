import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { retryFailedQueries } from '@/core/api/query';
import { LoadFailure } from '@/ui/layout/LoadFailure';

import { BrandGrid } from './BrandGrid';
import { useBrandQuery, useFetchBrand } from './brandQueries';
import { BRAND_TYPE, getListByBrandType } from './getListByBrandType';

/** About as many as there are: what lies below should not jump when they come. */
const USUAL_COUNT = { DOMESTIC: 6, IMPORT: 30 };

const NONE_SELECTED: readonly number[] = [];

/** The domestic and the imported brands, each under its title. */
export function BrandTypeSections({ onBrandButtonPress }: { onBrandButtonPress: (brandId: number) => void }) {
  // An empty or failed reply after a good one leaves the brands where they are.
  const fetched = useFetchBrand();
  const [brands, setBrands] = useState(fetched);
  if (fetched.length > 0 && fetched !== brands) setBrands(fetched);
  const groups = getListByBrandType(brands);
  const query = useBrandQuery();

  // A grid keeps its first handler, while the host's changes: after a sign-in, for one.
  const latestHandler = useRef(onBrandButtonPress);
  useEffect(() => {
    latestHandler.current = onBrandButtonPress;
  });
  const press = (brandId: number) => latestHandler.current(brandId);

  if (query.isError && brands.length === 0) {
    // Other sections of the screen may have failed too, and have no button of their own.
    return <LoadFailure text="브랜드를 불러오지 못했습니다." onRetry={retryFailedQueries} />;
  }
  return [BRAND_TYPE.DOMESTIC, BRAND_TYPE.IMPORT].map(({ key, title }) => (
    <View key={key} style={styles.section}>
      <BrandGrid
        title={`${title} 브랜드`}
        brandList={groups[key]}
        loadingCount={query.isPending ? USUAL_COUNT[key] : undefined}
        selectedList={NONE_SELECTED}
        handleButtonPress={press}
      />
    </View>
  ));
}

const styles = StyleSheet.create({ section: { marginHorizontal: 20, marginBottom: 30 } });
