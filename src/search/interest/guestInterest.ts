import { useQuery } from '@tanstack/react-query';

import type { CarListItem } from '@/cars/list/types';
import { GUEST_CAR_INTEREST, GUEST_CAR_RECENT_VIEW, V7_1 } from '@/core/api/apiPaths';
import { apiClient, type MainApiEnvelope } from '@/core/api/http';
import { failureAsValue } from '@/core/api/requestFailure';
import { withQuery } from '@/core/api/withQuery';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

/** `gradeIds` are joined by commas. Never rejects: a failure takes the place of the reply's body. */
const getCars = (path: string, gradeIds: string) =>
  failureAsValue(
    apiClient
      .get<MainApiEnvelope<CarListItem[]>>(withQuery(`${V7_1}/${path}`, { grades: gradeIds }))
      .then((reply) => reply.data),
  );

export const getGuestViewedCarList = (gradeIds: string) => getCars(GUEST_CAR_RECENT_VIEW, gradeIds);
export const getGuestViewedCarPreviewList = (gradeIds: string) => getCars(GUEST_CAR_INTEREST, gradeIds);

/** Gives nothing without grades, before the first reply and after a failure. */
function useGuestCars(key: string, request: typeof getGuestViewedCarList, gradeIds: string, isWanted = true) {
  const enabled = isWanted && gradeIds !== '';
  const { data } = useQuery({
    queryKey: [key, gradeIds],
    queryFn: async () => (await request(gradeIds))?.data ?? null,
    enabled,
  });
  return enabled && data ? { data, isLoading: false } : undefined;
}

type ViewedCars = { gradeIds?: string; isCorrectTab: boolean };

export function useFetchGuestViewedCarList({ gradeIds = '', isCorrectTab }: ViewedCars) {
  const isGuest = !useIsLoggedIn();
  return useGuestCars(GUEST_CAR_RECENT_VIEW, getGuestViewedCarList, gradeIds, isGuest && isCorrectTab);
}

/** The first few of the given grades. */
export const useFetchGuestInterestedCarPreview = (gradeIds = '') =>
  useGuestCars(GUEST_CAR_INTEREST, getGuestViewedCarPreviewList, gradeIds);
