import { createBearerHeader } from '@/core/api/bearerHeader';
import { noAutomaticRefetch, FOREGROUND_STALE_TIME, sameForEveryone, useQueryApi } from '@/core/api/query';
import { useAppSelector } from '@/core/state/store';

import {
  getComparisonKey,
  readComparedPair,
  joinComparedIds,
  type ComparedIds,
  type ComparisonReply,
} from './comparisonRecord';

/** Fetches everything that the comparison of two cars shows, in one request. */
export function useFetchComparison(ids: ComparedIds) {
  const accessToken = useAppSelector(({ auth }) => auth.accessToken);
  const pairPath = joinComparedIds(ids);
  const { data, isFetching, refetch } = useQueryApi<ComparisonReply>(getComparisonKey(pairPath), {
    requestConfig: accessToken ? { headers: createBearerHeader(accessToken) } : undefined,
    queryConfig: {
      enabled: Boolean(pairPath),
      // If a refetch failed, its error would replace the comparison on the screen. So a loaded comparison is refetched
      // as rarely as possible.
      staleTime: ({ state }) => (readComparedPair(state.data) ? FOREGROUND_STALE_TIME : 0),
      ...sameForEveryone,
      ...noAutomaticRefetch,
    },
  });
  const pair = pairPath ? readComparedPair(data) : undefined;
  return {
    pair,
    isLoading: isFetching && !pair,
    retry: pairPath ? () => void refetch() : undefined,
  };
}
