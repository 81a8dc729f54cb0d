import { useQuery, type QueryKey } from '@tanstack/react-query';

import { COMMUNITY_HOME_CONTENTS } from '@/core/api/apiPaths';

import { fetchAllCommunityInfiniteList, type PostFilter } from './postListApi';

type ListQuery = { queryKey: QueryKey; page?: number; params?: PostFilter };

/** Loads a page of the community's posts. Each page and each filter needs its own `queryKey` for the cache. */
export function useFetchCommunityDetailList({ queryKey, page, params }: ListQuery) {
  const { data, isLoading, refetch } = useQuery({
    queryKey: [COMMUNITY_HOME_CONTENTS, ...queryKey],
    queryFn: () => fetchAllCommunityInfiniteList({ page, params }),
  });
  return { data: data?.result, isLoading, refetch };
}
