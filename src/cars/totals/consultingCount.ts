import { useQuery } from '@tanstack/react-query';

import { GET_ESTIMATE, V7_1 } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';
import { getData } from '@/core/api/requests';

/** How many estimates were ever calculated, and how many purchase consultations requested. */
export type EstimateAggregation = { estimate_request_total_count: number; buy_request_total_count: number };

export const fetchEstimateAggregation = () => getData<EstimateAggregation>(`${V7_1}/${GET_ESTIMATE}`);

/** Gives 0 until the counts have come. Read the result with `getCountsOrEmpty`. */
export function useFetchConsultingCount(): EstimateAggregation | 0 {
  const { data } = useQuery({
    queryKey: [GET_ESTIMATE],
    ...sameForEveryone,
    queryFn: fetchEstimateAggregation,
    // Decoration, which is not worth a second attempt.
    retry: false,
  });
  return data || 0;
}

export const getCountsOrEmpty = (
  reply: ReturnType<typeof useFetchConsultingCount>,
): Partial<EstimateAggregation> => reply || {};
