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

export const POPULAR_CAFES = 'forumList';
export const JOINED_PREVIEW = 'myCafeListPreivew';
export const JOINED_CAFES = 'myCafeList';

export function useFetchForumList() {
  const isLoggedIn = useIsLoggedIn();
  return useInfiniteQuery({
    queryKey: [POPULAR_CAFES, { isLoggedIn }],
    queryFn: ({ pageParam: page }) => fetchForumList({ page }),
    initialPageParam: 1,
    getNextPageParam: ({ isLast, nextPage }) => (isLast ? undefined : nextPage),
    select: ({ pages }) => pages.flatMap(({ result }) => result),
  });
}

export function useFetchMyCafePreview() {
  const isLoggedIn = useIsLoggedIn();
  return useQuery({
    queryKey: [JOINED_PREVIEW, { isLoggedIn }],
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
  return useQuery({ queryKey: [JOINED_CAFES], queryFn: fetchAllMyCafeList, enabled: isLoggedIn });
}

/** Fails when the member may run no further cafe. Each dialog asks once, and tells the answer at once. */
export const useForumCountCheck = () =>
  useQuery({
    queryKey: [FORUMS_CHECK_COUNTS],
    queryFn: () => fetchForumCountCheck().then(() => true),
    networkMode: 'always',
    retry: false,
    gcTime: 0,
    ...noAutomaticRefetch,
  });

/** Whether the cafe's name may change now. It stays locked until the server has said so, at every visit anew. */
export function useRenaming(cafeId: number | undefined): TitleUpdatable {
  const { data } = useQuery({
    queryKey: ['forumTitleUpdatable', cafeId],
    queryFn: () => fetchForumTitleUpdatableData(cafeId!),
    enabled: cafeId !== undefined,
    gcTime: 0,
  });
  return { updatable: !!data?.updatable, updatable_date: data?.updatable_date ?? '' };
}
