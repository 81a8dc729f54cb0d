import type { CommunityComment } from '@/posts/types';

import { findPost, urlOf, writerOf } from './posts';
import type { CommentContent, CommentRecord, Happening } from './records';
import { communityOf, newId, setLike } from './store';
import { brandBadgesOf, yesNo } from './summaries';
import type { ServiceRequest } from '../http';
import type { Member } from '../members';

const BEST_LIKES = 5;
const BEST_COUNT = 3;

export const findComment = (request: ServiceRequest, id: unknown) =>
  communityOf(request).comments.find((comment) => comment.id === Number(id));

/** With the replies, the oldest first. */
export const commentsOf = (request: ServiceRequest, postId: number) =>
  communityOf(request).comments.filter((comment) => comment.postId === postId);

export const bestCommentsOf = (request: ServiceRequest, postId: number) =>
  commentsOf(request, postId)
    .filter(
      ({ parentId, likeCount, hiddenByReports }) => !parentId && likeCount >= BEST_LIKES && !hiddenByReports,
    )
    .slice(0, BEST_COUNT);

function tell(
  request: ServiceRequest,
  memberId: number,
  kind: Happening['kind'],
  { id, postId }: CommentRecord,
): void {
  communityOf(request).happenings.push({ kind, memberId, postId, commentId: id, createdAt: Date.now() });
}

/** Those whose alarm for the post is on are told, and of a reply always the one who is answered. */
export function addComment(request: ServiceRequest, content: CommentContent): CommentRecord {
  const comment = {
    ...content,
    id: newId(request),
    createdAt: Date.now(),
    likeCount: 0,
    likedBy: [],
    reportedBy: [],
  };
  communityOf(request).comments.push(comment);

  const answered = findComment(request, comment.parentId)?.memberId;
  const told = new Set([...findPost(request, comment.postId)!.alarmFor, ...(answered ? [answered] : [])]);
  told.delete(comment.memberId);
  for (const memberId of told)
    tell(request, memberId, memberId === answered ? 'recomment' : 'comment', comment);
  return comment;
}

/** Its replies go with it. */
export function removeComment(request: ServiceRequest, { id }: CommentRecord): void {
  const community = communityOf(request);
  community.comments = community.comments.filter((comment) => comment.id !== id && comment.parentId !== id);
}

/** The writer is told, once, when this like makes the comment one of the best. */
export function likeComment(
  request: ServiceRequest,
  comment: CommentRecord,
  memberId: number,
  isLiked: boolean,
): void {
  const isBest = () => bestCommentsOf(request, comment.postId).includes(comment);
  const wasBest =
    isBest() ||
    communityOf(request).happenings.some(
      ({ kind, commentId }) => kind === 'bestcomment' && commentId === comment.id,
    );
  setLike(comment, memberId, isLiked);
  if (!wasBest && isBest()) tell(request, comment.memberId, 'bestcomment', comment);
}

/** A comment with its replies, as this viewer sees it. A hidden one comes without its content. */
export function commentItemOf(
  request: ServiceRequest,
  comment: CommentRecord,
  viewer?: Member,
): CommunityComment {
  const writer = writerOf(request, comment);
  const { text = '', image, link }: Partial<CommentContent> = comment.hiddenByReports ? {} : comment;
  const replies = comment.parentId
    ? []
    : commentsOf(request, comment.postId).filter(({ parentId }) => parentId === comment.id);
  return {
    id_comment_info: comment.id,
    id_user: writer.id,
    nickname: writer.nickname,
    auth: writer.authority,
    user_level: writer.level,
    user_brand: brandBadgesOf(request, writer),
    comment: text,
    image_url: image ? urlOf(request, image) : '',
    id_image: image?.id ?? null,
    link: link?.url ?? null,
    link_title: link?.title ?? null,
    link_image: link?.image ? urlOf(request, link.image) : null,
    created: new Date(comment.createdAt).toISOString(),
    like_yn: yesNo(viewer && comment.likedBy.includes(viewer.id)),
    like_cnt: comment.likeCount,
    reply_cnt: replies.length,
    report_delete_yn: yesNo(comment.hiddenByReports),
    ...(!comment.parentId && { infos: replies.map((reply) => commentItemOf(request, reply, viewer)) }),
  };
}
