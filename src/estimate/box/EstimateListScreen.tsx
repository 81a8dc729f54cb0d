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
import { SellTooltip, useSellTooltipFadeOut } from './SellTooltip';
import type { EstimateRequestGroup } from './types';
import { useEstimateListParams } from './useEstimateListParams';
import { useEstimatePages } from './useEstimatePages';
import { useOneClickOffer } from './useOneClickOffer';

/** The estimate box: the list of consultations that a member or a guest has requested. */
export default function EstimateListScreen() {
  const { isGuest } = useEstimateListParams();
  // A link can turn the open list of a member into the list of a guest. The new `key` then discards the member's data.
  return <EstimateBox key={String(isGuest)} isGuest={isGuest} />;
}

/** Shows the requested consultations, and sometimes a popup that recommends another car. */
function EstimateBox({ isGuest }: { isGuest: boolean }) {
  const { groups, isLoading, hasFailed, hasMore, reload, loadMore, cancelLoad } = useEstimatePages();
  const { offer, isShown: isOfferShown, hide: hideOffer, loadRecommendations } = useOneClickOffer(groups);
  const tooltip = useSellTooltipFadeOut();
  const list = useRef<FlatList<EstimateRequestGroup>>(null);

  function refresh(): void {
    reload();
    void loadRecommendations();
    if (!isOfferShown) tooltip.startFadeOutTimer();
  }

  /** Reloads the list and scrolls to the top, where a new request appears. */
  function refreshFromTop(): void {
    list.current?.scrollToOffset({ offset: 0, animated: false });
    refresh();
  }

  function closeOffer(): void {
    hideOffer();
    tooltip.restartFadeOut();
    reportOfferAnswer({ action: '괜찮아요' });
  }

  useEstimateBoxVisit((isNewVisit) => {
    // A load that has already started may miss the request that the user has just sent. So cancel it and start again.
    cancelLoad();
    if (isNewVisit) refreshFromTop();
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
        {offer && <RecommendCarPopup offer={offer} refresh={refreshFromTop} handleClose={closeOffer} />}
      </BottomPopup>
    </View>
  );
}

/** Runs when the estimate box closes. */
function cleanUpAfterVisit(dispatch: ReturnType<typeof useAppDispatch>): void {
  // The guest's session ends when the last estimate box closes. Two can be open above each other, if the user has
  // requested a consultation in the first one.
  const isOtherBoxOpen = getOpenScreens().some(({ name }) => name === USER);
  if (!isOtherBoxOpen) dispatch(handleGuestCleanUpAction());
  // The next visit may show the popup with a recommended car again.
  dispatch(handleEstimateRecommendPopupAction(true));
  // My page shows the number of new notifications about the requests. The user has seen them now, so load it again.
  void queryClient.invalidateQueries({ queryKey: [BUY_REQUEST_CHAT_NOTI_INFO] });
}

/**
 * Calls `onRefresh` when the user opens the estimate box, returns to it, or brings the app back to the foreground.
 * `isNewVisit` is true if a link or a button has opened the box, and false if the user has only returned to it.
 */
function useEstimateBoxVisit(onRefresh: (isNewVisit: boolean) => void): void {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'EstimateList'>();
  const { from, isGuest } = useEstimateListParams();
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsScreenFocused();
  const paramsOfLastVisit = useRef<object>(undefined);
  const refresh = useEffectEvent(() => {
    // A link or a button creates a new object with parameters, even if the screen is open already. Going back doesn't.
    const isNewVisit = paramsOfLastVisit.current !== params;
    paramsOfLastVisit.current = params;

    // If a member has signed in meanwhile, a reload would replace the guest's list with the member's requests.
    // Without a guest session, reload all the same: that opens the guest's login.
    const hasGuestSession = Boolean(getStore().getState().auth.guestAccessToken);
    const wouldLoadMemberRequests = isGuest && isLoggedIn && hasGuestSession;
    if (!isNewVisit && wouldLoadMemberRequests) return;
    onRefresh(isNewVisit);
  });

  // This also runs when `isLoggedIn` changes. If a member's session has ended, the refused request opens the login.
  useEffect(() => {
    if (!isFocused) return undefined;
    // If the app is in the background, `subscribeToForeground` refreshes the list later.
    if (AppState.currentState !== 'background') refresh();
    return subscribeToForeground(() => refresh());
  }, [isFocused, isLoggedIn]);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_mypage_estimate' }, { braze: { from } }),
  );
  useEffect(() => {
    reportView();
    return () => cleanUpAfterVisit(dispatch);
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
