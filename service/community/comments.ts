import type { CommunityComment } from '@/posts/types';

import { findPost, getPictureUrl, getAuthor } from './posts';
import type { CommentContent, CommentRecord, CommentNotification } from './records';
import { communityOf, createId, setLike } from './store';
import { getBrandBadges } from './summaries';
import { toYesNo, type ServiceRequest } from '../http';
import type { Member } from '../members';

const LIKES_OF_A_BEST_COMMENT = 5;
const MOST_BEST_COMMENTS = 3;

export const findComment = (request: ServiceRequest, id: unknown) =>
  communityOf(request).comments.find((comment) => comment.id === Number(id));

/** All comments on a post and their replies, the oldest first. */
export const getPostComments = (request: ServiceRequest, postId: number) =>
  communityOf(request).comments.filter((comment) => comment.postId === postId);

/** The comments on a post that have enough likes to be shown at the top. */
export const getBestComments = (request: ServiceRequest, postId: number) =>
  getPostComments(request, postId)
    .filter(
      ({ parentId, likeCount, hiddenByReports }) =>
        !parentId && likeCount >= LIKES_OF_A_BEST_COMMENT && !hiddenByReports,
    )
    .slice(0, MOST_BEST_COMMENTS);

/** Adds a notification about a comment to the member's list. */
function notifyMember(
  request: ServiceRequest,
  memberId: number,
  kind: CommentNotification['kind'],
  { id, postId }: CommentRecord,
): void {
  communityOf(request).commentNotifications.push({
    kind,
    memberId,
    postId,
    commentId: id,
    createdAt: Date.now(),
  });
}

/**
 * Stores a comment, and notifies the members who follow the post. For a reply, it also notifies the author of the answered
 * comment, who may not follow the post.
 */
export function addComment(request: ServiceRequest, content: CommentContent): CommentRecord {
  const comment = {
    ...content,
    id: createId(request),
    createdAt: Date.now(),
    likeCount: 0,
    likedBy: [],
    reportedBy: [],
  };
  communityOf(request).comments.push(comment);

  const notifiedIds = new Set(findPost(request, comment.postId)!.followerIds);
  const answeredId = findComment(request, comment.parentId)?.memberId;
  if (answeredId) notifiedIds.add(answeredId);
  notifiedIds.delete(comment.memberId);
  for (const memberId of notifiedIds) {
    notifyMember(request, memberId, memberId === answeredId ? 'recomment' : 'comment', comment);
  }
  return comment;
}

/** Deletes a comment and its replies. */
export function removeComment(request: ServiceRequest, { id }: CommentRecord): void {
  const community = communityOf(request);
  community.comments = community.comments.filter((comment) => comment.id !== id && comment.parentId !== id);
}

/**
 * Sets or removes a member's like. When a like makes the comment one of the best of its post for the first time, the
 * comment's author gets a notification.
 */
export function setCommentLike(
  request: ServiceRequest,
  comment: CommentRecord,
  memberId: number,
  isLiked: boolean,
): void {
  const isBest = () => getBestComments(request, comment.postId).includes(comment);
  const wasBest = isBest();
  const isAuthorNotified = communityOf(request).commentNotifications.some(
    ({ kind, commentId }) => kind === 'bestcomment' && commentId === comment.id,
  );
  setLike(comment, memberId, isLiked);
  if (!wasBest && !isAuthorNotified && isBest()) {
    notifyMember(request, comment.memberId, 'bestcomment', comment);
  }
}

/** A comment with its replies, as the viewer sees it. A comment that was hidden by reports has no content. */
export function toCommentItem(
  request: ServiceRequest,
  comment: CommentRecord,
  viewer?: Member,
): CommunityComment {
  const author = getAuthor(request, comment);
  const { text = '', image, link }: Partial<CommentContent> = comment.hiddenByReports ? {} : comment;
  const replies = comment.parentId
    ? []
    : getPostComments(request, comment.postId).filter(({ parentId }) => parentId === comment.id);
  return {
    id_comment_info: comment.id,
    id_user: author.id,
    nickname: author.nickname,
    auth: author.authority,
    user_level: author.level,
    user_brand: getBrandBadges(request, author),
    comment: text,
    image_url: image ? getPictureUrl(request, image) : '',
    id_image: image?.id ?? null,
    link: link?.url ?? null,
    link_title: link?.title ?? null,
    link_image: link?.image ? getPictureUrl(request, link.image) : null,
    created: new Date(comment.createdAt).toISOString(),
    like_yn: toYesNo(viewer && comment.likedBy.includes(viewer.id)),
    like_cnt: comment.likeCount,
    reply_cnt: replies.length,
    report_delete_yn: toYesNo(comment.hiddenByReports),
    ...(!comment.parentId && { infos: replies.map((reply) => toCommentItem(request, reply, viewer)) }),
  };
}
