import { useQuery } from '@tanstack/react-query';

import { GET_ESTIMATE, V7_1 } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';
import { getData } from '@/core/api/requests';

/** How many estimates were calculated so far, and how many purchase consultations were requested. */
export type EstimateAggregation = { estimate_request_total_count: number; buy_request_total_count: number };

export const fetchEstimateAggregation = () => getData<EstimateAggregation>(`${V7_1}/${GET_ESTIMATE}`);

/**
 * Loads how many estimates and consultations there were so far. Returns 0 until the counts are loaded. Read the counts
 * with `getCountsOrEmpty`, which handles the 0.
 */
export function useFetchConsultingCount(): EstimateAggregation | 0 {
  const { data } = useQuery({
    queryKey: [GET_ESTIMATE],
    ...sameForEveryone,
    queryFn: fetchEstimateAggregation,
    // The counts are only decoration, so a failed request is not repeated.
    retry: false,
  });
  return data || 0;
}

/** Turns the 0 that `useFetchConsultingCount` returns during the load into an empty object. */
export const getCountsOrEmpty = (
  counts: ReturnType<typeof useFetchConsultingCount>,
): Partial<EstimateAggregation> => counts || {};
