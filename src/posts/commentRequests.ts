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

/**
 * Removes the comments that the user has blocked, and those of blocked users. This runs after the request, and not
 * before: the user may block something while the request is pending.
 */
async function removeBlockedComments(page: CommentPage): Promise<CommentPage> {
  if (!isBlockingEnabled() || !page.infos) return page;
  const fromUnblockedUsers = filterCommentsFromBlockedUsers(page.infos, await readBlockList('blockedUsers'));
  return {
    ...page,
    infos: filterCommentsFromBlockedComments(fromUnblockedUsers, await readBlockList('blockedComments')),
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

const isThreadOpen = ({ threadId }: State, { mainCommentId }: CommentListChange) =>
  threadId === Number(mainCommentId);

/** True if the user has opened no other post since the request that changed the comments. */
function isPostStillOpen(change: CommentListChange, stateBeforeRequest: State, currentState: State): boolean {
  const { commentedPostId } = currentState;
  if (commentedPostId === Number(change.contentId)) return true;
  // If a link has opened the thread, its post was never loaded. `commentedPostId` is then an earlier post, or null.
  // A login also sets `commentedPostId` to null, but the user is still on the same screen.
  const hasOpenedOtherPost =
    commentedPostId !== null && commentedPostId !== stateBeforeRequest.commentedPostId;
  return isThreadOpen(currentState, change) && !hasOpenedOtherPost;
}

/** Returns the query for the page of comments that the user sees now, or for the page with the new comment. */
function createReloadQuery(
  { type, contentId: id, order, isNew }: CommentListChange,
  { commentPageQuery, commentData }: State,
): api.CommentPageQuery {
  const isLatestQueryForPost = Number(commentPageQuery?.id) === Number(id);
  const shownPage = isLatestQueryForPost ? commentPageQuery : { order };
  // A new comment is the last one in both orders.
  const newCount = (commentData.total_comment_count ?? 0) + 1;
  const pageOfNewComment = isNew && { pageNum: Math.ceil(newCount / api.COMMENTS_PER_PAGE) };
  return { ...shownPage, ...pageOfNewComment, type, id, isLastWanted: isNew, isQuiet: true };
}

/**
 * Reloads the comments of a post after a request has changed them. Returns false, and reloads nothing, if the user has
 * opened another post during the request.
 *
 * The reloads are quiet: a toast about a failed reload would look as if the change itself had failed.
 */
export function* reloadComments(change: CommentListChange, stateBeforeRequest: State) {
  const { type, contentId: id, mainCommentId, commentId } = change;
  const currentState: State = yield selectCommunityDetail();
  // The store has room for the comments of one post. A reload would replace those of the post that is open now.
  if (!isPostStillOpen(change, stateBeforeRequest, currentState)) return false;

  yield put(actions.handleCommentDataLoadAction(createReloadQuery(change, currentState)));
  if (isThreadOpen(currentState, change))
    yield put(actions.handleCommentDetailDataLoadAction({ type, id, commentId: mainCommentId }));

  // If this is one of the best comments, the screen shows it in two lists. So reload the list of the best comments too.
  const isBestComment = stateBeforeRequest.bestCommentData.infos?.some(
    ({ id_comment_info }) => id_comment_info === Number(commentId),
  );
  if (isBestComment) yield put(actions.handleBestCommentDataLoadAction({ type, id, isQuiet: true }));
  return true;
}

/**
 * Turns the error of a post or comment that could not be sent into the form that the slices store. If the member is
 * suspended, this is the server's whole reply, because the screens show its message.
 */
export function toWriteFailure(thrown: unknown): RequestFailure {
  const reply = getRefusal(thrown)?.data;
  return reply?.error_code === SUSPENDED_ERROR_CODE ? { message: '', ...reply } : toRequestFailure(thrown);
}
