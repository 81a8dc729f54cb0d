import { USER_COMMENTS, V7_1 } from '@/core/api/apiPaths';
import { asList, getData } from '@/core/api/requests';
import { isGone, sendChange, sendOnce, type Memory, type Unconfirmed } from '@/core/api/sending';
import { withQuery } from '@/core/api/withQuery';

import * as api from './communityDetailApi';
import type { CommunityComment, PostId } from './types';

type Write = api.PostKey & { body: api.CommentBody };

/** The part of a member's own comment that tells where it stands. */
type OwnComment = {
  id_contents: number;
  id_comment_info: number;
  upper_comment_info_id: number | null;
  comment: string;
};

/** What the server has answered, which may be anything, or the ID under which the comment was found. */
type Taken = { answer?: unknown; foundId?: number };

/** A comment whose sending had no answer, and the ID of its writer's newest one before. */
export type SentComment = Unconfirmed<Write, number, Taken>;

const readOwnComments = async () =>
  asList((await getData<{ infos: OwnComment[] }>(withQuery(`${V7_1}/${USER_COMMENTS}`, { page: 1 }))).infos);

/** The comment itself, or one of its replies. */
export const withReplies = (comments: CommunityComment[] = []) =>
  comments.flatMap((comment) => [comment, ...(comment.infos ?? [])]);

async function findInThread(post: api.PostKey, rootId: PostId, commentId: PostId) {
  const { infos } = await api.fetchCommentDetailData({ ...post, commentId: rootId });
  return withReplies(infos).find(({ id_comment_info }) => id_comment_info === Number(commentId));
}

const holds = (found: CommunityComment | undefined, { comment, id_image }: api.CommentBody) =>
  found?.comment === comment && (found.id_image ?? undefined) === (id_image ?? undefined);

/** A comment may stand on any page of its post, so it is looked for among the member's own. */
async function findComment({ body, ...post }: Write, newestBefore: number): Promise<Taken | undefined> {
  const rootId = Number(body.id_comment_info ?? 0);
  for (const own of await readOwnComments()) {
    const { id_comment_info: id, upper_comment_info_id: upperId } = own;
    const isThere = own.id_contents === Number(post.id) && (upperId ?? 0) === rootId;
    if (id > newestBefore && isThere && holds(await findInThread(post, rootId || id, id), body))
      return { foundId: id };
  }
  return undefined;
}

/** Whether the reader sees the comment in these lists, so that it can't be what is being written any more. */
export function isShownIn(
  comments: CommunityComment[] = [],
  { body: write, before }: SentComment,
  writerId: number | null,
): boolean {
  const rootId = Number(write.body.id_comment_info ?? 0);
  const places = rootId ? comments.find((root) => root.id_comment_info === rootId)?.infos : comments;
  return !!places?.some(
    (found) => found.id_user === writerId && found.id_comment_info > before && holds(found, write.body),
  );
}

/** A comment with other words than the one that has arrived is that one, changed. */
export async function sendComment(write: Write, memory: Memory<SentComment>): Promise<unknown> {
  const { answer } = await sendOnce({
    body: write,
    readBefore: async () =>
      Math.max(0, ...(await readOwnComments()).map(({ id_comment_info }) => id_comment_info)),
    request: async (comment): Promise<Taken> => ({ answer: await api.requestCommentSubmit(comment) }),
    find: findComment,
    amend: async (taken, { body, ...post }) => {
      const { foundId } = taken;
      const edit = { ...post, body: { ...body, id_comment_info: foundId } };
      await changeComment(edit, body.id_comment_info ?? foundId);
      return taken;
    },
    memory,
  });
  return answer;
}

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

export const likeComment = (post: api.PostKey, rootId: PostId, commentId: PostId, body: api.LikeBody) =>
  sendChange({
    request: () => api.requestCommentLike({ type: post.type, contentId: post.id, commentId, body }),
    isDone: async () => (await findInThread(post, rootId, commentId))?.like_yn === body.is_like,
  });
