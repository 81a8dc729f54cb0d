import { useEffect, useEffectEvent, useRef, useState } from 'react';

import type { CarTagTarget } from '@/cars/cards/CarTagItem';
import { logAction } from '@/core/analytics/logAction';
import { queryClient } from '@/core/api/query';
import { CAR_STATUS_TYPE, COMMUNITY_TOPIC_EVENT_NAME, COMMUNITY_TOPIC_TYPE } from '@/core/config/constants';
import { getRootState, navigate, pushOnce } from '@/core/navigation/navigation';
import { openTab } from '@/core/navigation/openTab';
import * as routes from '@/core/navigation/routeNames';
import type { CommunityDetailParams } from '@/core/navigation/routeParams';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getStore, useAppDispatch, useAppSelector } from '@/core/state/store';
import { getBoardKind, isSamePost } from '@/posts/postFacts';
import { likePostAction } from '@/posts/reactionWorkers';
import type { CommunityPostSummary, InfinitePage } from '@/posts/types';
import { Toast } from '@/ui/overlays/Toast';

import { getFromLabel, sendPostEvent } from './postEvents';
import { FROM_POST, useMemberGate } from './useRequireLogin';
import type { ShownPost } from './useShownPost';

export type CarTagPress = (target: CarTagTarget & { isVsTag?: boolean }) => void;

type CachedList = { pages?: InfinitePage<CommunityPostSummary>[] };

/** Keeps the count in the list that opened the post right, without fetching the list again. */
function patchOpenerList(params: Partial<CommunityDetailParams>, step: 1 | -1): void {
  const { queryKey, pageParamsKey = -1, contentId } = params;
  if (!queryKey) return;
  const count = (item: CommunityPostSummary) =>
    isSamePost(item, contentId) ? { ...item, like_cnt: item.like_cnt + step } : item;
  queryClient.setQueryData<CachedList>([queryKey].flat(), (list) => {
    const page = list?.pages?.[pageParamsKey];
    if (!page?.result) return undefined;
    const patched = { ...page, result: page.result.map(count) };
    return { ...list, pages: list?.pages?.map((each) => (each === page ? patched : each)) };
  });
}

/** What is open, without what earlier posts have handed over of that: it would double each time. */
const describeOpenScreens = () =>
  JSON.parse(
    JSON.stringify(getRootState(), (name, value: unknown) => (name === 'screenData' ? undefined : value)),
  ) as object;

type Screen = { post?: ShownPost; isLoaded: boolean; onGoBack: () => void };

/** What the taps on a post do, but for those on its comments. `onGoBack` is for the posts that it opens. */
export function usePostActions({ post, isLoaded, onGoBack }: Screen) {
  const dispatch = useAppDispatch();
  const params = useRouteParams<'CommunityDetail'>();
  const { type, contentId, from } = params;
  const myUserId = useAppSelector((state) => state.auth.userId);
  const admit = useMemberGate();
  const [isOldModelShown, setIsOldModelShown] = useState(false);
  const board = post && getBoardKind(post);
  /** The bar can be tapped before its post has come. */
  const isLikeAwaited = useRef(false);

  function handleContentLikePress(): void {
    if (!admit()) return;
    isLikeAwaited.current = !post || !isLoaded;
    if (!post || isLikeAwaited.current) return;
    if (post.id_user === myUserId) {
      Toast.show('본인 글에는 좋아요를 할 수 없습니다.');
      return;
    }
    const isLiked = getStore().getState().communityDetail.communityDetailData.is_like === 'Y';
    patchOpenerList(params, isLiked ? -1 : 1);
    dispatch(
      likePostAction({
        type,
        id: contentId,
        body: { is_like: isLiked ? 'N' : 'Y' },
        onUndone: () => patchOpenerList(params, isLiked ? 1 : -1),
      }),
    );
    sendPostEvent('like', board, getFromLabel(from));
  }

  const likeAtLast = useEffectEvent(() => {
    if (isLikeAwaited.current) handleContentLikePress();
  });
  useEffect(() => {
    if (isLoaded) likeAtLast();
  }, [isLoaded]);

  const handleCarTagPress: CarTagPress = (target) => {
    sendPostEvent(target.isVsTag ? 'vsTag' : 'carTag', board);
    if (post?.type === COMMUNITY_TOPIC_TYPE.contentsStock)
      logAction('inventory_post_detail_click', '차량태그 클릭');

    if ('isNoGrade' in target) {
      const { brandId: idCarBrand, brand: headerName } = target;
      navigate(routes.BRAND_PRICE_MAIN, { idCarBrand, headerName, isEv: false, from: FROM_POST });
    } else if (target.statusNum === CAR_STATUS_TYPE.discontinued) setIsOldModelShown(true);
    // The page of another car may have led to this post.
    else pushOnce(routes.CAR_DETAIL, { id: target.gradeId, from: FROM_POST });
  };

  function handleVsVotePress(): void {
    sendPostEvent('vote', board);
    admit();
  }

  function handleRelatedArticleClick(topic: number, postId: number, kind: string): void {
    navigate(routes.COMMUNITY_DETAIL, {
      type: topic,
      contentId: postId,
      from: `related_article_list_${kind}`,
      id: String(Math.random()).slice(2),
      onGoBack,
    });
    logAction('community_post_shortcut_click', '게시글 숏컷 게시글 클릭');
  }

  function handleRelatedArticleMoreButtonClick(tab: string): void {
    const tabType = COMMUNITY_TOPIC_EVENT_NAME[Number(tab)] ?? 'all';
    const landing = { screenData: describeOpenScreens(), tabType, from: 'community_related_article' };
    openTab({
      screen: routes.TAB_COMMUNITY,
      params: { screen: routes.COMMUNITY, params: landing },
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
    isOldModelShown,
    closeOldModel: () => setIsOldModelShown(false),
  };
}

export type BodyHandlers = ReturnType<typeof usePostActions>['bodyHandlers'];
