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
import { SUSPENDED_ERROR_CODE, type CommunityDetailState as State } from './communityDetailState';
import type { CommentPage } from './types';

const { actions } = communityDetailSlice;

export const SERVER_ERROR_TEXT = '서버 오류';

export const selectCommunityDetail = () => select((state: RootState) => state.communityDetail);

const isBlockingEnabled = () => getRemoteBooleanValue('block_user_feature');

/** Call this after the page was received, so that it also removes what the user has blocked during the request. */
async function removeBlockedComments(page: CommentPage): Promise<CommentPage> {
  if (!isBlockingEnabled() || !page.infos) return page;
  const fromOtherUsers = filterCommentsFromBlockedUsers(page.infos, await readBlockList('blockedUsers'));
  return {
    ...page,
    infos: filterCommentsFromBlockedComments(fromOtherUsers, await readBlockList('blockedComments')),
  };
}

/**
 * Fetches a page of comments. If all comments of that page have been deleted, fetches an earlier page that still has
 * some. With `isLastWanted`, fetches the last page if there are pages after the requested one.
 */
export async function fetchCommentPage(query: api.CommentPageQuery): Promise<CommentPage> {
  const page = await api.fetchCommentData(query);
  const { pageNum = 1, isLastWanted, ...rest } = query;
  const lastPageNum = Math.ceil((page.total_comment_count ?? 0) / api.COMMENTS_PER_PAGE);

  const isEmpty = !page.infos?.length;
  if (isEmpty && pageNum > 1) {
    const earlierPageNum = Math.max(1, Math.min(lastPageNum, pageNum - 1));
    return fetchCommentPage({ ...rest, pageNum: earlierPageNum });
  }
  if (isLastWanted && pageNum < lastPageNum) return fetchCommentPage({ ...query, pageNum: lastPageNum });
  return removeBlockedComments(page);
}

export const fetchBestComments = (post: api.PostKey) =>
  api.fetchBestCommentData(post).then(removeBlockedComments);

/**
 * The post whose comments have changed and, if known, the changed comment. `isNew` is true for a new comment that is no
 * reply in a thread.
 */
export type CommentListChange = Partial<CommentTarget> &
  Pick<CommentTarget, 'type' | 'contentId'> & { isNew?: boolean };

/**
 * Reloads the comment lists after a change, unless the user has opened another post meanwhile. Returns false in that
 * case. `before` is the state from before the request that made the change.
 *
 * The reloads are quiet: a toast about a failed reload would look as if the change itself had failed.
 */
export function* reloadComments(change: CommentListChange, before: State) {
  const { order, type, contentId: id, mainCommentId, commentId, isNew } = change;
  const { commentPageQuery, commentData, commentedPostId, threadId }: State = yield selectCommunityDetail();

  const isPostOpen = commentedPostId === Number(id);
  const isThreadOpen = threadId === Number(mainCommentId);
  // A login sets `commentedPostId` to null, but the user is still on the same screen.
  const hasOpenedOtherPost = commentedPostId !== null && commentedPostId !== before.commentedPostId;
  // If a link has opened the thread, its post was never loaded. `commentedPostId` is then an earlier post, or null.
  const isStillOpen = isPostOpen || (isThreadOpen && !hasOpenedOtherPost);
  // The store has room for the comments of one post. A reload would replace those of the post that is open now.
  if (!isStillOpen) return false;

  // Reload the page and order that the user sees now. They may have changed during the request.
  const isLatestQueryForPost = Number(commentPageQuery?.id) === Number(id);
  const shownPage = isLatestQueryForPost ? commentPageQuery : { order };
  // A new comment is the last one in both orders.
  const newCount = (commentData.total_comment_count ?? 0) + 1;
  const pageOfNewComment = isNew && { pageNum: Math.ceil(newCount / api.COMMENTS_PER_PAGE) };
  yield put(
    actions.handleCommentDataLoadAction({
      ...shownPage,
      ...pageOfNewComment,
      type,
      id,
      isLastWanted: isNew,
      isQuiet: true,
    }),
  );
  if (isThreadOpen)
    yield put(actions.handleCommentDetailDataLoadAction({ type, id, commentId: mainCommentId }));

  // A best comment is shown twice: in its own list above, and among all comments.
  const isBestComment = before.bestCommentData.infos?.some(
    ({ id_comment_info }) => id_comment_info === Number(commentId),
  );
  if (isBestComment) yield put(actions.handleBestCommentDataLoadAction({ type, id, isQuiet: true }));
  return true;
}

/**
 * Turns the error of a failed post or comment into what the slices store. For a suspended member that is the server's
 * reply, because the screens show its message.
 */
export function toWriteFailure(thrown: unknown): RequestFailure {
  const reply = getRefusal(thrown)?.data;
  return reply?.error_code === SUSPENDED_ERROR_CODE ? { message: '', ...reply } : toRequestFailure(thrown);
}
