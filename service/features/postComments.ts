/*
 * Reads, writes and moderates the comments under a community post. Reading looks up the post
 * itself and works without a signed-in member, while the changing routes get member, post and body
 * from `createCommunityPostRoute`. Those that name a comment first search for it within the post,
 * then check whether this member may act on it, and only then change it. Threads have one level: a
 * reply always points to a root comment.
 */
import type { fetchCommentData, requestCommentSubmit } from '@/posts/communityDetailApi';

import {
  addComment,
  getBestComments,
  toCommentItem,
  getPostComments,
  setCommentLike,
  removeComment,
} from '../community/comments';
import { NO_SUCH_POST, createCommunityPostRoute, POST_PATH } from '../community/communityPostRoute';
import { findPost } from '../community/posts';
import type { PostRecord } from '../community/records';
import { findCafe, findPhoto, isClosedCafe, addReport } from '../community/store';
import { DONE, answerWithData, createRoute, refuse, type Feature, type ServiceRequest } from '../http';
import { findSignedInMember, getSuspensionRefusal, type Member } from '../members';
import { selectPage } from '../paging';

const PAGE_LENGTH = 50;

/**
 * `POST_PATH` brings the `:id` of the post, so the parameter for a single comment needs the other
 * name, `:commentId`.
 */
const COMMENTS_PATH = `${POST_PATH}/comment`;

const NO_SUCH_COMMENT = refuse(404, '댓글을 찾을 수 없습니다.');
const NOT_THE_AUTHOR = refuse(403, '댓글을 쓴 회원만 고치거나 지울 수 있습니다.');

/**
 * Searches only this post's comments, so the id of a comment under another post counts as unknown.
 * A missing id becomes NaN and finds nothing.
 */
const findCommentOfPost = (request: ServiceRequest, post: PostRecord, id: unknown) =>
  getPostComments(request, post.id).find((comment) => comment.id === Number(id));

/**
 * The result has both keys even if the body has neither, which matters when an edit copies it onto
 * a comment.
 */
const readCommentContent = (request: ServiceRequest, { comment, id_image }: Record<string, unknown>) => ({
  text: typeof comment === 'string' ? comment : '',
  image: findPhoto(request, id_image),
});

/**
 * A suspension is reported before empty content. An image without text is enough for a comment.
 */
const getContentRefusal = (member: Member, { text, image }: ReturnType<typeof readCommentContent>) =>
  getSuspensionRefusal(member) ?? (text || image ? undefined : refuse(400, '댓글 내용을 입력해 주세요.'));

/** The comments that the query asks for: the best ones, a single thread, or all root comments in the wanted order. */
function selectComments(request: ServiceRequest, post: PostRecord) {
  const [order, rootId] = [request.query.get('order'), request.query.get('id_comment_info')];
  // Comes first, so with `best` a given `id_comment_info` has no effect.
  if (order === 'best') return getBestComments(request, post.id);
  // `filter` makes a new array, so the sort below doesn't change the order of the array it came
  // from.
  const roots = getPostComments(request, post.id).filter(({ parentId }) => !parentId);
  // Gives one comment or none. The id of a reply finds nothing, because only root comments are
  // left at this point.
  if (rootId) return roots.filter(({ id }) => id === Number(rootId));
  // Comments with equally many likes keep their previous order, since `sort` is stable.
  return order === 'like' ? roots.sort((one, other) => other.likeCount - one.likeCount) : roots;
}

export const postComments: Feature = [
  createRoute('main', 'GET', COMMENTS_PATH, (request) => {
    const post = findPost(request, request.params.id);
    if (!post) return NO_SUCH_POST;
    // The pages are cut from the selection, so unless the best comments are wanted, a page is made
    // up of root comments.
    const { rows, page } = selectPage(request, selectComments(request, post), PAGE_LENGTH);
    return answerWithData<typeof fetchCommentData>({
      infos: rows.map((comment) => toCommentItem(request, comment, findSignedInMember(request))),
      total_comment_count: page.contents_total,
      current_page: page.current,
    });
  }),

  createCommunityPostRoute('POST', COMMENTS_PATH, ({ request, member, post, body }) => {
    const content = readCommentContent(request, body);
    const refusal = getContentRefusal(member, content);
    if (refusal) return refusal;
    if (isClosedCafe(findCafe(request, post.cafeId)))
      return refuse(403, '폐쇄된 카페에는 댓글을 쓸 수 없습니다.');
    const answeredComment = findCommentOfPost(request, post, body.id_comment_info);
    // Without an id the comment becomes a root comment. An id that isn't found has to stop here,
    // or the reply would be stored as a root comment, too.
    if (body.id_comment_info && !answeredComment) return NO_SUCH_COMMENT;
    // A reply to a reply belongs to the same root comment.
    const parentId = answeredComment ? (answeredComment.parentId ?? answeredComment.id) : null;
    // An answer to root comment 7 gets the parent 7, and so does an answer to its reply 9. With 9
    // as the parent there would be a second level, which `selectComments` can't select as a
    // thread.
    const { id } = addComment(request, { ...content, postId: post.id, parentId, memberId: member.id });
    return answerWithData<typeof requestCommentSubmit>({ id_comment_info: id });
  }),

  createCommunityPostRoute('PUT', COMMENTS_PATH, ({ request, member, post, body }) => {
    const comment = findCommentOfPost(request, post, body.id_comment_info);
    if (!comment) return NO_SUCH_COMMENT;
    if (comment.memberId !== member.id) return NOT_THE_AUTHOR;
    const content = readCommentContent(request, body);
    const refusal = getContentRefusal(member, content);
    if (refusal) return refusal;
    // Replaces text and image together, so an edit must send again whichever of the two should
    // stay.
    Object.assign(comment, content);
    return DONE;
  }),

  createCommunityPostRoute('DELETE', `${COMMENTS_PATH}/:commentId`, ({ request, member, post }) => {
    const comment = findCommentOfPost(request, post, request.params.commentId);
    if (!comment) return NO_SUCH_COMMENT;
    if (comment.memberId !== member.id) return NOT_THE_AUTHOR;
    removeComment(request, comment);
    return DONE;
  }),

  createCommunityPostRoute('POST', `${COMMENTS_PATH}/:commentId/like`, ({ request, member, post, body }) => {
    const comment = findCommentOfPost(request, post, request.params.commentId);
    if (!comment) return NO_SUCH_COMMENT;
    // The app sends the state it wants and not a switch: "Y" sets the like, and anything else,
    // even a missing value, takes it away.
    setCommentLike(request, comment, member.id, body.is_like === 'Y');
    return DONE;
  }),

  createCommunityPostRoute('POST', `${COMMENTS_PATH}/:commentId/report`, ({ request, member, post }) => {
    const comment = findCommentOfPost(request, post, request.params.commentId);
    if (!comment) return NO_SUCH_COMMENT;
    // Checked before `addReport`, so authors can't add a report to their own comment.
    if (comment.memberId === member.id) return refuse(400, '자신의 댓글은 신고할 수 없습니다.');
    addReport(comment, member.id, findCafe(request, post.cafeId));
    return DONE;
  }),
];
