import { useQuery } from '@tanstack/react-query';

import type { CarListItem } from '@/cars/list/types';
import { GUEST_CAR_INTEREST, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { withQuery } from '@/core/api/withQuery';

/** `gradeIds` are joined by commas. Never rejects: a failure takes the place of the reply's body. */
export const getGuestViewedCarPreviewList = (gradeIds: string) =>
  failureAsValue(
    apiClient
      .get<MainApiEnvelope<CarListItem[]>>(withQuery(`${V7_1}/${GUEST_CAR_INTEREST}`, { grades: gradeIds }))
      .then((reply) => reply.data),
  );

/** The first few of the given grades. Nothing without any, before the first reply and after a failure. */
export function useFetchGuestInterestedCarPreview(gradeIds = '') {
  const enabled = gradeIds !== '';
  const { data } = useQuery({
    queryKey: [GUEST_CAR_INTEREST, gradeIds],
    queryFn: async () => (await getGuestViewedCarPreviewList(gradeIds)).data ?? null,
    enabled,
  });
  return enabled && data ? { data, isLoading: false } : undefined;
}
