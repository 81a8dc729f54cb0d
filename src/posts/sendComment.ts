import { USER_COMMENTS } from '@/core/api/apiPaths';
import { createNewRecordDetector, fetchOwnActivity } from '@/core/api/ownRecords';
import { isNotFound, sendChange, sendOnce, type SentMarkStorage } from '@/core/api/sending';

import * as api from './communityDetailApi';
import type { IdParam } from './types';

type CommentRequest = api.PostKey & { body: api.CommentBody };

/** One of the member's own comments. `upper_comment_info_id` is the comment that it replies to. */
type OwnComment = { id_contents: number; id_comment_info: number; upper_comment_info_id: number | null };

export const ownCommentTracker = createNewRecordDetector(
  'comments',
  () => fetchOwnActivity<OwnComment>(USER_COMMENTS),
  ({ id_comment_info }) => id_comment_info,
);

/**
 * Sends a new comment. Resolves with the server's answer, which may be anything. If the answer is lost, looks for the
 * comment among the member's own comments, and resolves with the one that was found.
 *
 * `sentMarkStorage` stores a mark while the comment is sent but not confirmed: see `sendOnce`.
 */
export const sendComment = (comment: CommentRequest, sentMarkStorage: SentMarkStorage) =>
  sendOnce<number, unknown>({
    mark: sentMarkStorage,
    isDuplicateHarmless: true,
    request: () => api.requestCommentSubmit(comment),
    baseline: ownCommentTracker,
    findNewer: (baseline) =>
      ownCommentTracker.findNewer(baseline, (found) => {
        const isOnSamePost = found.id_contents === Number(comment.id);
        const isInSameThread =
          (found.upper_comment_info_id ?? 0) === Number(comment.body.id_comment_info ?? 0);
        return isOnSamePost && isInSameThread;
      }),
  });

export const changeComment = (comment: CommentRequest) => sendChange(() => api.requestCommentEdit(comment));

/** If the server doesn't find the comment any more, the deletion counts as successful. */
export const deleteComment = (post: api.PostKey, commentId: IdParam) =>
  sendChange(() => api.requestCommentDelete({ ...post, commentId }), isNotFound);
