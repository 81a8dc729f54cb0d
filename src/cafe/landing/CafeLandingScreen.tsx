import { useEffect, useEffectEvent } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { retryFailedQueries } from '@/core/api/query';
import { navigate, openLogin } from '@/core/navigation/navigation';
import { CAFE, CAFE_DETAIL } from '@/core/navigation/routeNames';
import { useRefreshOnScreenFocus } from '@/core/navigation/useRefreshOnFocus';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { setLocalStorageValue } from '@/core/state/storage';
import { useAppSelector } from '@/core/state/store';
import { ListTopAdBanner } from '@/integrations/ads/ListTopAdBanner';
import { useLoadAds } from '@/integrations/ads/useLoadAds';
import { device } from '@/platform/device';
import type { CafeListItem } from '@/posts/forums';
import { CommunityListSkeleton } from '@/posts/lists/CommunityListSkeleton';
import { useRefetch } from '@/posts/lists/useRefetch';
import { LoadingOrFailure } from '@/ui/layout/LoadingOrFailure';
import { VoidSpace } from '@/ui/layout/Placeholders';
import { SectionDivider } from '@/ui/layout/SectionDivider';

import { openCafeCreateNotice } from './CafeCreateNotice';
import { CafeHotPostList } from './CafeHotPostList';
import { MyCafePreview } from './MyCafePreview';
import { SectionHeading } from './SectionHeading';
import { logCafeAction } from '../cafeEvents';
import { useFetchCafeHotPosts, useFetchPopularCafes, useFetchMyCafePreview } from '../cafeQueries';
import { InfiniteFeedList } from '../InfiniteFeedList';
import { CafeRow } from '../rows/CafeRow';

const AD_PLACE = {
  key: 'cafeListTop',
  locationPage: 'cafe',
  locationTag1: 'top',
  locationTag2: 'rolling',
} as const;

const POPULAR_HEADING = <SectionHeading title="카페 인기순" />;

function openPopularCafe({ id }: CafeListItem): void {
  navigate(CAFE, { screen: CAFE_DETAIL, params: { forumId: id, from: 'community_landing' } });
  logCafeAction('popular_cafe_detail_click', '카페 상세 클릭');
}

export default function CafeLandingScreen() {
  const { from } = useRouteParams<'CafeLanding'>();
  const isLoggedIn = useIsLoggedIn();
  const hasAds = useAppSelector(({ ads }) => !!ads.cafeListTop.adsData?.length);
  useLoadAds(hasAds ? null : { ...AD_PLACE, version: device.osVersion });

  const logVisit = useEffectEvent(() => logAction('view_cafe_landing', '카페 진입', { from }));
  useEffect(() => logVisit(), []);

  const joinedCafes = useFetchMyCafePreview();
  const hotPosts = useFetchCafeHotPosts();
  const popularCafes = useFetchPopularCafes();
  useRefreshOnScreenFocus(joinedCafes.refetch, isLoggedIn);
  useRefreshOnScreenFocus(hotPosts.refetch);
  useRefreshOnScreenFocus(popularCafes.refetch);

  const { isRefetching, onRefetch } = useRefetch(() => {
    if (isLoggedIn) void joinedCafes.refetch();
    const [cafes, posts] = [popularCafes.refetch(), hotPosts.refetch()];
    return isLoggedIn ? cafes : Promise.all([cafes, posts]);
  });

  /** Opens the rules for new cafes. Guests have to log in first. */
  function handleCreateCafePress(): void {
    if (isLoggedIn) openCafeCreateNotice();
    else openLogin({ from: 'cafe_landing' });
    void setLocalStorageValue('isCafeCreateButtonPressed', true);
    logCafeAction('cafe_create_click', '카페 만들기 버튼');
  }

  return (
    <InfiniteFeedList
      data={popularCafes.data}
      renderItem={({ item, index }) => (
        <>
          {index === 0 && POPULAR_HEADING}
          <CafeRow item={item} from="popular_cafe" onPressItem={openPopularCafe} />
        </>
      )}
      header={
        <>
          <ListTopAdBanner target="cafeListTop" bannerFrom="cafe" />
          {(joinedCafes.data || !joinedCafes.isError) && (
            <>
              <MyCafePreview reply={joinedCafes.data} />
              <SectionDivider />
            </>
          )}
          {(hotPosts.data || hotPosts.isPending) && (
            <>
              <CafeHotPostList posts={hotPosts.data?.data} />
              <SectionDivider />
            </>
          )}
        </>
      }
      ListEmptyComponent={
        popularCafes.data ? undefined : (
          <LoadingOrFailure
            query={{ isError: popularCafes.isError, refetch: retryFailedQueries }}
            failureText="카페를 불러오지 못했습니다."
            placeholder={
              <>
                {POPULAR_HEADING}
                <CommunityListSkeleton type="forum" />
              </>
            }
          />
        )
      }
      ListFooterComponent={<VoidSpace height={80} />}
      hasMore={popularCafes.hasNextPage}
      // Also true while the visible pages are refetched. The list then waits before it requests the next page.
      isLoadingMore={popularCafes.hasNextPage && popularCafes.isFetching}
      onLoadMore={() => void popularCafes.fetchNextPage()}
      isRefreshing={isRefetching}
      onRefresh={() => void onRefetch()}
      onPressWriteButton={handleCreateCafePress}
    />
  );
}
