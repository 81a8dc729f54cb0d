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
 * Closes all screens, and opens the community tab as the only one. Set `isBlock` if the user has just blocked somebody:
 * the community then reloads, without the posts of that member.
 */
export function resetToCommunity(params: { tabType: string; isBlock?: boolean }): void {
  const tab = { name: TAB_COMMUNITY, params: { screen: COMMUNITY, params: { from: FROM_POST, ...params } } };
  navigationDispatch(CommonActions.reset({ routes: [{ name: MAIN, state: { routes: [tab] } }] }));
}

/**
 * Returns a function that goes back to the previous screen. If a link has opened the post as the only screen, the
 * function opens the tab `tabType` of the community instead.
 */
export function useLeavePost(): (tabType?: string) => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  return (tabType = 'all') => {
    if (navigation.canGoBack()) navigation.goBack();
    else resetToCommunity({ tabType });
  };
}

/** The back button can open one of these tabs of the community. This event and this action are logged then. */
const TAB_VIEW_EVENTS = {
  hot: ['view_topic_hot', 'HOT글 탭'],
  all: ['view_topic_all', '전체 탭'],
} as const;

/**
 * Handles Android's back key and the swipe of iOS on the screen of a post. Returns the function for the third way to go
 * back, the back button in the header.
 */
export function usePostBackHandler(board: BoardKind | undefined): () => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const { from, onGoBack } = useRouteParams<'CommunityDetail'>();

  /** If the post was opened from a list below another post, `onGoBack` reloads that other post. */
  function logAndReloadPostBelow(): void {
    sendPostEvent('back', board);
    const isFromRelatedPost = from?.includes('related_article_list');
    // A link can set `onGoBack` to a text, because it can contain any parameter.
    if (isFromRelatedPost && typeof onGoBack === 'function') onGoBack();
  }

  /** Goes back. If a link has opened the post as the only screen, opens the community instead. */
  function goBack(): void {
    logAndReloadPostBelow();
    if (navigation.canGoBack()) {
      navigation.goBack();
      return;
    }
    const opensHotTab = getStore().getState().orvik.variable.community?.detail?.backToHotTab?.enabled;
    const tabType = opensHotTab ? 'hot' : 'all';
    resetToCommunity({ tabType, isBlock: false });
    const [event, action] = TAB_VIEW_EVENTS[tabType];
    logAction(event, action, { screen: 'comm', from: 'back' });
  }

  // The back key calls the newest handler first. If a link has started the app, React Navigation adds its own handler
  // after this one. But when the post has loaded, `board` changes. Then this handler is added again, and is the newest.
  useHardwareBack(() => {
    goBack();
    return true;
  }, board);

  // After a swipe, the navigator goes back without calling `goBack`. The event `gestureEnd` also occurs if the user has
  // cancelled the swipe. In that case, the last transition does not close the screen.
  const handleSwipeBack = useEffectEvent(logAndReloadPostBelow);
  useEffect(() => {
    let isClosing = false;
    const removers = [
      navigation.addListener('transitionStart', ({ data }) => {
        isClosing = data.closing;
      }),
      navigation.addListener('gestureEnd', () => {
        if (isClosing) handleSwipeBack();
      }),
    ];
    return () => removers.forEach((remove) => remove());
  }, [navigation]);

  return goBack;
}
