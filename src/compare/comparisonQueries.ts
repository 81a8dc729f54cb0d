import { bearer } from '@/core/api/bearer';
import { sameForEveryone, useQueryApi } from '@/core/api/query';
import { useAppSelector } from '@/core/state/store';

import {
  comparisonKeyOf,
  pairOf,
  pairPathOf,
  type ComparedIds,
  type ComparisonReply,
} from './comparisonRecord';

/** The one request of a comparison. `carCompareRqKey` is the key under which the sections find its cars. */
export function useFetchComparison(ids: ComparedIds) {
  const accessToken = useAppSelector(({ auth }) => auth.accessToken);
  const pairPath = pairPathOf(ids);
  const carCompareRqKey = comparisonKeyOf(pairPath);
  const { data, isFetching, refetch } = useQueryApi<ComparisonReply>(carCompareRqKey, {
    requestConfig: accessToken ? { headers: bearer(accessToken) } : undefined,
    queryConfig: { enabled: Boolean(pairPath), ...sameForEveryone },
  });
  const pair = pairPath ? pairOf(data) : undefined;
  return {
    carCompareRqKey,
    pair,
    isLoading: isFetching && !pair,
    retry: pairPath ? () => void refetch() : undefined,
  };
}

/** The cars that the screen has fetched. Never sends a request. */
export function useComparedPair(carCompareRqKey: string) {
  const { data } = useQueryApi<ComparisonReply>(carCompareRqKey, {
    queryConfig: { enabled: false, ...sameForEveryone },
  });
  return pairOf(data);
}
