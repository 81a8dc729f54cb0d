import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState, StyleSheet, View, type FlatList } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { BUY_REQUEST_CHAT_NOTI_INFO } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { getOpenScreens } from '@/core/navigation/navigation';
import { USER } from '@/core/navigation/routeNames';
import { subscribeToForeground } from '@/core/navigation/subscribeToForeground';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { handleGuestCleanUpAction } from '@/core/session/authSlice';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { getStore, useAppDispatch } from '@/core/state/store';
import { Colors } from '@/core/theme';
import { LoadFailure } from '@/ui/layout/LoadFailure';
import { PagedList } from '@/ui/lists/PagedList';
import { BottomPopup } from '@/ui/modals/BottomPopup';
import { LoadingSpinner } from '@/ui/overlays/LoadingSpinner';

import { FloatingButtons } from './FloatingButtons';
import { EstimateDateGroup, EstimateEmpty, EstimateNotice } from './listParts';
import { handleEstimateRecommendPopupAction } from './myPageSlice';
import { RecommendCarPopup, reportOfferAnswer } from './RecommendCarPopup';
import { SellTooltip, useSellTooltip } from './SellTooltip';
import type { EstimateRequestGroup } from './types';
import { useEstimateListParams } from './useEstimateListParams';
import { useEstimatePages } from './useEstimatePages';
import { useOneClickOffer } from './useOneClickOffer';

/** A link may turn the open box of a member into that of a guest, which shares nothing with it. */
export default function EstimateListScreen() {
  const { isGuest } = useEstimateListParams();
  return <EstimateBox key={String(isGuest)} isGuest={isGuest} />;
}

/** The estimate box: the consultations that a member or a guest has asked for, with their dealers. */
function EstimateBox({ isGuest }: { isGuest: boolean }) {
  const { groups, isLoading, hasFailed, hasMore, reload, loadMore, dropLoad } = useEstimatePages();
  const { offer, isShown: isOfferShown, hide: hideOffer, readMap } = useOneClickOffer(groups);
  const tooltip = useSellTooltip();
  const list = useRef<FlatList<EstimateRequestGroup>>(null);

  function refresh(): void {
    reload();
    void readMap();
    if (!isOfferShown) tooltip.startFadeOutTimer();
  }

  /** The new request, and what comes next, stand at the top. */
  function showNews(): void {
    list.current?.scrollToOffset({ offset: 0, animated: false });
    refresh();
  }

  function closeOffer(): void {
    hideOffer();
    tooltip.showAgain();
    reportOfferAnswer({ action: '괜찮아요' });
  }

  useVisit((isArrival) => {
    // What is under way may be from before the latest request was sent.
    dropLoad();
    if (isArrival) showNews();
    else refresh();
  });

  return (
    <View style={[styles.screen, !!groups?.length && styles.ground]}>
      <View style={styles.area}>
        {!groups?.length && !isLoading && hasFailed && (
          <LoadFailure text="견적을 불러오지 못했습니다." onRetry={refresh} />
        )}
        {groups?.length === 0 && !isLoading && !hasFailed && <EstimateEmpty />}
        {!!groups?.length && (
          <PagedList
            ref={list}
            data={groups}
            keyExtractor={({ date }) => date}
            renderItem={({ item, index }) => (
              <EstimateDateGroup group={item} isFirst={index === 0} isGuest={isGuest} />
            )}
            ListHeaderComponent={EstimateNotice}
            contentContainerStyle={styles.list}
            onRefresh={refresh}
            onEndReachedThreshold={0.05}
            hasMore={hasMore}
            isLoadingMore={hasMore && isLoading}
            onLoadMore={loadMore}
          />
        )}
        {isLoading && (
          <View style={styles.spinner}>
            <LoadingSpinner label="불러오는 중" size="large" />
          </View>
        )}
      </View>
      {!tooltip.isRemoved && <SellTooltip opacity={tooltip.opacity} />}
      <FloatingButtons />
      <BottomPopup isShow={isOfferShown} isHeightAuto handleClose={closeOffer}>
        {offer && <RecommendCarPopup offer={offer} refresh={showNews} handleClose={closeOffer} />}
      </BottomPopup>
    </View>
  );
}

/**
 * Refreshes the box whenever it comes to the front, where it may have news, and ends a guest's session with the visit. A
 * consultation leads back to a box that is open already: that is an arrival too.
 */
function useVisit(onRefresh: (isArrival: boolean) => void): void {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'EstimateList'>();
  const { from, isGuest } = useEstimateListParams();
  const isLoggedIn = useIsLoggedIn();
  const isInFront = useIsScreenFocused();
  const arrivedWith = useRef<object>(undefined);
  const enter = useEffectEvent(() => {
    const isArrival = arrivedWith.current !== params;
    arrivedWith.current = params;
    // A member who has signed in above a guest's box would be answered with the member's own requests. Where the guest's
    // session has ended in another tab, this leads to the guest's login.
    const { guestAccessToken } = getStore().getState().auth;
    if (isArrival || !isGuest || !isLoggedIn || !guestAccessToken) onRefresh(isArrival);
  });

  // Where the member's session has ended, the request leads to the login.
  useEffect(() => {
    if (!isInFront) return undefined;
    // Otherwise the way to the app is the arrival.
    if (AppState.currentState !== 'background') enter();
    return subscribeToForeground(() => enter());
  }, [isInFront, isLoggedIn]);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_mypage_estimate' }, { braze: { from } }),
  );
  useEffect(() => {
    reportView();
    return () => {
      // A consultation can have put one box above another.
      if (!getOpenScreens().some(({ name }) => name === USER)) dispatch(handleGuestCleanUpAction());
      dispatch(handleEstimateRecommendPopupAction(true));
      // My page counts the news here that nobody has seen.
      void queryClient.invalidateQueries({ queryKey: [BUY_REQUEST_CHAT_NOTI_INFO] });
    };
  }, [dispatch]);
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Colors.base.white },
  ground: { backgroundColor: Colors.base.grey100 },
  area: { flex: 1 },
  list: { paddingHorizontal: 16, paddingBottom: 32 },
  spinner: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
});
