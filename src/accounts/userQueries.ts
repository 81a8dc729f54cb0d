import { useMutation, useQuery, type QueryKey } from '@tanstack/react-query';

import { SIMILAR_CARS, USER_CAR_INTEREST, USER_CAR_VIEW_GRADE } from '@/core/api/apiPaths';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { isEmpty } from '@/core/utils';

import { requestBlockUser } from './authApi';
import {
  fetchInterestedCarPreviewData,
  fetchRecentlyViewedCarData,
  fetchSimilarViewedCarData,
} from './userApi';

/** Gives nothing while the query does not run, while it loads and after a failure. */
function useLoaded<Data>(queryKey: QueryKey, enabled: boolean, queryFn: () => Promise<Data | undefined>) {
  const { data, isSuccess } = useQuery({ queryKey, enabled, queryFn });
  return enabled && isSuccess && data ? { data, isLoading: false as const } : undefined;
}

export const useFetchUserInterestedCarPreview = () =>
  useLoaded([USER_CAR_INTEREST], useIsLoggedIn(), async () => {
    const reply = await fetchInterestedCarPreviewData();
    return reply.data.interest;
  });

export const useFetchUserRecentlyViewedCar = (isWanted: boolean) =>
  useLoaded([USER_CAR_VIEW_GRADE], useIsLoggedIn() && isWanted, async () => {
    const body = await fetchRecentlyViewedCarData();
    return body.data?.infos;
  });

export const useFetchSimilarCars = (gradeId?: number | string | null) =>
  useLoaded([SIMILAR_CARS, gradeId], !isEmpty(gradeId), async () => {
    const body = await fetchSimilarViewedCarData(gradeId!);
    return body.data;
  });

/** The caller records the block on the device and does not wait for the server. */
export function useUpdateBlockUser(idUser: number): () => void {
  const { mutate } = useMutation({ mutationFn: () => requestBlockUser(idUser) });
  return () => mutate();
}
