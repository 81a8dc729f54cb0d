import { keepPreviousData, useQuery } from '@tanstack/react-query';

import type { CarListItem } from '@/cars/list/types';
import { GUEST_CAR_INTEREST, GUEST_CAR_RECENT_VIEW, V7_1 } from '@/core/api/apiPaths';
import { getList } from '@/core/api/requests';
import { addQueryParams } from '@/core/api/urlParts';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';

/** Creates a function that requests cars by their IDs, which are separated by commas. */
const createCarsRequest = (path: string) => (gradeIds: string) =>
  getList<CarListItem>(addQueryParams(`${V7_1}/${path}`, { grades: gradeIds }));

export const getGuestViewedCarList = createCarsRequest(GUEST_CAR_RECENT_VIEW);

/** Returns only the first few of the given cars. */
export const getGuestViewedCarPreviewList = createCarsRequest(GUEST_CAR_INTEREST);

/** Loads the cars with the given IDs, which are separated by commas. Undefined until they are loaded. */
function useCarsByGradeIds(
  path: string,
  request: typeof getGuestViewedCarList,
  gradeIds: string,
  isNeeded = true,
) {
  const enabled = isNeeded && gradeIds !== '';
  const { data } = useQuery({
    queryKey: [path, gradeIds],
    queryFn: () => request(gradeIds),
    enabled,
    // If the IDs change, the old cars stay until the new ones are loaded.
    placeholderData: keepPreviousData,
    retry: false,
  });
  return enabled && data ? { data, isLoading: false } : undefined;
}

type ViewedCarsOptions = { gradeIds?: string; isActive: boolean };

export function useFetchGuestViewedCarList({ gradeIds = '', isActive }: ViewedCarsOptions) {
  const isGuest = !useIsLoggedIn();
  return useCarsByGradeIds(GUEST_CAR_RECENT_VIEW, getGuestViewedCarList, gradeIds, isGuest && isActive);
}

export const useFetchGuestInterestedCarPreview = (gradeIds = '') =>
  useCarsByGradeIds(GUEST_CAR_INTEREST, getGuestViewedCarPreviewList, gradeIds);
