import { FORUMS, FORUMS_CHECK_COUNTS, FORUMS_CHECK_TITLE, FORUMS_THUMBNAIL, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { getData } from '@/core/api/requests';
import { toPathSegment } from '@/core/api/withQuery';
import type { PostId } from '@/posts/types';

import type { CafeChange, CafeInfo, NewCafe, TitleUpdatable } from './types';

export const cafePath = (id: PostId) => `${V7_1}/${FORUMS}/${toPathSegment(id)}`;

export const fetchForumInfoData = (id: PostId) => getData<CafeInfo | null>(cafePath(id));

export const fetchForumTitleUpdatableData = (id: number) => getData<TitleUpdatable>(`${cafePath(id)}/date`);

export const fetchForumCountCheck = () => apiClient.get(`${V7_1}/${FORUMS_CHECK_COUNTS}`);

export const requestDuplicateForumCheck = (title: string) =>
  apiClient.get(`${V7_1}/${FORUMS_CHECK_TITLE}?title=${encodeURIComponent(title)}`);

export const requestForumThumbnailUpload = (form: FormData) =>
  apiClient.post<MainApiEnvelope<{ id_image: number }>>(`${V7_1}/${FORUMS_THUMBNAIL}`, form);

export const requestForumCreate = (body: NewCafe) =>
  apiClient.post<MainApiEnvelope<{ id: number }>>(`${V7_1}/${FORUMS}`, body);

export const updateForumInfo = ({ forumId, body }: { forumId: number; body: CafeChange }) =>
  apiClient.patch(cafePath(forumId), body);

/** With `deleted_dt` in the reply the cafe is gone. Without it the seven days before its closure have begun. */
export const deleteForum = (id: number) =>
  apiClient.delete<MainApiEnvelope<{ deleted_dt?: string | null }>>(cafePath(id));

export const putForumCloseCacnel = (id: number) => apiClient.put(`${cafePath(id)}/activate`);

export const requestForumReport = ({ forumId, contents }: { forumId: PostId; contents: string }) =>
  apiClient.post(`${cafePath(forumId)}/report`, { contents });
