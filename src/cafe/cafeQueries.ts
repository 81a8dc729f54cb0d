import { useInfiniteQuery, useQuery } from '@tanstack/react-query';

import { FORUMS_CHECK_COUNTS } from '@/core/api/apiPaths';
import { noAutomaticRefetch } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import type { PostListQueryName } from '@/posts/postChange';

import {
  fetchAllMyCafeList,
  fetchCafeHotContentsPreviewList,
  fetchForumList,
  fetchMyCafeListPreview,
} from './cafeQueryApi';
import { fetchForumCountCheck, fetchForumTitleUpdatableData } from './forumApi';
import type { TitleUpdatable } from './types';

export const POPULAR_CAFES_KEY = 'forumList';
export const JOINED_CAFES_PREVIEW_KEY = 'myCafeListPreivew';
export const JOINED_CAFES_KEY = 'myCafeList';

/** Fetches the list of all cafes page by page. The most popular ones come first. */
export function useFetchPopularCafes() {
  const isLoggedIn = useIsLoggedIn();
  return useInfiniteQuery({
    queryKey: [POPULAR_CAFES_KEY, { isLoggedIn }],
    queryFn: ({ pageParam: page }) => fetchForumList({ page }),
    initialPageParam: 1,
    getNextPageParam: ({ isLast, nextPage }) => (isLast ? undefined : nextPage),
    select: ({ pages }) => pages.flatMap(({ result }) => result),
  });
}

/** Fetches the first of the cafes that the member has joined, each with its latest posts. */
export function useFetchMyCafePreview() {
  const isLoggedIn = useIsLoggedIn();
  return useQuery({
    queryKey: [JOINED_CAFES_PREVIEW_KEY, { isLoggedIn }],
    queryFn: fetchMyCafeListPreview,
    enabled: isLoggedIn,
  });
}

export const useFetchCafeHotPosts = () =>
  useQuery({
    queryKey: ['cafeHotContentsPreivew' satisfies PostListQueryName],
    queryFn: fetchCafeHotContentsPreviewList,
  });

export function useFetchMyCafes() {
  const isLoggedIn = useIsLoggedIn();
  return useQuery({ queryKey: [JOINED_CAFES_KEY], queryFn: fetchAllMyCafeList, enabled: isLoggedIn });
}

/**
 * Asks the server if the member may create another cafe. The query fails if the member already has too many. The answer
 * is not cached, so that each dialog gets a new one. A failed request is not retried, so that the dialog can show the
 * reason at once.
 */
export const useCheckCafeLimit = () =>
  useQuery({
    queryKey: [FORUMS_CHECK_COUNTS],
    queryFn: () => fetchForumCountCheck().then(() => true),
    networkMode: 'always',
    retry: false,
    gcTime: 0,
    ...noAutomaticRefetch,
  });

/**
 * Asks the server if a cafe can be renamed now. If not, `updatable_date` is the first day on which it can. While the
 * request is running, `updatable` is false.
 */
export function useRenamePermission(cafeId: number | undefined): TitleUpdatable {
  const { data } = useQuery({
    queryKey: ['forumTitleUpdatable', cafeId],
    queryFn: () => fetchForumTitleUpdatableData(cafeId!),
    enabled: cafeId !== undefined,
    gcTime: 0,
  });
  return { updatable: !!data?.updatable, updatable_date: data?.updatable_date ?? '' };
}
