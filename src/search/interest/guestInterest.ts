import { keepPreviousData, useQuery } from '@tanstack/react-query';

import type { CarListItem } from '@/cars/list/types';
import { GUEST_CAR_INTEREST, GUEST_CAR_RECENT_VIEW, V7_1 } from '@/core/api/apiPaths';
import { getData } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

/** `gradeIds` are joined by commas. */
const guestCarsRequest = (path: string) => (gradeIds: string) =>
  getData<CarListItem[] | null>(addQueryParams(`${V7_1}/${path}`, { grades: gradeIds }));

export const getGuestViewedCarList = guestCarsRequest(GUEST_CAR_RECENT_VIEW);

/** The first few of the given grades. */
export const getGuestViewedCarPreviewList = guestCarsRequest(GUEST_CAR_INTEREST);

/** Gives nothing without `gradeIds`, and before the first reply. */
function useGuestCars(
  path: string,
  request: typeof getGuestViewedCarList,
  gradeIds: string,
  isWanted = true,
) {
  const enabled = isWanted && gradeIds !== '';
  const { data } = useQuery({
    queryKey: [path, gradeIds],
    queryFn: () => request(gradeIds),
    enabled,
    // One more car is no reason for the list to vanish meanwhile.
    placeholderData: keepPreviousData,
    retry: false,
  });
  return enabled && data ? { data, isLoading: false } : undefined;
}

type ViewedCars = { gradeIds?: string; isCorrectTab: boolean };

export function useFetchGuestViewedCarList({ gradeIds = '', isCorrectTab }: ViewedCars) {
  const isGuest = !useIsLoggedIn();
  return useGuestCars(GUEST_CAR_RECENT_VIEW, getGuestViewedCarList, gradeIds, isGuest && isCorrectTab);
}

export const useFetchGuestInterestedCarPreview = (gradeIds = '') =>
  useGuestCars(GUEST_CAR_INTEREST, getGuestViewedCarPreviewList, gradeIds);
