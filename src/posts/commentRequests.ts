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

/** Removes the comments that the user has blocked, and those of blocked users. */
async function removeBlockedComments(page: CommentPage): Promise<CommentPage> {
  if (!isBlockingEnabled() || !page.infos) return page;
  const fromUnblockedUsers = filterCommentsFromBlockedUsers(page.infos, await readBlockList('blockedUsers'));
  return {
    ...page,
    infos: filterCommentsFromBlockedComments(fromUnblockedUsers, await readBlockList('blockedComments')),
  };
}

/** Fetches a page of comments. If all comments of that page were deleted, fetches an earlier page instead. */
export async function fetchCommentPage(query: api.CommentPageQuery): Promise<CommentPage> {
  const page = await api.fetchCommentData(query);
  const { pageNum = 1, isLastWanted, ...rest } = query;
  const lastPageNum = Math.ceil((page.total_comment_count ?? 0) / api.COMMENTS_PER_PAGE);

  // All comments of this page were deleted. Fetch an earlier page.
  const isEmpty = !page.infos?.length;
  if (isEmpty && pageNum > 1) {
    const earlierPageNum = Math.max(1, Math.min(lastPageNum, pageNum - 1));
    return fetchCommentPage({ ...rest, pageNum: earlierPageNum });
  }
  // The caller wants the last page, but there are more pages now, because other members have written comments.
  if (isLastWanted && pageNum < lastPageNum) return fetchCommentPage({ ...query, pageNum: lastPageNum });
  // Read the blocked IDs only now, because the user may have blocked something during the request.
  return removeBlockedComments(page);
}

export const fetchBestComments = (post: api.PostKey) =>
  api.fetchBestCommentData(post).then(removeBlockedComments);

/** Says which post has a new, edited or deleted comment. `isNew` is true for a new comment, but not for a reply. */
export type CommentListChange = Partial<CommentTarget> &
  Pick<CommentTarget, 'type' | 'contentId'> & { isNew?: boolean };

const isThreadOpen = ({ threadId }: State, { mainCommentId }: CommentListChange) =>
  threadId === Number(mainCommentId);

/** True if the user is still on the post whose comments have changed, or on the thread (a comment with its replies). */
function isPostStillOpen(change: CommentListChange, stateBeforeRequest: State, currentState: State): boolean {
  const { commentedPostId } = currentState;
  if (commentedPostId === Number(change.contentId)) return true;
  // A link can open a thread without its post. `commentedPostId` is then still the post that was open before. If the ID
  // changes during the request, the user has opened another post. Null is no such change: a login clears the ID, but
  // leaves the thread open.
  const hasOpenedOtherPost =
    commentedPostId !== null && commentedPostId !== stateBeforeRequest.commentedPostId;
  return isThreadOpen(currentState, change) && !hasOpenedOtherPost;
}

/** Returns the query that reloads the comments: for the page with the new comment, or else for the visible page. */
function createReloadQuery(
  { type, contentId: id, order, isNew }: CommentListChange,
  { commentPageQuery, commentData }: State,
): api.CommentPageQuery {
  const isLatestQueryForPost = Number(commentPageQuery?.id) === Number(id);
  const shownPage = isLatestQueryForPost ? commentPageQuery : { order };
  // A new comment is always the last one, whatever the order of the comments is.
  const newCount = (commentData.total_comment_count ?? 0) + 1;
  const pageOfNewComment = isNew && { pageNum: Math.ceil(newCount / api.COMMENTS_PER_PAGE) };
  // `isQuiet`: show no error if the reload fails. The user would think that the comment was not sent.
  return { ...shownPage, ...pageOfNewComment, type, id, isLastWanted: isNew, isQuiet: true };
}

/**
 * Reloads the comments of a post after a request has changed them. If the user has opened another post meanwhile, it
 * reloads nothing and returns false.
 */
export function* reloadComments(change: CommentListChange, stateBeforeRequest: State) {
  const { type, contentId: id, mainCommentId, commentId } = change;
  const currentState: State = yield selectCommunityDetail();
  // The store has room for the comments of one post only. It now has those of the other post.
  if (!isPostStillOpen(change, stateBeforeRequest, currentState)) return false;

  yield put(actions.handleCommentDataLoadAction(createReloadQuery(change, currentState)));
  if (isThreadOpen(currentState, change))
    yield put(actions.handleCommentDetailDataLoadAction({ type, id, commentId: mainCommentId }));

  // The best comments also appear in a second list. If the changed comment is one of them, reload that list too.
  const isBestComment = stateBeforeRequest.bestCommentData.infos?.some(
    ({ id_comment_info }) => id_comment_info === Number(commentId),
  );
  if (isBestComment) yield put(actions.handleBestCommentDataLoadAction({ type, id, isQuiet: true }));
  return true;
}

/**
 * Converts the error of a post or a comment that could not be sent into an object for the store. If the member is
 * suspended, the object contains the server's message, which says for how long.
 */
export function toPostingFailure(thrown: unknown): RequestFailure {
  const reply = getRefusal(thrown)?.data;
  return reply?.error_code === SUSPENDED_ERROR_CODE ? { message: '', ...reply } : toRequestFailure(thrown);
}
