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

/** Sends a new comment, and makes sure that it is not sent twice if the answer is lost. */
export const sendComment = (comment: CommentRequest, sentMarkStorage: SentMarkStorage) =>
  sendOnce<number, unknown>({
    // Stored while the comment is sent but not confirmed. So the app still knows it after a restart.
    mark: sentMarkStorage,
    // The user is only asked about a possible duplicate if the server already has such a comment.
    isDuplicateHarmless: true,
    request: () => api.requestCommentSubmit(comment),
    // The baseline is the ID of the member's last comment before this one.
    baseline: ownCommentTracker,
    // If the answer is lost, a newer comment of the member in the same place means that this comment has arrived.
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
