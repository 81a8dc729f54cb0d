import { FORUMS, FORUMS_CHECK_COUNTS, FORUMS_CHECK_TITLE, FORUMS_THUMBNAIL, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getRefusal } from '@/core/api/requestFailure';
import { getReplyData, getData } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/urlParts';
import { sanitizeCafe } from '@/posts/memberContent';
import { PHOTO_UPLOAD_CONFIG } from '@/posts/postingApi';
import { fetchNotice } from '@/posts/postListApi';
import type { IdParam } from '@/posts/types';

import type { CafeChange, CafeInfo, NewCafe, TitleUpdatable } from './types';

export const getCafePath = (id: IdParam) => `${V7_1}/${FORUMS}/${toPathSegment(id)}`;

export const fetchForumInfoData = async (id: IdParam) =>
  sanitizeCafe(await getData<CafeInfo | null>(getCafePath(id))) ?? null;

/** Fetches a cafe. Throws an error if the reply contains none. */
export async function fetchCafe(id: IdParam) {
  const cafe = await fetchForumInfoData(id);
  if (!cafe?.id) throw new Error('The reply has no cafe.');
  return cafe;
}

/** Fetches the latest notice of a cafe. Returns undefined if the cafe has no notice. */
export async function fetchForumNoticeData(id: IdParam) {
  try {
    return (await fetchNotice({ forum_id: id })).data[0];
  } catch (failure) {
    // The server may answer with 404 instead of an empty list, for example after the only notice was deleted.
    if (getRefusal(failure)?.status === 404) return undefined;
    throw failure;
  }
}

export const fetchForumTitleUpdatableData = (id: number) =>
  getData<TitleUpdatable>(`${getCafePath(id)}/date`);

export const fetchForumCountCheck = () => apiClient.get(`${V7_1}/${FORUMS_CHECK_COUNTS}`);

export const requestDuplicateForumCheck = (title: string) =>
  apiClient.get(`${V7_1}/${FORUMS_CHECK_TITLE}?title=${encodeURIComponent(title)}`);

/** Uploads the picture of a cafe, and returns its ID. */
export async function requestForumThumbnailUpload(form: FormData) {
  type Reply = MainApiEnvelope<{ id_image: number } | null>;
  const path = `${V7_1}/${FORUMS_THUMBNAIL}`;
  const picture = getReplyData(await apiClient.post<Reply>(path, form, PHOTO_UPLOAD_CONFIG));
  if (!picture?.id_image) throw new Error('The reply has no picture.');
  return picture;
}

/** Creates a cafe, and returns its ID. */
export async function requestForumCreate(body: NewCafe) {
  type Reply = MainApiEnvelope<{ id: number } | null>;
  const cafe = getReplyData(await apiClient.post<Reply>(`${V7_1}/${FORUMS}`, body));
  if (!cafe?.id) throw new Error('The reply names no cafe.');
  return cafe;
}

export const updateForumInfo = ({ forumId, body }: { forumId: number; body: CafeChange }) =>
  apiClient.patch(getCafePath(forumId), body);

/**
 * Closes a cafe. If the server has deleted it at once, the reply contains the time in `deleted_dt`. If `deleted_dt` is
 * null, the cafe will be closed in seven days, and the owner can cancel the closure until then. The server may also
 * answer without any data.
 */
export async function deleteForum(id: number) {
  type Reply = MainApiEnvelope<{ deleted_dt?: string | null } | null> | null;
  return (await apiClient.delete<Reply>(getCafePath(id))).data?.data;
}

export const putForumCloseCacnel = (id: number) => apiClient.put(`${getCafePath(id)}/activate`);

export const requestForumReport = ({ forumId, contents }: { forumId: IdParam; contents: string }) =>
  apiClient.post(`${getCafePath(forumId)}/report`, { contents });
