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

function reportOpening(type: IdParam, contentId: IdParam): void {
  const topic = COMMUNITY_TOPIC_EVENT_NAME[Number(type)];
  const names = topic ? ['view_comm_detail', `view_comm_detail_${topic}`, 'view_comm_detail'] : [];
  for (const braze of names)
    sendLogEvent({ braze }, { braze: { contentId: Number(contentId), created: new Date().toISOString() } });
  void logViewItemEvent({ items: [{ item_category: 'community', item_id: `${type}|${contentId}` }] });
}

type CommentPlace = { pageNum?: number; sorting: string };

const FIRST_COMMENTS: CommentPlace = { sorting: COMMENT_SORTING_LIST.default };

/** Notes where the screen's comments are read. A post that opens above it turns the store to its own. */
function useNotedPlace(contentId: IdParam, placeRef: RefObject<CommentPlace>): void {
  const isOwn = useAppSelector(
    ({ communityDetail: detail }) =>
      detail.commentedPostId === Number(contentId) && !detail.isCommentDataFetching,
  );
  const pageNum = useAppSelector((state) => state.communityDetail.commentData.current_page);
  const sorting = useAppSelector((state) => state.communityDetail.commentSorting);
  useEffect(() => {
    if (isOwn) placeRef.current = { pageNum, sorting };
  }, [isOwn, pageNum, sorting, placeRef]);
}

/**
 * Loads the route's post with all that stands under it, whenever its screen or the app comes to the front. What it
 * returns starts again at the first comments.
 */
export function usePostLoading(reloadCount: number): () => void {
  const dispatch = useAppDispatch();
  const isFocused = useIsScreenFocused();
  const leave = useLeavePost();
  const { type, contentId } = useRouteParams<'CommunityDetail'>();
  const place = useRef(FIRST_COMMENTS);
  const heldId = useAppSelector((state) => state.communityDetail.communityDetailData.id_contents);
  const member = useAppSelector((state) => getMemberKey(state.auth));

  function loadAll({ pageNum, sorting } = FIRST_COMMENTS): void {
    const post = { type, id: contentId };
    dispatch(handleCommunityDetailDataLoadAction(post));
    dispatch(handleCommunityDetailHotDataLoadAction(post));
    dispatch(handleCommentDataLoadAction({ ...post, pageNum, order: getCommentOrder(sorting) }));
    dispatch(handleBestCommentDataLoadAction(post));
    dispatch(handleCommentSortingSetAction(sorting));
  }

  const giveUp = useEffectEvent(() => {
    Toast.show('게시글 정보를 가져올 수 없습니다. \n나중에 다시 시도해 주세요.');
    errorReporter.captureMessage('게시글 정보 없이 커뮤니티 상세에 진입하였습니다.', {
      transactionName: '게시글 정보 없음',
      paramsType: type,
      paramsContentId: contentId,
    });
    leave();
  });
  const reload = useEffectEvent(() => loadAll(place.current));
  const open = useEffectEvent(() => {
    if (Number(heldId) !== Number(contentId)) reportOpening(type, contentId);
    reload();
  });

  useEffect(() => {
    if (!isFocused) return undefined;
    if (!type || !contentId) {
      giveUp();
      return undefined;
    }
    open();
    // An update must not restart the app under a comment that is being written.
    restartHelper.disallowRestart();
    const appState = AppState.addEventListener('change', (state) => state === 'active' && reload());
    return () => {
      appState.remove();
      restartHelper.allowRestart();
    };
    // For another member the store has dropped the post.
  }, [isFocused, type, contentId, member, reloadCount]);
  // After the first load, which leaves the place of an earlier visit.
  useNotedPlace(contentId, place);

  return () => loadAll();
}

function reportView(post: ShownPost, from: string | undefined): void {
  const board = getBoardKind(post);
  const contentId = Number(post.id_contents);
  const topic = isBestShot(post) ? 'bestshot' : COMMUNITY_TOPIC_EVENT_NAME[post.type];
  const send = (name: string, braze: Record<string, unknown> = { topic, contentId, from }) =>
    sendLogEvent({ airbridge: name, braze: name }, { airbridge: { topic, contentId, from }, braze });

  if (board === 'community' || isBestShot(post)) send('view_community_post_detail');
  else if (board === 'partner') send('view_ridarazadi_post_detail');
  else
    send('view_cafe_detail_post', {
      created: new Date().toISOString(),
      topic,
      contentId,
      cafeId: post.forum?.id,
    });
}

/** Each goes out once for a screen, however often its post is loaded. */
export function useViewEvents(post: ShownPost | undefined): void {
  const { from, contentId } = useRouteParams<'CommunityDetail'>();
  const reported = useRef<'nothing' | 'waiting' | 'done'>('nothing');

  useEffect(() => {
    if (reported.current === 'done') return;
    const wasHeldAtOnce = reported.current === 'nothing';
    reported.current = post ? 'done' : 'waiting';
    if (!post) return;
    if (wasHeldAtOnce && getPostState(post) === 'open') {
      const braze = { created: new Date().toISOString(), title: post.title, queryString: contentId };
      sendLogEvent({ braze: 'view_comm_detail' }, { braze });
    }
    reportView(post, from);
  }, [post, from, contentId]);
}
