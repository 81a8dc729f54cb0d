import { useQuery, type QueryKey } from '@tanstack/react-query';

import { COMMUNITY_HOME_CONTENTS } from '@/core/api/apiPaths';

import { fetchAllCommunityInfiniteList, type PostFilter } from './postListApi';

type ListQuery = { queryKey: QueryKey; page?: number; params?: PostFilter };

/** Only `queryKey` tells the lists apart: with another page or filter it must change too. */
export function useFetchCommunityDetailList({ queryKey, page, params }: ListQuery) {
  const { data, isLoading, refetch } = useQuery({
    queryKey: [COMMUNITY_HOME_CONTENTS, ...queryKey],
    queryFn: () => fetchAllCommunityInfiniteList({ page, params }),
  });
  return { data: data?.result, isLoading, refetch };
}
