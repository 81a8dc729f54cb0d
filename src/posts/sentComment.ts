import { USER_COMMENTS } from '@/core/api/apiPaths';
import { isStoredAs, ownRecords, readOwnActivity } from '@/core/api/ownRecords';
import { isGone, sendChange, sendOnce, type Memory, type Unconfirmed } from '@/core/api/sending';

import * as api from './communityDetailApi';
import { withReplies } from './postFacts';
import type { CommunityComment, PostId } from './types';

type Write = api.PostKey & { body: api.CommentBody };

/** The part of a member's own comment that tells where it stands. */
type OwnComment = {
  id_contents: number;
  id_comment_info: number;
  upper_comment_info_id: number | null;
  comment: string;
};

/** A comment whose sending had no answer, and the ID of its writer's newest one before. */
export type SentComment = Unconfirmed<Write, number>;

export const ownComments = ownRecords(
  'comments',
  () => readOwnActivity<OwnComment>(USER_COMMENTS),
  ({ id_comment_info }) => id_comment_info,
);

async function findInThread(post: api.PostKey, rootId: PostId, commentId: PostId) {
  const { infos } = await api.fetchCommentDetailData({ ...post, commentId: rootId });
  return withReplies(infos).find(({ id_comment_info }) => id_comment_info === Number(commentId));
}

const holds = (found: CommunityComment | undefined, { comment, id_image }: api.CommentBody) =>
  isStoredAs(comment, found?.comment) && isStoredAs(id_image, found?.id_image);

/** A comment may stand on any page of its post, so it is looked for among the member's own. */
const looks = ownComments.lookFor(async (own: OwnComment, { body, ...post }: Write) => {
  const { id_comment_info: id, upper_comment_info_id: upperId } = own;
  const rootId = Number(body.id_comment_info ?? 0);
  if (own.id_contents !== Number(post.id) || (upperId ?? 0) !== rootId) return undefined;
  const found = await findInThread(post, rootId || id, id);
  return holds(found, body) ? found : undefined;
});

/** Resolves with what the server has answered, which may be anything, or with the comment as it was found. */
export const sendComment = (write: Write, thing: string, draft: Memory<SentComment>) =>
  sendOnce<Write, number, unknown>({
    thing,
    body: write,
    request: api.requestCommentSubmit,
    ...looks,
    draft,
  });

/** `rootId` is the thread's root, or the comment itself. */
export const changeComment = (write: Write, rootId: PostId) =>
  sendChange({
    request: () => api.requestCommentEdit(write),
    isDone: async () => holds(await findInThread(write, rootId, write.body.id_comment_info), write.body),
  });

export const deleteComment = (post: api.PostKey, rootId: PostId, commentId: PostId) =>
  sendChange({
    request: () => api.requestCommentDelete({ ...post, commentId }),
    isDone: () => isGone(findInThread(post, rootId, commentId), (found) => !found),
  });

export const commentLike = (post: api.PostKey, rootId: PostId, commentId: PostId, body: api.LikeBody) => ({
  request: () => api.requestCommentLike({ type: post.type, contentId: post.id, commentId, body }),
  isDone: async () => (await findInThread(post, rootId, commentId))?.like_yn === body.is_like,
});
