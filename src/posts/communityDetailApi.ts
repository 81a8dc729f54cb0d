import { COMMUNITY, V7 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getData } from '@/core/api/requests';
import { toPathSegment, addQueryParams } from '@/core/api/urlParts';

import { sanitizeCommentPage, readPost, sanitizePosts } from './memberContent';
import type { IdParam, YesNo } from './types';

export const COMMENTS_PER_PAGE = 50;

export type PostKey = { type: IdParam; id: IdParam };
export type CommentKey = { type: IdParam; contentId: IdParam; commentId: IdParam };
export type CommentOrder = 'default' | 'like';
/** A quiet one fails without a toast. */
export type ReloadOptions = { isQuiet?: boolean };
export type CommentPageQuery = PostKey &
  ReloadOptions & {
    order?: CommentOrder;
    pageNum?: number;
    /** Leads on to the last page, if that is a later one by now. */
    isLastWanted?: boolean;
  };
export type ThreadKey = PostKey & { commentId: IdParam };
export type LikeBody = { is_like: YesNo };

export type CommentBody = {
  comment: string;
  id_image?: number | null;
  /** The thread's root for a reply; the comment itself for an edit. */
  id_comment_info?: IdParam;
};

const postPath = ({ type, id }: PostKey) => `${V7}/${COMMUNITY}/${toPathSegment(type)}/${toPathSegment(id)}`;

const commentPath = ({ type, contentId, commentId }: CommentKey) =>
  `${postPath({ type, id: contentId })}/comment/${toPathSegment(commentId)}`;

/** Rejects unless the reply holds a record. */
async function read<Data>(path: string, toRecord: (received: unknown) => Data | undefined): Promise<Data> {
  const data = toRecord(await getData(path));
  if (!data) throw new Error('The reply has no record.');
  return data;
}

/** The `data` of a write may be anything, or missing. */
async function send(method: 'POST' | 'PUT' | 'DELETE', url: string, data?: object): Promise<unknown> {
  const reply = await apiClient.request<MainApiEnvelope>({ method, url, data });
  return reply.data?.data;
}

const readComments = (post: PostKey, page: number, choice: Record<string, IdParam>) =>
  read(
    addQueryParams(`${postPath(post)}/comment`, { page, page_per_count: COMMENTS_PER_PAGE, ...choice }),
    sanitizeCommentPage,
  );

export const fetchCommunityDetailData = (post: PostKey) => read(postPath(post), readPost);

export const fetchCommunityDetailHotData = async (post: PostKey) =>
  sanitizePosts(await getData(`${postPath(post)}/hot`)) ?? [];

export const fetchCommentData = ({ order = 'default', pageNum = 1, ...post }: CommentPageQuery) =>
  readComments(post, pageNum, { order });

export const fetchBestCommentData = (post: PostKey) => readComments(post, 1, { order: 'best' });

export const fetchCommentDetailData = ({ commentId, ...post }: ThreadKey) =>
  readComments(post, 1, { id_comment_info: commentId });

export const requestCommentSubmit = ({ body, ...post }: PostKey & { body: CommentBody }) =>
  send('POST', `${postPath(post)}/comment`, body);

export const requestCommentEdit = ({ body, ...post }: PostKey & { body: CommentBody }) =>
  send('PUT', `${postPath(post)}/comment`, body);

export const requestCommentDelete = ({ type, id, commentId }: ThreadKey) =>
  send('DELETE', commentPath({ type, contentId: id, commentId }));

export const requestCommentPush = ({ body, ...post }: PostKey & { body: { push: YesNo } }) =>
  send('POST', `${postPath(post)}/push`, body);

/** The grade is one of the post's pair. */
type VoteBody = { id_cargrade: number; is_vote: YesNo };

export const requestVote = ({ body, ...post }: PostKey & { body: VoteBody }) =>
  send('POST', `${postPath(post)}/vs_vote`, body);

export const requestContentReport = (post: PostKey) => send('POST', `${postPath(post)}/report`);

export const requestCommentReport = (comment: CommentKey) => send('POST', `${commentPath(comment)}/report`);

export const requestContentLike = ({ body, ...post }: PostKey & { body: LikeBody }) =>
  send('POST', `${postPath(post)}/like`, body);

export const requestCommentLike = ({ body, ...comment }: CommentKey & { body: LikeBody }) =>
  send('POST', `${commentPath(comment)}/like`, body);
