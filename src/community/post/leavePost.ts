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

/** The community tab becomes the only screen. */
export function resetToCommunity(params: { tabType: string; isBlock?: boolean }): void {
  const tab = { name: TAB_COMMUNITY, params: { screen: COMMUNITY, params: { from: FROM_POST, ...params } } };
  navigationDispatch(CommonActions.reset({ routes: [{ name: MAIN, state: { routes: [tab] } }] }));
}

/** One step back. From a post that a link opened as the only screen, to a tab of the community. */
export function useLeavePost(): (tabType?: string) => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  return (tabType = 'all') => {
    if (navigation.canGoBack()) navigation.goBack();
    else resetToCommunity({ tabType });
  };
}

const LANDINGS = {
  hot: ['view_topic_hot', 'HOT글 탭'],
  all: ['view_topic_all', '전체 탭'],
} as const;

/** Takes over the back key and follows the back gesture. Returns the same step for the header's arrow. */
export function useBackRoutine(board: BoardKind | undefined): () => void {
  const navigation = useScreenNavigation<'CommunityDetail'>();
  const { from, onGoBack } = useRouteParams<'CommunityDetail'>();

  function announce(): void {
    sendPostEvent('back', board);
    // A link can carry any parameter, as text.
    if (from?.includes('related_article_list') && typeof onGoBack === 'function') onGoBack();
  }

  function goBack(): void {
    announce();
    if (navigation.canGoBack()) {
      navigation.goBack();
      return;
    }
    const isHot = getStore().getState().orvik.variable.community?.detail?.backToHotTab?.enabled;
    const tabType = isHot ? 'hot' : 'all';
    resetToCommunity({ tabType, isBlock: false });
    const [event, action] = LANDINGS[tabType];
    logAction(event, action, { screen: 'comm', from: 'back' });
  }

  // At a start by link the app's own listener is the newer one, until the post has come and names its board.
  useHardwareBack(() => {
    goBack();
    return true;
  }, board);

  // The navigator takes the step itself. A swipe that springs back ends too, but does not close the screen.
  const endSwipe = useEffectEvent(announce);
  useEffect(() => {
    let isClosing = false;
    const removers = [
      navigation.addListener('transitionStart', ({ data }) => {
        isClosing = data.closing;
      }),
      navigation.addListener('gestureEnd', () => isClosing && endSwipe()),
    ];
    return () => removers.forEach((remove) => remove());
  }, [navigation]);

  return goBack;
}
