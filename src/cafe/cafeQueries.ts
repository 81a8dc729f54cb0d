import { useInfiniteQuery, useQuery } from '@tanstack/react-query';

import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

import {
  fetchAllMyCafeList,
  fetchCafeHotContentsPreviewList,
  fetchForumList,
  fetchMyCafeListPreview,
} from './cafeQueryApi';

export function useFetchForumList() {
  const isLoggedIn = useIsLoggedIn();
  return useInfiniteQuery({
    queryKey: ['forumList', { isLoggedIn }],
    queryFn: ({ pageParam }) => fetchForumList({ page: pageParam }),
    initialPageParam: 1,
    getNextPageParam: ({ isLast, nextPage }) => (isLast ? undefined : nextPage),
    select: ({ pages }) => pages.flatMap(({ result }) => result),
  });
}

export function useFetchMyCafePreview() {
  const isLoggedIn = useIsLoggedIn();
  return useQuery({
    queryKey: ['myCafeListPreivew', { isLoggedIn }],
    queryFn: fetchMyCafeListPreview,
    enabled: isLoggedIn,
  });
}

export const useFetchCafeHotPosts = () =>
  useQuery({ queryKey: ['cafeHotContentsPreivew'], queryFn: fetchCafeHotContentsPreviewList });

/** A link may bring a guest here. The refusal leads to the login, and must do so only once. */
export function useFetchMyCafes() {
  const isLoggedIn = useIsLoggedIn();
  return useQuery({
    queryKey: ['myCafeList'],
    queryFn: fetchAllMyCafeList,
    ...(!isLoggedIn && { retry: false }),
  });
}
