import { createBearerHeader } from '@/core/api/bearerHeader';
import { noAutomaticRefetch, FOREGROUND_STALE_TIME, sameForEveryone, useQueryApi } from '@/core/api/query';
import { useAppSelector } from '@/core/state/store';

import {
  comparisonKeyOf,
  pairOf,
  pairPathOf,
  type ComparedIds,
  type ComparisonReply,
} from './comparisonRecord';

/** The one request of a comparison. */
export function useFetchComparison(ids: ComparedIds) {
  const accessToken = useAppSelector(({ auth }) => auth.accessToken);
  const pairPath = pairPathOf(ids);
  const { data, isFetching, refetch } = useQueryApi<ComparisonReply>(comparisonKeyOf(pairPath), {
    requestConfig: accessToken ? { headers: createBearerHeader(accessToken) } : undefined,
    queryConfig: {
      enabled: Boolean(pairPath),
      // A reload that fails would take away what is being read.
      staleTime: ({ state }) => (pairOf(state.data) ? FOREGROUND_STALE_TIME : 0),
      ...sameForEveryone,
      ...noAutomaticRefetch,
    },
  });
  const pair = pairPath ? pairOf(data) : undefined;
  return {
    pair,
    isLoading: isFetching && !pair,
    retry: pairPath ? () => void refetch() : undefined,
  };
}
