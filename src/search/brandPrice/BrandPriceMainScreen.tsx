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
  // If the screen is open already, a navigation to it only changes its parameters. With the new key, React mounts a new
  // page, which starts with its own data.
  return (
    <BrandPricePage key={[idCarBrand, Boolean(isEv), queryParams?.brand_name, focusModelYearId].join()} />
  );
}

/**
 * The content of the screen. The list of models is only mounted when `isStoreReset` is true: before that, the store may
 * still have the models of another price page.
 */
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
  const { isStoreReset, requestPageData } = useBrandPriceData();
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
        {isStoreReset && (
          <BrandModelList isEv={isEv} onFocusScrollPosition={scrollTo} onRetry={requestPageData} />
        )}
      </ScrollToTopScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { ...clipOverflow, flex: 1 },
  top: { marginTop: 16, marginHorizontal: 20 },
});
