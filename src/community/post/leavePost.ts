import { CommonActions } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { navigationDispatch } from '@/core/navigation/navigation';
import { COMMUNITY, MAIN, TAB_COMMUNITY } from '@/core/navigation/routeNames';
import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { getStore } from '@/core/state/store';
import type { BoardKind } from '@/posts/postFacts';

import { logPostTap } from './postEvents';
import { FROM_POST } from './useRequireLogin';

/**
 * Closes all screens and opens the community. Set `isBlock` if the user has just blocked a member, so that the
 * community reloads without this member's posts.
 */
export function resetToCommunity(params: { tabType: string; isBlock?: boolean }): void {
  const tab = { name: TAB_COMMUNITY, params: { screen: COMMUNITY, params: { from: FROM_POST, ...params } } };
  navigationDispatch(CommonActions.reset({ routes: [{ name: MAIN, state: { routes: [tab] } }] }));
}

/**
 * Returns a function that goes back to the previous screen. After a link, there may be no previous screen. The function
 * then opens the community, with the tab `tabType`.
 */
export function useLeavePost(): (tabType?: string) => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  return (tabType = 'all') => {
    if (navigation.canGoBack()) navigation.goBack();
    else resetToCommunity({ tabType });
  };
}

/** The event and the action that are logged when the back button opens a tab of the community. */
const TAB_VIEW_EVENTS = {
  hot: ['view_topic_hot', 'HOT글 탭'],
  all: ['view_topic_all', '전체 탭'],
} as const;

type PostNavigation = ReturnType<typeof useScreenNavigation<'CommunityDetail'>>;

/** Calls `onSwipeBack` when the user has closed the post with a swipe. The navigator itself goes back then. */
function useOnSwipeBack(navigation: PostNavigation, onSwipeBack: () => void): void {
  const handleSwipeBack = useEffectEvent(onSwipeBack);
  useEffect(() => {
    let isClosing = false;
    const removers = [
      navigation.addListener('transitionStart', ({ data }) => {
        isClosing = data.closing;
      }),
      navigation.addListener('gestureEnd', () => {
        // After a cancelled swipe, `isClosing` is false.
        if (isClosing) handleSwipeBack();
      }),
    ];
    return () => removers.forEach((remove) => remove());
  }, [navigation]);
}

/** For a post without a previous screen, because a link has opened it: opens the community instead. */
function openCommunityInstead(): void {
  const opensHotTab = getStore().getState().orvik.variable.community?.detail?.backToHotTab?.enabled;
  const tabType = opensHotTab ? 'hot' : 'all';
  resetToCommunity({ tabType, isBlock: false });
  const [event, action] = TAB_VIEW_EVENTS[tabType];
  logAction(event, action, { screen: 'comm', from: 'back' });
}

/** Handles Android's back key and the swipe back on iOS. Returns the function for the back button in the header. */
export function usePostBackHandler(board: BoardKind | undefined): () => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const { from, onGoBack } = useRouteParams<'CommunityDetail'>();

  function logAndReloadPreviousPost(): void {
    logPostTap('back', board);
    const wasOpenedFromOtherPost = from?.includes('related_article_list');
    // `onGoBack` reloads the other post. A link can contain a wrong `onGoBack`, which is no function.
    if (wasOpenedFromOtherPost && typeof onGoBack === 'function') onGoBack();
  }

  function goBack(): void {
    logAndReloadPreviousPost();
    if (navigation.canGoBack()) navigation.goBack();
    else openCommunityInstead();
  }

  // The back key calls only the handler that was added last. If a link has started the app, React Navigation adds
  // its handler after this one. So this handler is added again when `board` changes, which happens when the post
  // has loaded.
  useHardwareBack(() => {
    goBack();
    return true;
  }, board);

  useOnSwipeBack(navigation, logAndReloadPreviousPost);

  return goBack;
}
