import { CommonActions } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { navigationDispatch } from '@/core/navigation/navigation';
import { COMMUNITY, MAIN, TAB_COMMUNITY } from '@/core/navigation/routeNames';
import { useHardwareBack } from '@/core/navigation/useHardwareBack';
import { useRouteParams, useScreenNavigation } from '@/core/navigation/useRouteParams';
import { getStore } from '@/core/state/store';
import type { BoardKind } from '@/posts/postFacts';

import { sendPostEvent } from './postEvents';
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
 * Returns a function that goes back to the previous screen. If there is none, because a link has opened the post, the
 * function opens the tab `tabType` of the community.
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

/** Handles Android's back key and the swipe back on iOS. Returns the function for the back button in the header. */
export function usePostBackHandler(board: BoardKind | undefined): () => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const { from, onGoBack } = useRouteParams<'CommunityDetail'>();

  function logAndReloadPreviousPost(): void {
    sendPostEvent('back', board);
    const wasOpenedFromOtherPost = from?.includes('related_article_list');
    // `onGoBack` reloads the other post. After a link with wrong parameters, it may not be a function.
    if (wasOpenedFromOtherPost && typeof onGoBack === 'function') onGoBack();
  }

  function goBack(): void {
    logAndReloadPreviousPost();
    if (navigation.canGoBack()) {
      navigation.goBack();
      return;
    }
    // A link has opened the post, and there is no previous screen.
    const opensHotTab = getStore().getState().orvik.variable.community?.detail?.backToHotTab?.enabled;
    const tabType = opensHotTab ? 'hot' : 'all';
    resetToCommunity({ tabType, isBlock: false });
    const [event, action] = TAB_VIEW_EVENTS[tabType];
    logAction(event, action, { screen: 'comm', from: 'back' });
  }

  // The back key calls the handler that was added last. If a link has started the app, that is a handler of React
  // Navigation. So add this handler again when the post has loaded, which changes `board`.
  useHardwareBack(() => {
    goBack();
    return true;
  }, board);

  // After a swipe, the navigator closes the screen itself, without `goBack`.
  const handleSwipeBack = useEffectEvent(logAndReloadPreviousPost);
  useEffect(() => {
    let isClosing = false;
    const removers = [
      navigation.addListener('transitionStart', ({ data }) => {
        isClosing = data.closing;
      }),
      navigation.addListener('gestureEnd', () => {
        // If this is false, the user has cancelled the swipe.
        if (isClosing) handleSwipeBack();
      }),
    ];
    return () => removers.forEach((remove) => remove());
  }, [navigation]);

  return goBack;
}
