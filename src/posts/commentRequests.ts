import { put, select } from 'redux-saga/effects';

import { getRefusal, toRequestFailure, type RequestFailure } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';
import { getRemoteBooleanValue } from '@/integrations/firebase/firebaseService';

import {
  filterCommentsFromBlockedComments,
  filterCommentsFromBlockedUsers,
  readBlockList,
} from './blockLists';
import * as api from './communityDetailApi';
import { communityDetailSlice, type CommentTarget } from './communityDetailSlice';
import { SUSPENDED, type CommunityDetailState as State } from './communityDetailState';
import type { CommentPage } from './types';

const { actions } = communityDetailSlice;

export const SERVER_ERROR = '서버 오류';

export const selectCommunityDetail = () => select((state: RootState) => state.communityDetail);

const isBlockingOn = () => getRemoteBooleanValue('block_user_feature');

/** The blocks are read after the page has arrived, so that one made just before the reload counts. */
async function withoutBlocked(page: CommentPage): Promise<CommentPage> {
  if (!isBlockingOn() || !page.infos) return page;
  const ofOthers = filterCommentsFromBlockedUsers(page.infos, await readBlockList('blockedUsers'));
  return {
    ...page,
    infos: filterCommentsFromBlockedComments(ofOthers, await readBlockList('blockedComments')),
  };
}

/** The page, or the last one before it that has comments: they may all have been deleted. */
export async function fetchCommentPage(query: api.CommentPageQuery): Promise<CommentPage> {
  const page = await api.fetchCommentData(query);
  const { pageNum = 1, isLastWanted, ...rest } = query;
  const last = Math.ceil((page.total_comment_count ?? 0) / api.COMMENTS_PER_PAGE);
  if (pageNum > 1 && !page.infos?.length)
    return fetchCommentPage({ ...rest, pageNum: Math.max(1, Math.min(last, pageNum - 1)) });
  if (isLastWanted && pageNum < last) return fetchCommentPage({ ...query, pageNum: last });
  return withoutBlocked(page);
}

export const fetchBestComments = (post: api.PostKey) => api.fetchBestCommentData(post).then(withoutBlocked);

type PostPlace = Pick<CommentTarget, 'type' | 'contentId'>;

/**
 * Shows what a change has left in the lists, and tells whether the reader is still there. Nobody has asked for these
 * reloads: a toast about one of them would read as the failure of the change.
 */
export function* reloadComments(
  change: Partial<CommentTarget> & PostPlace & { isNew?: boolean },
  before: State,
) {
  const { order, type, contentId: id, mainCommentId, commentId, isNew } = change;
  const {
    commentPageQuery: asked,
    commentData,
    commentedPostId,
    threadId,
  }: State = yield selectCommunityDetail();
  const isThreadOpen = threadId === Number(mainCommentId);
  // A login empties it.
  const hasMovedOn = (commentedPostId ?? before.commentedPostId) !== before.commentedPostId;
  // The reader may have opened another post during the request. A reload would take that one's comments away.
  if (commentedPostId !== Number(id) && (hasMovedOn || !isThreadOpen)) return false;
  // Or have turned the page, or changed the order.
  const place = Number(asked?.id) === Number(id) ? asked : { order };
  // In both orders a new comment comes last.
  const count = (commentData.total_comment_count ?? 0) + 1;
  const page = isNew && { pageNum: Math.ceil(count / api.COMMENTS_PER_PAGE) };
  yield put(
    actions.handleCommentDataLoadAction({ ...place, ...page, type, id, isLastWanted: isNew, isQuiet: true }),
  );
  if (isThreadOpen)
    yield put(actions.handleCommentDetailDataLoadAction({ type, id, commentId: mainCommentId }));
  // A best comment stands on the screen twice.
  if (before.bestCommentData.infos?.some(({ id_comment_info }) => id_comment_info === Number(commentId)))
    yield put(actions.handleBestCommentDataLoadAction({ type, id, isQuiet: true }));
  return true;
}

/** Of a suspension the refusal's body is kept: the screens show its message. */
export function toWriteFailure(thrown: unknown): RequestFailure {
  const body = getRefusal(thrown)?.data;
  return body?.error_code === SUSPENDED ? { message: '', ...body } : toRequestFailure(thrown);
}
