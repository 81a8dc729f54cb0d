import { USER_COMMENTS } from '@/core/api/apiPaths';
import { trackOwnRecords, fetchOwnActivity } from '@/core/api/ownRecords';
import { isNotFound, sendChange, sendOnce, type SentMarkStorage } from '@/core/api/sending';

import * as api from './communityDetailApi';
import type { IdParam } from './types';

type CommentRequest = api.PostKey & { body: api.CommentBody };

/** One of the member's own comments. `upper_comment_info_id` is the comment that it replies to. */
type OwnComment = { id_contents: number; id_comment_info: number; upper_comment_info_id: number | null };

export const ownCommentTracker = trackOwnRecords(
  'comments',
  () => fetchOwnActivity<OwnComment>(USER_COMMENTS),
  ({ id_comment_info }) => id_comment_info,
);

/**
 * Sends a new comment. If no answer comes, looks for the comment on the server. Resolves with the server's answer,
 * which may be anything, or with the comment that was found.
 */
export const sendComment = (comment: CommentRequest, mark: SentMarkStorage) =>
  sendOnce<number, unknown>({
    mark,
    isDuplicateHarmless: true,
    request: () => api.requestCommentSubmit(comment),
    baseline: ownCommentTracker,
    findNewer: (before) =>
      ownCommentTracker.findNewer(before, (own) => {
        const isOnSamePost = own.id_contents === Number(comment.id);
        const isInSameThread = (own.upper_comment_info_id ?? 0) === Number(comment.body.id_comment_info ?? 0);
        return isOnSamePost && isInSameThread;
      }),
  });

export const changeComment = (comment: CommentRequest) => sendChange(() => api.requestCommentEdit(comment));

export const deleteComment = (post: api.PostKey, commentId: IdParam) =>
  sendChange(() => api.requestCommentDelete({ ...post, commentId }), isNotFound);
