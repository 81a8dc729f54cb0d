import {
  COMMUNITY_HOME_CONTENTS,
  COMMUNITY_HOME_CONTENTS_SEARCH,
  FORUM_NOTICE,
  FORUMS,
  FORUMS_USER_FORUM,
  FORUMS_USER_FORUM_SEARCH,
  V7_1,
  V7_2,
} from '@/core/api/apiPaths';
import { apiClient } from '@/core/api/http';
import { toPathSegment, addQueryParams } from '@/core/api/urlParts';
import { VIEW_TYPE } from '@/core/config/constants';

import { FORUM_ID, type CafeListItem } from './forums';
import { readCafes, sanitizePosts } from './memberContent';
import type { CommunityPostSummary, InfinitePage, PagedReply, IdParam } from './types';

/** Whether a search looks into titles and bodies, or at the writers. */
export type PostSearchType = 'contents' | 'user';

export type CafeSearch = { search_keyword?: string; page?: number };
export type PostSearch = CafeSearch & { search_type?: PostSearchType; types?: string };
export type CafePostSearch = PostSearch & { id_forum: IdParam };
export type CafePostsQuery = { id_forum: IdParam; page?: number };

/** Reads one page of a list. Rejects when the request fails or its reply has no list. */
export async function getPage<Item>(path: string): Promise<PagedReply<Item>> {
  const { data: body } = await apiClient.get<PagedReply<Item> | null>(path);
  if (!Array.isArray(body?.data)) throw new Error('The reply has no list.');
  return body;
}

async function getMemberContent<Item>(
  path: string,
  read: (received: unknown) => Item[] | undefined,
): Promise<PagedReply<Item>> {
  const page = await getPage(path);
  return { ...page, data: read(page.data) ?? [] };
}

export const getPosts = (path: string) => getMemberContent(path, sanitizePosts<CommunityPostSummary>);
export const getCafes = <Item = CafeListItem>(path: string) => getMemberContent(path, readCafes<Item>);

/** Without page numbers in the reply there is no telling of a next page, so this is the last. */
export const toInfinitePage = <Item>(
  { data, page }: PagedReply<Item>,
  asked: number,
): InfinitePage<Item> => ({
  result: data,
  nextPage: asked + 1,
  isLast: !(page && page.current < page.total),
});

const cafePostsPath = (cafeId: IdParam) => `${V7_2}/${FORUMS_USER_FORUM}/${toPathSegment(cafeId)}/contents`;

/** The keyword is sent even when it is empty. */
function searchPosts(
  path: string,
  { page = 0, search_keyword = '', search_type = 'contents', types }: PostSearch,
) {
  const query = Object.entries({ page, search_keyword, search_type, ...(types && { types }) })
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&');
  return getPosts(`${path}?${query}`);
}

export const searchCommunity = (search: PostSearch) =>
  searchPosts(`${V7_2}/${COMMUNITY_HOME_CONTENTS_SEARCH}`, search);

export const searchCafePost = ({ id_forum, ...search }: CafePostSearch) =>
  searchPosts(`${cafePostsPath(id_forum)}/search`, search);

export const searchForum = ({ page, search_keyword }: CafeSearch) =>
  getCafes(addQueryParams(`${V7_2}/${FORUMS_USER_FORUM_SEARCH}`, { page, search_keyword }));

export const fetchForumDetailList = ({ id_forum, page = 1 }: CafePostsQuery) =>
  getPosts(addQueryParams(cafePostsPath(id_forum), { page }));

type NoticeQuery = { forum_id?: IdParam; page?: number; view_type?: number };

export const fetchNotice = ({
  forum_id = FORUM_ID.FORUM_OF_ALL,
  page = 1,
  view_type = VIEW_TYPE.ONE_ITEM,
}: NoticeQuery = {}) =>
  getPosts(
    addQueryParams(`${V7_1}/${FORUMS}/${toPathSegment(forum_id)}/${FORUM_NOTICE}`, { page, view_type }),
  );

export type PostFilter = Record<string, string | number | undefined>;

export async function fetchAllCommunityInfiniteList({
  page = 1,
  params,
}: {
  page?: number;
  params?: PostFilter;
}) {
  const path = addQueryParams(`${V7_2}/${COMMUNITY_HOME_CONTENTS}`, { ...params, page });
  return toInfinitePage(await getPosts(path), page);
}
