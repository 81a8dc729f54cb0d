import { COMMUNITY, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getData, getList } from '@/core/api/requests';
import { toPathSegment, addQueryParams } from '@/core/api/urlParts';

import { sanitizeCommentPage, sanitizePost, sanitizePosts } from './memberContent';
import type { IdParam, YesNo } from './types';

export const COMMENTS_PER_PAGE = 50;

export type PostKey = { type: IdParam; id: IdParam };
export type CommentKey = { type: IdParam; contentId: IdParam; commentId: IdParam };
export type CommentOrder = 'default' | 'like';
/** With `isQuiet`, no toast appears if the load fails. */
export type ReloadOptions = { isQuiet?: boolean };
export type CommentPageQuery = PostKey &
  ReloadOptions & {
    order?: CommentOrder;
    pageNum?: number;
    /** True to load the last page, even if there are more pages by now than `pageNum`. */
    isLastWanted?: boolean;
  };
export type ThreadKey = PostKey & { commentId: IdParam };
export type LikeBody = { is_like: YesNo };

export type CommentBody = {
  comment: string;
  id_image?: number | null;
  /** For a reply, the first comment of the thread. For an edit, the edited comment. */
  id_comment_info?: IdParam;
};

const postPath = ({ type, id }: PostKey) => `${V7}/${COMMUNITY}/${toPathSegment(type)}/${toPathSegment(id)}`;

const commentPath = ({ type, contentId, commentId }: CommentKey) =>
  `${postPath({ type, id: contentId })}/comment/${toPathSegment(commentId)}`;

/** Fetches a post or a page of comments. `sanitize` removes malformed fields. Throws if nothing usable is left. */
async function fetchAndSanitize<Data>(
  path: string,
  sanitize: (received: unknown) => Data | undefined,
): Promise<Data> {
  const data = sanitize(await getData(path));
  if (!data) throw new Error('The reply has no record.');
  return data;
}

/** Sends a change. The server may answer with any data, or with none. */
async function sendRequest(method: 'POST' | 'PUT' | 'DELETE', url: string, data?: object): Promise<unknown> {
  const reply = await apiClient.request<MainApiEnvelope>({ method, url, data });
  return reply.data?.data;
}

/** Fetches a page of comments. The server may leave the list out if there are none. */
async function fetchComments(post: PostKey, page: number, filter: Record<string, IdParam>) {
  const path = `${postPath(post)}/comment`;
  const comments = await fetchAndSanitize(
    addQueryParams(path, { page, page_per_count: COMMENTS_PER_PAGE, ...filter }),
    sanitizeCommentPage,
  );
  return { ...comments, infos: comments.infos ?? [] };
}

export async function fetchCommunityDetailData(key: PostKey) {
  const post = await fetchAndSanitize(postPath(key), sanitizePost);
  // If the answer lacks the topic, use that of the request. Without it, the screen could not show the text of the post.
  return { ...post, type: post.type ?? Number(key.type) };
}

export const fetchCommunityDetailHotData = async (post: PostKey) =>
  sanitizePosts(await getList(`${postPath(post)}/hot`)) ?? [];

export const fetchCommentData = ({ order = 'default', pageNum = 1, ...post }: CommentPageQuery) =>
  fetchComments(post, pageNum, { order });

export const fetchBestCommentData = (post: PostKey) => fetchComments(post, 1, { order: 'best' });

export const fetchCommentDetailData = ({ commentId, ...post }: ThreadKey) =>
  fetchComments(post, 1, { id_comment_info: commentId });

export const requestCommentSubmit = ({ body, ...post }: PostKey & { body: CommentBody }) =>
  sendRequest('POST', `${postPath(post)}/comment`, body);

export const requestCommentEdit = ({ body, ...post }: PostKey & { body: CommentBody }) =>
  sendRequest('PUT', `${postPath(post)}/comment`, body);

export const requestCommentDelete = ({ type, id, commentId }: ThreadKey) =>
  sendRequest('DELETE', commentPath({ type, contentId: id, commentId }));

export const requestCommentPush = ({ body, ...post }: PostKey & { body: { push: YesNo } }) =>
  sendRequest('POST', `${postPath(post)}/push`, body);

/** `id_cargrade` is one of the two cars that the post compares. */
type VoteBody = { id_cargrade: number; is_vote: YesNo };

export const requestVote = ({ body, ...post }: PostKey & { body: VoteBody }) =>
  sendRequest('POST', `${postPath(post)}/vs_vote`, body);

export const requestContentReport = (post: PostKey) => sendRequest('POST', `${postPath(post)}/report`);

export const requestCommentReport = (comment: CommentKey) =>
  sendRequest('POST', `${commentPath(comment)}/report`);

export const requestContentLike = ({ body, ...post }: PostKey & { body: LikeBody }) =>
  sendRequest('POST', `${postPath(post)}/like`, body);

export const requestCommentLike = ({ body, ...comment }: CommentKey & { body: LikeBody }) =>
  sendRequest('POST', `${commentPath(comment)}/like`, body);
