import { useQuery } from '@tanstack/react-query';

import { GET_ESTIMATE, V7_1 } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';
import { failureAsValue } from '@/core/api/requestFailure';
import { getData } from '@/core/api/requests';

/** How many estimates were ever calculated, and how many purchase consultations requested. */
export type EstimateAggregation = { estimate_request_total_count: number; buy_request_total_count: number };

/** Never rejects: a failure takes the place of the counts. */
export const fetchEstimateAggregation = () =>
  failureAsValue(getData<EstimateAggregation>(`${V7_1}/${GET_ESTIMATE}`));

/** Gives 0 while the counts load, and the failure after one. Read the result with `countsIn`. */
export const useFetchConsultingCount = () =>
  useQuery({ queryKey: [GET_ESTIMATE], ...sameForEveryone, queryFn: fetchEstimateAggregation }).data ?? 0;

export const countsIn = (reply: ReturnType<typeof useFetchConsultingCount>): Partial<EstimateAggregation> =>
  !reply || reply instanceof Error ? {} : reply;
