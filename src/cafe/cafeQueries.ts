import { useInfiniteQuery, useQuery } from '@tanstack/react-query';

import { FORUMS_CHECK_COUNTS } from '@/core/api/apiPaths';
import { isYes } from '@/core/api/isYes';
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

export const POPULAR_CAFES_KEY = 'forumList';
export const JOINED_CAFES_PREVIEW_KEY = 'myCafeListPreivew';
export const JOINED_CAFES_KEY = 'myCafeList';

/** Fetches all cafes page by page, the most popular ones first. */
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

/** Fetches some of the cafes that the member has joined, each with its latest posts. */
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

/** Asks the server if the member may create another cafe. The query fails if the member already has too many. */
export const useCheckCafeLimit = () =>
  useQuery({
    queryKey: [FORUMS_CHECK_COUNTS],
    // Only a failure matters. But a query must return something, so it returns true.
    queryFn: () => fetchForumCountCheck().then(() => true),
    networkMode: 'always',
    // Without a retry, the user sees at once why no cafe can be created.
    retry: false,
    // Don't cache the answer, because the number of cafes may change.
    gcTime: 0,
    ...noAutomaticRefetch,
  });

/** Asks the server if a cafe can be renamed now, and otherwise on which day. */
export function useRenamePermission(cafeId: number | undefined) {
  const { data } = useQuery({
    queryKey: ['forumTitleUpdatable', cafeId],
    queryFn: () => fetchForumTitleUpdatableData(cafeId!),
    enabled: cafeId !== undefined,
    gcTime: 0,
  });
  // While the request is running, the cafe can't be renamed.
  return { updatable: isYes(data?.updatable), updatable_date: data?.updatable_date ?? '' };
}
