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

  useEstimateBoxLifecycle((isNewVisit) => {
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
            <LoadingSpinner size="large" />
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

/** Runs when the estimate box (the list of requested consultations) closes. */
function cleanUpAfterEstimateBox(dispatch: ReturnType<typeof useAppDispatch>): void {
  // A second estimate box can be open below this one. The guest's session ends when the last one closes.
  const isOtherBoxOpen = getOpenScreens().some(({ name }) => name === USER);
  if (!isOtherBoxOpen) dispatch(handleGuestCleanUpAction());
  // At the next visit, the popup with a recommended car may appear again.
  dispatch(handleEstimateRecommendPopupAction(true));
  // "My page" shows how many requests have news. The user has seen the news now, so load that number again.
  void queryClient.invalidateQueries({ queryKey: [BUY_REQUEST_CHAT_NOTI_INFO] });
}

/**
 * Calls `onRefresh` when the user opens the estimate box, returns to it, or brings the app back to the foreground.
 * `isNewVisit` is true if a link or a button has opened the box, and false if the user has only returned to it.
 */
function useEstimateBoxLifecycle(onRefresh: (isNewVisit: boolean) => void): void {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'EstimateList'>();
  const { from, isGuest } = useEstimateListParams();
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsScreenFocused();
  const paramsOfLastVisit = useRef<object>(undefined);
  const refresh = useEffectEvent(() => {
    // Each link or button that opens the box creates a new `params` object. When the user goes back to the box,
    // `params` is the same object as before.
    const isNewVisit = paramsOfLastVisit.current !== params;
    paramsOfLastVisit.current = params;

    // The user may have signed in as a member since the guest's list was loaded. The server would now return the
    // member's requests, so the guest's list must stay as it is.
    const hasGuestSession = Boolean(getStore().getState().auth.guestAccessToken);
    const wouldReplaceGuestList = isGuest && isLoggedIn && hasGuestSession;
    if (!isNewVisit && wouldReplaceGuestList) return;
    // If the guest's session has ended, `onRefresh` opens the guest's login.
    onRefresh(isNewVisit);
  });

  // This also runs when `isLoggedIn` changes. If the member's session has ended, the server refuses the reload,
  // and that opens the login.
  useEffect(() => {
    if (!isFocused) return undefined;
    // If the app is in the background, refresh when it returns to the foreground.
    if (AppState.currentState !== 'background') refresh();
    return subscribeToForeground(() => refresh());
  }, [isFocused, isLoggedIn]);

  const reportView = useEffectEvent(() =>
    sendLogEvent({ braze: 'view_mypage_estimate' }, { braze: { from } }),
  );
  useEffect(() => {
    reportView();
    return () => cleanUpAfterEstimateBox(dispatch);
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
