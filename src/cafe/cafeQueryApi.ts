import {
  FORUMS_USER_FORUM,
  FORUMS_USER_FORUM_CONTENTS_HOT_PREVIEW,
  FORUMS_USER_FORUM_JOINED,
  FORUMS_USER_FORUM_JOINED_PREVIEW,
  V7_2,
} from '@/core/api/apiPaths';
import { apiClient } from '@/core/api/http';
import { addQueryParams } from '@/core/api/urlParts';
import type { CafeListItem } from '@/posts/forums';
import { getCafes, getPosts, toInfinitePage } from '@/posts/postListApi';
import type { PagedReply } from '@/posts/types';

import { getCafePath } from './forumApi';
import type { JoinedCafePreview, JoinedCafes } from './types';

const getCafeList = <Item>(path: string): Promise<PagedReply<Item> & JoinedCafes<Item>> =>
  getCafes<Item>(`${V7_2}/${path}`);

/** Fetches one page of all cafes. The most popular cafes come first. */
export const fetchForumList = async ({ page = 1 } = {}) =>
  toInfinitePage(await getCafeList<CafeListItem>(addQueryParams(FORUMS_USER_FORUM, { page })), page);

export const fetchMyCafeListPreview = () => getCafeList<JoinedCafePreview>(FORUMS_USER_FORUM_JOINED_PREVIEW);

export const fetchAllMyCafeList = () => getCafeList<CafeListItem>(FORUMS_USER_FORUM_JOINED);

export const fetchCafeHotContentsPreviewList = () =>
  getPosts(`${V7_2}/${FORUMS_USER_FORUM_CONTENTS_HOT_PREVIEW}`);

export const requestJoinCafe = (id: number) => apiClient.post(`${getCafePath(id)}/subscribe`);

export const requestLeaveCafe = (id: number) => apiClient.delete(`${getCafePath(id)}/subscribe`);
