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

/**
 * The list of requested consultations. A link can change the parameters of the open screen, so that a member's list
 * becomes a guest's list. The `key` then mounts a new component, without the member's data.
 */
export default function EstimateListScreen() {
  const { isGuest } = useEstimateListParams();
  return <EstimateBox key={String(isGuest)} isGuest={isGuest} />;
}

/**
 * The estimate box lists the consultations that a member or a guest has requested, and the dealers for each of them.
 */
function EstimateBox({ isGuest }: { isGuest: boolean }) {
  const { groups, isLoading, hasFailed, hasMore, reload, loadMore, cancelLoad } = useEstimatePages();
  const { offer, isShown: isOfferShown, hide: hideOffer, loadRecommendations } = useOneClickOffer(groups);
  const tooltip = useSellTooltip();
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
    tooltip.showAgain();
    reportOfferAnswer({ action: '괜찮아요' });
  }

  useRefreshOnVisit((isNewVisit) => {
    // If the list is already loading, the reply may not contain a request that the user has just sent. Load it again.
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

/**
 * Calls `onRefresh` whenever the screen is focused or the app returns to the foreground. `isNewVisit` is true if the
 * user has opened the screen by a link or a button, and not by going back. A new visit can lead to a screen that is
 * open already, for example after a consultation.
 *
 * When the screen closes, this ends the session of a guest.
 */
function useRefreshOnVisit(onRefresh: (isNewVisit: boolean) => void): void {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'EstimateList'>();
  const { from, isGuest } = useEstimateListParams();
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsScreenFocused();
  const paramsOfLastVisit = useRef<object>(undefined);
  const refresh = useEffectEvent(() => {
    // Every navigation to this screen creates a new object with parameters.
    const isNewVisit = paramsOfLastVisit.current !== params;
    paramsOfLastVisit.current = params;

    // A member may have signed in while another screen covered a guest's list. A reload would then return the member's
    // requests, so the guest's list stays as it is. But if the guest's session has ended, for example in another
    // browser tab, the reload is needed, because it opens the guest's login.
    const hasGuestSession = Boolean(getStore().getState().auth.guestAccessToken);
    const wouldLoadMemberRequests = isGuest && isLoggedIn && hasGuestSession;
    if (!isNewVisit && wouldLoadMemberRequests) return;
    onRefresh(isNewVisit);
  });

  // `isLoggedIn` is a dependency because the list must also reload when a member's session ends: the server refuses the
  // request, and that opens the login.
  useEffect(() => {
    if (!isFocused) return undefined;
    // In the background, wait until the user returns to the app.
    if (AppState.currentState !== 'background') refresh();
    return subscribeToForeground(() => refresh());
  }, [isFocused, isLoggedIn]);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_mypage_estimate' }, { braze: { from } }),
  );
  useEffect(() => {
    reportView();
    return () => {
      // Two estimate boxes can be open, if the user has requested a consultation from the first one. The guest's
      // session ends when the last one closes.
      if (!getOpenScreens().some(({ name }) => name === USER)) dispatch(handleGuestCleanUpAction());
      dispatch(handleEstimateRecommendPopupAction(true));
      // My page shows the number of new notifications about the requests. The user has seen them here, so that number
      // is outdated.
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
