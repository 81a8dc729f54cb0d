import { FORUMS, FORUMS_CHECK_COUNTS, FORUMS_CHECK_TITLE, FORUMS_THUMBNAIL, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getReplyData, getData } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/urlParts';
import { sanitizeCafe } from '@/posts/memberContent';
import { PHOTO_UPLOAD_CONFIG } from '@/posts/postingApi';
import { fetchNotice } from '@/posts/postListApi';
import type { IdParam } from '@/posts/types';

import type { CafeChange, CafeInfo, NewCafe, TitleUpdatable } from './types';

export const cafePath = (id: IdParam) => `${V7_1}/${FORUMS}/${toPathSegment(id)}`;

export const fetchForumInfoData = async (id: IdParam) =>
  sanitizeCafe(await getData<CafeInfo | null>(cafePath(id))) ?? null;

/** Fails without a cafe in the reply, too. */
export async function fetchCafe(id: IdParam) {
  const cafe = await fetchForumInfoData(id);
  if (!cafe?.id) throw new Error('The reply has no cafe.');
  return cafe;
}

/** The latest one, if the cafe has any. */
export const fetchForumNoticeData = async (id: IdParam) => (await fetchNotice({ forum_id: id })).data[0];

export const fetchForumTitleUpdatableData = (id: number) => getData<TitleUpdatable>(`${cafePath(id)}/date`);

export const fetchForumCountCheck = () => apiClient.get(`${V7_1}/${FORUMS_CHECK_COUNTS}`);

export const requestDuplicateForumCheck = (title: string) =>
  apiClient.get(`${V7_1}/${FORUMS_CHECK_TITLE}?title=${encodeURIComponent(title)}`);

export async function requestForumThumbnailUpload(form: FormData) {
  type Stored = MainApiEnvelope<{ id_image: number } | null>;
  const path = `${V7_1}/${FORUMS_THUMBNAIL}`;
  const picture = getReplyData(await apiClient.post<Stored>(path, form, PHOTO_UPLOAD_CONFIG));
  if (!picture?.id_image) throw new Error('The reply has no picture.');
  return picture;
}

export async function requestForumCreate(body: NewCafe) {
  type Created = MainApiEnvelope<{ id: number } | null>;
  const cafe = getReplyData(await apiClient.post<Created>(`${V7_1}/${FORUMS}`, body));
  if (!cafe?.id) throw new Error('The reply names no cafe.');
  return cafe;
}

export const updateForumInfo = ({ forumId, body }: { forumId: number; body: CafeChange }) =>
  apiClient.patch(cafePath(forumId), body);

/** With `deleted_dt` in the reply the cafe is gone. Without it the seven days before its closure have begun. */
export const deleteForum = async (id: number) =>
  getReplyData(await apiClient.delete<MainApiEnvelope<{ deleted_dt?: string | null } | null>>(cafePath(id)));

export const putForumCloseCacnel = (id: number) => apiClient.put(`${cafePath(id)}/activate`);

export const requestForumReport = ({ forumId, contents }: { forumId: IdParam; contents: string }) =>
  apiClient.post(`${cafePath(forumId)}/report`, { contents });
