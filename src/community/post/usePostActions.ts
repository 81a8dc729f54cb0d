import { useEffect, useEffectEvent, useRef, useState } from 'react';

import type { CarTagTarget } from '@/cars/cards/CarTagItem';
import { logAction } from '@/core/analytics/logAction';
import { queryClient } from '@/core/api/query';
import { CAR_STATUS_TYPE, COMMUNITY_TOPIC_EVENT_NAME, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { getRootState, navigate, pushUnlessFocused } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import * as routes from '@/core/navigation/routeNames';
import type { CommunityDetailParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { changeCount, getBoardKind, isSamePost } from '@/posts/postFacts';
import { likePostAction } from '@/posts/reactionWorkers';
import type { CommunityPostSummary, InfinitePage } from '@/posts/types';
import { Toast } from '@/ui/overlays/Toast';

import { getRelatedListLabel, logPostTap } from './postEvents';
import { FROM_POST, useRequireLogin } from './useRequireLogin';
import type { ShownPost } from './useShownPost';

export type CarTagPress = (target: CarTagTarget & { isVsTag?: boolean }) => void;

type CachedList = { pages?: InfinitePage<CommunityPostSummary>[] };

/** Updates the post's number of likes in the list from which the user has opened the post. */
function updateLikeCountInCachedList(params: Partial<CommunityDetailParams>, change: 1 | -1): void {
  // The route parameters say in which cached list the post is, and on which of its pages. Other lists set no
  // `queryKey`.
  const { queryKey, pageParamsKey: pageIndex = -1, contentId } = params;
  if (!queryKey) return;
  const updateItem = (item: CommunityPostSummary) =>
    isSamePost(item, contentId) ? { ...item, like_cnt: changeCount(item.like_cnt, change) } : item;
  queryClient.setQueryData<CachedList>([queryKey].flat(), (list) => {
    const page = list?.pages?.[pageIndex];
    if (!page?.result) return undefined; // The cache stays as it is.
    const updatedPage = { ...page, result: page.result.map(updateItem) };
    return { ...list, pages: list?.pages?.map((each) => (each === page ? updatedPage : each)) };
  });
}

/** Returns a copy of the navigation state, for the route parameter `screenData`. */
function cloneNavigationState(): object {
  // The open screens may already have copies of the navigation state in their own `screenData`. Leave these copies out.
  // Otherwise each new copy would contain all earlier ones.
  const leaveOutCopies = (name: string, value: unknown) => (name === 'screenData' ? undefined : value);
  return JSON.parse(JSON.stringify(getRootState(), leaveOutCopies)) as object;
}

type Options = {
  post?: ShownPost;
  isLoaded: boolean;
  /** Called when the user returns to this post from another post, which was opened in a list below this one. */
  onGoBack: () => void;
};

/** Returns the functions that handle taps on a post. For taps on its comments see `useCommentActions`. */
export function usePostActions({ post, isLoaded, onGoBack }: Options) {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'CommunityDetail'>();
  const { type, contentId, from } = params;
  const myUserId = useAppSelector((state) => state.auth.userId);
  const requireLogin = useRequireLogin();
  const [isOldModelDialogShown, setIsOldModelDialogShown] = useState(false);
  const board = post && getBoardKind(post);
  /** True if the user has tapped the like button before the post was loaded. */
  const isLikePending = useRef(false);

  /** Likes the post, or withdraws the like. */
  function handleContentLikePress(): void {
    if (!requireLogin()) return;
    if (!post || !isLoaded) {
      isLikePending.current = true; // `sendPendingLike` sends the like when the post is loaded.
      return;
    }
    isLikePending.current = false;
    if (post.id_user === myUserId) {
      Toast.show('본인 글에는 좋아요를 할 수 없습니다.');
      return;
    }
    // The `post` of this hook doesn't contain the likes, so read them from the store.
    const isLiked = getStore().getState().communityDetail.communityDetailData.is_like === 'Y';
    updateLikeCountInCachedList(params, isLiked ? -1 : 1);
    dispatch(
      likePostAction({
        type,
        id: contentId,
        body: { is_like: isLiked ? 'N' : 'Y' },
        onUndone: () => updateLikeCountInCachedList(params, isLiked ? 1 : -1),
      }),
    );
    logPostTap('like', board, getRelatedListLabel(from));
  }

  const sendPendingLike = useEffectEvent(() => {
    if (isLikePending.current) handleContentLikePress();
  });
  useEffect(() => {
    if (isLoaded) sendPendingLike();
  }, [isLoaded]);

  /** Opens the page of a car that is tagged in the post. */
  const handleCarTagPress: CarTagPress = (target) => {
    logPostTap(target.isVsTag ? 'vsTag' : 'carTag', board);
    if (post?.type === COMMUNITY_TOPIC_TYPE.contentsStock)
      logAction('inventory_post_detail_click', '차량태그 클릭');

    if ('isNoGrade' in target) {
      // The tag is a whole model, which has no page of its own. So this opens the prices of its brand.
      const { brandId: idCarBrand, brand: headerName } = target;
      navigate(routes.BRAND_PRICE_MAIN, { idCarBrand, headerName, isEv: false, from: FROM_POST });
    } else if (target.statusNum === CAR_STATUS_TYPE.discontinued) {
      setIsOldModelDialogShown(true);
    } else {
      // If the page of a car is open below this post, `navigate` would go back to that page and close this post.
      pushUnlessFocused(routes.CAR_DETAIL, { id: target.gradeId, from: FROM_POST });
    }
  };

  function handleVsVotePress(): void {
    logPostTap('vote', board);
    requireLogin();
  }

  /** Opens a post from a list below this post. */
  function handleRelatedArticleClick(topic: number, postId: number, kind: string): void {
    navigate(routes.COMMUNITY_DETAIL, {
      type: topic,
      contentId: postId,
      from: `related_article_list_${kind}`,
      id: String(Math.random()).slice(2), // With a new ID, the post opens on a new screen above this one.
      onGoBack,
    });
    logAction('community_post_shortcut_click', '게시글 숏컷 게시글 클릭');
  }

  /** Opens the community with all posts of a list. Below a post, such a list only has a few of them. */
  function handleRelatedArticleMoreButtonClick(tab: string): void {
    const tabType = COMMUNITY_TOPIC_EVENT_NAME[Number(tab)] ?? 'all';
    const params = { screenData: cloneNavigationState(), tabType, from: 'community_related_article' };
    openTab({
      screen: routes.TAB_COMMUNITY,
      params: { screen: routes.COMMUNITY, params },
    });
    logAction('community_post_shortcut_click', '게시글 숏컷 전체보기 클릭');
  }

  return {
    handleContentLikePress,
    bodyHandlers: {
      handleCarTagPress,
      handleVsVotePress,
      handleRelatedArticleClick,
      handleRelatedArticleMoreButtonClick,
      handleRecallViewMoreClick: () => navigate(routes.RECALL_VIEW_MORE, { contentId, from: FROM_POST }),
    },
    isOldModelDialogShown,
    closeOldModelDialog: () => setIsOldModelDialogShown(false),
  };
}

export type BodyHandlers = ReturnType<typeof usePostActions>['bodyHandlers'];
