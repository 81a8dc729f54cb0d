import {
  FORUM_NOTICE,
  FORUMS,
  FORUMS_CHECK_COUNTS,
  FORUMS_CHECK_TITLE,
  FORUMS_THUMBNAIL,
  V7_1,
} from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { getData } from '@/core/api/requests';
import { toPathSegment, withQuery } from '@/core/api/withQuery';
import { VIEW_TYPE } from '@/core/config/constants';
import type { CommunityPostSummary, PagedReply, PostId } from '@/posts/types';

import type { CafeChange, CafeInfo, NewCafe, TitleUpdatable } from './types';

export const cafePath = (id: PostId) => `${V7_1}/${FORUMS}/${toPathSegment(id)}`;

/** Never rejects: a failure comes as the value. */
export const fetchForumInfoData = (id: PostId) =>
  failureAsValue(apiClient.get<MainApiEnvelope<CafeInfo>>(cafePath(id)));

/** Never rejects: a failure comes as the value. */
export const fetchForumNoticeData = (id: PostId) =>
  failureAsValue(
    apiClient.get<PagedReply<CommunityPostSummary>>(
      withQuery(`${cafePath(id)}/${FORUM_NOTICE}`, { page: 1, view_type: VIEW_TYPE.ONE_ITEM }),
    ),
  );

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
