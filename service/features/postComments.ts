import type { fetchCommentData, requestCommentSubmit } from '@/posts/communityDetailApi';

import {
  addComment,
  bestCommentsOf,
  commentItemOf,
  commentsOf,
  likeComment,
  removeComment,
} from '../community/comments';
import { NO_SUCH_POST, onPost, POST_PATH } from '../community/onPost';
import { findPost } from '../community/posts';
import type { PostRecord } from '../community/records';
import { findCafe, findPhoto, isClosed, report } from '../community/store';
import { DONE, ok, on, refuse, type Feature, type ServiceRequest } from '../http';
import { memberOf, refuseSuspended, type Member } from '../members';
import { pageOf } from '../paging';

const PAGE_LENGTH = 50;

const COMMENTS = `${POST_PATH}/comment`;

const NO_SUCH_COMMENT = refuse(404, '댓글을 찾을 수 없습니다.');
const NOT_THE_WRITER = refuse(403, '댓글을 쓴 회원만 고치거나 지울 수 있습니다.');

const commentOn = (request: ServiceRequest, post: PostRecord, id: unknown) =>
  commentsOf(request, post.id).find((comment) => comment.id === Number(id));

const contentOf = (request: ServiceRequest, { comment, id_image }: Record<string, unknown>) => ({
  text: typeof comment === 'string' ? comment : '',
  image: findPhoto(request, id_image),
});

const refusalOf = (member: Member, { text, image }: ReturnType<typeof contentOf>) =>
  refuseSuspended(member) ?? (text || image ? undefined : refuse(400, '댓글 내용을 입력해 주세요.'));

/** The best comments, one thread, or all root comments in an order. */
function chosenComments(request: ServiceRequest, post: PostRecord) {
  const [order, rootId] = [request.query.get('order'), request.query.get('id_comment_info')];
  if (order === 'best') return bestCommentsOf(request, post.id);
  const roots = commentsOf(request, post.id).filter(({ parentId }) => !parentId);
  if (rootId) return roots.filter(({ id }) => id === Number(rootId));
  return order === 'like' ? roots.sort((one, other) => other.likeCount - one.likeCount) : roots;
}

export const postComments: Feature = [
  on('main', 'GET', COMMENTS, (request) => {
    const post = findPost(request, request.params.id);
    if (!post) return NO_SUCH_POST;
    const { rows, page } = pageOf(request, chosenComments(request, post), PAGE_LENGTH);
    return ok<typeof fetchCommentData>({
      infos: rows.map((comment) => commentItemOf(request, comment, memberOf(request))),
      total_comment_count: page.contents_total,
      current_page: page.current,
    });
  }),

  onPost('POST', COMMENTS, ({ request, member, post, body }) => {
    const content = contentOf(request, body);
    const refusal = refusalOf(member, content);
    if (refusal) return refusal;
    if (isClosed(findCafe(request, post.cafeId)))
      return refuse(403, '폐쇄된 카페에는 댓글을 쓸 수 없습니다.');
    const answered = commentOn(request, post, body.id_comment_info);
    if (body.id_comment_info && !answered) return NO_SUCH_COMMENT;
    const parentId = answered ? (answered.parentId ?? answered.id) : null;
    const { id } = addComment(request, { ...content, postId: post.id, parentId, memberId: member.id });
    return ok<typeof requestCommentSubmit>({ id_comment_info: id });
  }),

  onPost('PUT', COMMENTS, ({ request, member, post, body }) => {
    const comment = commentOn(request, post, body.id_comment_info);
    if (!comment) return NO_SUCH_COMMENT;
    if (comment.memberId !== member.id) return NOT_THE_WRITER;
    const content = contentOf(request, body);
    const refusal = refusalOf(member, content);
    if (refusal) return refusal;
    Object.assign(comment, content);
    return DONE;
  }),

  onPost('DELETE', `${COMMENTS}/:commentId`, ({ request, member, post }) => {
    const comment = commentOn(request, post, request.params.commentId);
    if (!comment) return NO_SUCH_COMMENT;
    if (comment.memberId !== member.id) return NOT_THE_WRITER;
    removeComment(request, comment);
    return DONE;
  }),

  onPost('POST', `${COMMENTS}/:commentId/like`, ({ request, member, post, body }) => {
    const comment = commentOn(request, post, request.params.commentId);
    if (!comment) return NO_SUCH_COMMENT;
    likeComment(request, comment, member.id, body.is_like === 'Y');
    return DONE;
  }),

  onPost('POST', `${COMMENTS}/:commentId/report`, ({ request, member, post }) => {
    const comment = commentOn(request, post, request.params.commentId);
    if (!comment) return NO_SUCH_COMMENT;
    if (comment.memberId === member.id) return refuse(400, '자신의 댓글은 신고할 수 없습니다.');
    report(comment, member.id, findCafe(request, post.cafeId));
    return DONE;
  }),
];
