import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';
import { AppState } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { COMMUNITY_TOPIC_EVENT_NAME } from '@/core/config/constants';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { getMemberKey } from '@/core/session/authSlice';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { logViewItemEvent } from '@/integrations/firebase/firebaseService';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { errorReporter } from '@/platform/errorReporter';
import {
  handleBestCommentDataLoadAction,
  handleCommentDataLoadAction,
  handleCommentSortingSetAction,
  handleCommunityDetailDataLoadAction,
  handleCommunityDetailHotDataLoadAction,
} from '@/posts/communityDetailSlice';
import { getBoardKind, getPostState, isBestShot } from '@/posts/postFacts';
import type { IdParam } from '@/posts/types';
import { Toast } from '@/ui/overlays/Toast';

import { useLeavePost } from './leavePost';
import type { ShownPost } from './useShownPost';
import { COMMENT_SORTING_LIST, getCommentOrder } from '../comments/commentOrder';

/** Logs that the user opens a post, before the post is loaded. For the events after that, see `logPostView`. */
function logPostOpening(type: IdParam, contentId: IdParam): void {
  const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
  // `view_comm_detail` is sent twice: before and after the event of the topic.
  const eventNames = topic ? ['view_comm_detail', `view_comm_detail_${topic}`, 'view_comm_detail'] : [];
  for (const braze of eventNames)
    sendLogEvent({ braze }, { braze: { contentId: Number(contentId), created: new Date().toISOString() } });
  void logViewItemEvent({ items: [{ item_category: 'community', item_id: `${type}|${contentId}` }] });
}

/** The page and the order of the comments that the user sees. */
type CommentListPosition = { pageNum?: number; sorting: string };

const FIRST_PAGE: CommentListPosition = { sorting: COMMENT_SORTING_LIST.default };

/**
 * Saves in `positionRef` which page of comments the user sees, and in which order. The screen loads this page again
 * when the user returns from another post.
 */
function useRememberCommentPage(contentId: IdParam, positionRef: RefObject<CommentListPosition>): void {
  // The store only has the comments of the post that was opened last.
  const areCommentsOfThisPost = useAppSelector(
    ({ communityDetail: detail }) =>
      detail.commentedPostId === Number(contentId) && !detail.isCommentDataFetching,
  );
  const pageNum = useAppSelector((state) => state.communityDetail.commentData.current_page);
  const sorting = useAppSelector((state) => state.communityDetail.commentSorting);
  useEffect(() => {
    if (areCommentsOfThisPost) positionRef.current = { pageNum, sorting };
  }, [areCommentsOfThisPost, pageNum, sorting, positionRef]);
}

/**
 * Loads the post, its comments and the HOT posts whenever the screen is focused and whenever `reloadCount` changes.
 * Returns a function that reloads all of them, and goes to the first page of the comments.
 */
export function usePostLoading(reloadCount: number): () => void {
  const dispatch = useAppDispatch();
  const isFocused = useIsScreenFocused();
  const leavePost = useLeavePost();
  const { type, contentId } = useRouteParams<'CommunityDetail'>();
  const commentPosition = useRef(FIRST_PAGE);
  const storedPostId = useAppSelector((state) => state.communityDetail.communityDetailData.id_contents);
  const member = useAppSelector((state) => getMemberKey(state.auth));

  function loadPostAndLists({ pageNum, sorting } = FIRST_PAGE): void {
    const postKey = { type, id: contentId };
    dispatch(handleCommunityDetailDataLoadAction(postKey));
    dispatch(handleCommunityDetailHotDataLoadAction(postKey));
    dispatch(handleCommentDataLoadAction({ ...postKey, pageNum, order: getCommentOrder(sorting) }));
    dispatch(handleBestCommentDataLoadAction(postKey));
    dispatch(handleCommentSortingSetAction(sorting));
  }

  const leaveWithoutPost = useEffectEvent(() => {
    Toast.show('게시글 정보를 가져올 수 없습니다. \n나중에 다시 시도해 주세요.');
    errorReporter.captureMessage('게시글 정보 없이 커뮤니티 상세에 진입하였습니다.', {
      transactionName: '게시글 정보 없음',
      paramsType: type,
      paramsContentId: contentId,
    });
    leavePost();
  });
  const reloadOnSamePage = useEffectEvent(() => loadPostAndLists(commentPosition.current));
  const openPost = useEffectEvent(() => {
    if (Number(storedPostId) !== Number(contentId)) logPostOpening(type, contentId);
    reloadOnSamePage();
  });

  useEffect(() => {
    if (!isFocused) return undefined;
    if (!type || !contentId) {
      leaveWithoutPost();
      return undefined;
    }
    openPost();
    // The user may be writing a comment here, so an update must not restart the app now.
    restartHelper.disallowRestart();
    const listener = AppState.addEventListener('change', (state) => {
      if (state === 'active') reloadOnSamePage();
    });
    return () => {
      listener.remove();
      restartHelper.allowRestart();
    };
    // When another member signs in, the store removes the post. The dependency `member` then loads it again.
  }, [isFocused, type, contentId, member, reloadCount]);
  // Keep this hook below the effect that loads the post. On the first render, the store may still have page 3 of the
  // comments, for example, from an earlier visit. The hook would save this page, and the effect would load it.
  useRememberCommentPage(contentId, commentPosition);

  return () => loadPostAndLists();
}

/** Logs that the user sees the loaded post. Each board has its own event. */
function logPostView(post: ShownPost, from: string | undefined): void {
  const board = getBoardKind(post);
  const contentId = Number(post.id_contents);
  const topic = isBestShot(post) ? 'bestshot' : COMMUNITY_TOPIC_EVENT_NAME[post.type];
  const data = { topic, contentId, from };
  const log = (name: string, brazeData: Record<string, unknown> = data) =>
    sendLogEvent({ airbridge: name, braze: name }, { airbridge: data, braze: brazeData });

  if (board === 'community' || isBestShot(post)) {
    log('view_community_post_detail');
  } else if (board === 'partner') {
    log('view_ridarazadi_post_detail');
  } else {
    const created = new Date().toISOString();
    log('view_cafe_detail_post', { created, topic, contentId, cafeId: post.forum?.id });
  }
}

/** Logs once that the user has seen the post, although the screen loads the post several times. */
export function useLogPostView(post: ShownPost | undefined): void {
  const { from, contentId } = useRouteParams<'CommunityDetail'>();
  // 'nothing': the screen has just opened. 'waiting': the post is loading. 'done': the view was logged.
  const logState = useRef<'nothing' | 'waiting' | 'done'>('nothing');

  useEffect(() => {
    if (logState.current === 'done') return;
    if (!post) {
      logState.current = 'waiting';
      return;
    }
    // If the store already had the post when the screen opened, one more event is logged.
    const wasPostInStore = logState.current === 'nothing';
    logState.current = 'done';
    if (wasPostInStore && getPostState(post) === 'open') {
      const braze = { created: new Date().toISOString(), title: post.title, queryString: contentId };
      sendLogEvent({ braze: 'view_comm_detail' }, { braze });
    }
    logPostView(post, from);
  }, [post, from, contentId]);
}
