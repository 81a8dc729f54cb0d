import { useRef } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppSelector } from '@/core/state/store';
import { ScreenHeader } from '@/ui/headers/ScreenHeader';
import { clipOverflow } from '@/ui/layout/clipped';
import { SectionDivider } from '@/ui/layout/SectionDivider';
import { ScrollToTopScrollView } from '@/ui/scroll/ScrollToTopScrollView';

import { AudiCertifiedCarBanner } from './AudiCertifiedCarBanner';
import { BrandModelList } from './BrandModelList';
import { BrandNoticeCard } from './BrandNoticeCard';
import { BrandRegionSelector } from './BrandRegionSelector';
import { PopularTop3List } from './PopularTop3List';
import { useBrandPriceData } from './useBrandPriceData';

/** The prices of one brand or, with `isEv`, those of all electric cars in a region. */
export default function BrandPriceMainScreen() {
  const { idCarBrand, isEv, queryParams, focusModelYearId } = useRouteParams<'BrandPriceMain'>();
  // If the user opens another brand while this screen is open, only the parameters of the screen change. The new key
  // then replaces the page, so that it starts with its own data.
  return (
    <BrandPricePage key={[idCarBrand, Boolean(isEv), queryParams?.brand_name, focusModelYearId].join()} />
  );
}

function BrandPricePage() {
  const { idCarBrand, headerName, isEv = false } = useRouteParams<'BrandPriceMain'>();
  const { brandMonthlyNoticeData: notice, isBrandMonthlyNoticeError: noticeError } = useAppSelector(
    ({ brandSearch }) => brandSearch.isBrandMonthlyNotice,
  );
  const popularCarsError = useAppSelector(({ brandSearch }) =>
    isEv
      ? brandSearch.isPopularEvBrandList.isPopularEvBrandListError
      : brandSearch.isPopularBrandList.isPopularBrandListError,
  );
  const scrollView = useRef<ScrollViewInstance>(null);
  const { isStoreReset, loadPricesIntoStore } = useBrandPriceData();
  const scrollTo = (y = 0) => scrollView.current?.scrollTo({ y, animated: true });

  return (
    <View style={styles.screen}>
      <ScrollToTopScrollView scrollRef={scrollView} stickyHeaderIndices={[0]}>
        <ScreenHeader title={headerName} />
        <View style={styles.top}>
          {isEv && <BrandRegionSelector />}
          {!isEv && !noticeError && (
            <BrandNoticeCard
              brandLogoUrl={notice.logo}
              brandMessage={notice.message}
              estimateCount={notice.request_message}
            />
          )}
        </View>
        {!popularCarsError && <PopularTop3List isEv={isEv} />}
        {!isEv && <AudiCertifiedCarBanner brandId={idCarBrand} />}
        {!popularCarsError && <SectionDivider />}
        {/* Before the reset, the store may still have the models of another price page. */}
        {isStoreReset && (
          <BrandModelList isEv={isEv} onFocusScrollPosition={scrollTo} onRetry={loadPricesIntoStore} />
        )}
      </ScrollToTopScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...clipOverflow, flex: 1 },
  top: { marginTop: 16, marginHorizontal: 20 },
});
