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

/** Logs that a post was opened. The general event is sent twice, before and after the event of the topic. */
function logPostOpening(type: IdParam, contentId: IdParam): void {
  const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
  const eventNames = topic ? ['view_comm_detail', `view_comm_detail_${topic}`, 'view_comm_detail'] : [];
  for (const braze of eventNames)
    sendLogEvent({ braze }, { braze: { contentId: Number(contentId), created: new Date().toISOString() } });
  void logViewItemEvent({ items: [{ item_category: 'community', item_id: `${type}|${contentId}` }] });
}

/** The page and the order of the comments that the user sees. */
type CommentListPosition = { pageNum?: number; sorting: string };

const FIRST_PAGE: CommentListPosition = { sorting: COMMENT_SORTING_LIST.default };

/**
 * Saves in `positionRef` which page of comments the screen shows, and in which order. The store has this only for the
 * post that was opened last. When the user returns from another post, the same page must be loaded again.
 */
function useRememberCommentPage(contentId: IdParam, positionRef: RefObject<CommentListPosition>): void {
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
 * Loads the post with its comments and the HOT posts. Reloads them when the screen is focused, when the app returns to
 * the foreground, and when `reloadCount` changes. The user then stays on the same page of comments.
 *
 * Returns a function that reloads everything, and shows the first page of comments.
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
  const reload = useEffectEvent(() => loadPostAndLists(commentPosition.current));
  const openPost = useEffectEvent(() => {
    if (Number(storedPostId) !== Number(contentId)) logPostOpening(type, contentId);
    reload();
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
      if (state === 'active') reload();
    });
    return () => {
      listener.remove();
      restartHelper.allowRestart();
    };
    // `member` is a dependency because the store removes the post when another member signs in.
  }, [isFocused, type, contentId, member, reloadCount]);
  // This hook must stay below the effect that loads the post. Before that effect, the store may still have the page of
  // comments from an earlier visit. But a newly opened post must start with the first page.
  useRememberCommentPage(contentId, commentPosition);

  return () => loadPostAndLists();
}

/** Logs the event of the board that the post is on: the board for all users, the partner's board or a cafe. */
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

/** Logs that the user has seen the post. Does this only once, although the screen loads its post several times. */
export function useLogPostView(post: ShownPost | undefined): void {
  const { from, contentId } = useRouteParams<'CommunityDetail'>();
  /** 'waiting' means that the screen has opened without a post, and the post is loading. */
  const logState = useRef<'nothing' | 'waiting' | 'done'>('nothing');

  useEffect(() => {
    if (logState.current === 'done') return;
    const isScreenNew = logState.current === 'nothing';
    logState.current = post ? 'done' : 'waiting';
    if (!post) return;
    // If the screen has the post from the start, the post was already in the store. This is logged with one more event.
    if (isScreenNew && getPostState(post) === 'open') {
      const braze = { created: new Date().toISOString(), title: post.title, queryString: contentId };
      sendLogEvent({ braze: 'view_comm_detail' }, { braze });
    }
    logPostView(post, from);
  }, [post, from, contentId]);
}
