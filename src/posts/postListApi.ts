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
import { requireList } from '@/core/api/requests';
import { toPathSegment, addQueryParams } from '@/core/api/urlParts';
import { VIEW_TYPE } from '@/core/config/constants';

import { FORUM_ID, type CafeListItem } from './forums';
import { sanitizeCafes, sanitizePosts } from './memberContent';
import type { CommunityPostSummary, InfinitePage, PagedReply, IdParam } from './types';

/** "contents" searches the titles and texts of posts, "user" the names of their authors. */
export type PostSearchType = 'contents' | 'user';

export type CafeSearch = { search_keyword?: string; page?: number };
export type PostSearch = CafeSearch & { search_type?: PostSearchType; types?: string };
export type CafePostSearch = PostSearch & { id_forum: IdParam };
export type CafePostsQuery = { id_forum: IdParam; page?: number };

/**
 * Fetches a page of posts or cafes. Rejects if the request fails or the reply contains no list. `sanitize` removes
 * values of the wrong type, which React could not render.
 */
async function fetchSanitizedPage<Item>(
  path: string,
  sanitize: (received: unknown) => Item[] | undefined,
): Promise<PagedReply<Item>> {
  const { data: body } = await apiClient.get<PagedReply<Item> | null>(path);
  return { ...body, data: sanitize(requireList(body?.data)) ?? [] };
}

export const getPosts = (path: string) => fetchSanitizedPage(path, sanitizePosts<CommunityPostSummary>);
export const getCafes = <Item = CafeListItem>(path: string) => fetchSanitizedPage(path, sanitizeCafes<Item>);

/** If the reply has no page numbers, the page counts as the last one. */
export function toInfinitePage<Item>({ data, page }: PagedReply<Item>, pageNum: number): InfinitePage<Item> {
  const hasNextPage = !!page && (page.current ?? pageNum) < page.total;
  return { result: data, nextPage: pageNum + 1, isLast: !hasNextPage };
}

const cafePostsPath = (cafeId: IdParam) => `${V7_2}/${FORUMS_USER_FORUM}/${toPathSegment(cafeId)}/contents`;

/** Searches for posts. */
function searchPosts(
  path: string,
  { page = 0, search_keyword = '', search_type = 'contents', types }: PostSearch,
) {
  // `addQueryParams` would leave out an empty keyword, but the server expects one.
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

/** Fetches a page of the notices of a board or a cafe. */
export const fetchNotice = ({
  forum_id = FORUM_ID.FORUM_OF_ALL,
  page = 1,
  view_type = VIEW_TYPE.ONE_ITEM,
}: NoticeQuery = {}) =>
  getPosts(
    addQueryParams(`${V7_1}/${FORUMS}/${toPathSegment(forum_id)}/${FORUM_NOTICE}`, { page, view_type }),
  );

export type PostFilter = Record<string, string | number | undefined>;

/** Fetches a page of the community's posts. `params` are filters, such as a topic. */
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
