import { keepPreviousData, useQuery, type QueryKey, type UseQueryOptions } from '@tanstack/react-query';

import {
  GUEST_USER_INFO,
  SIMILAR_CARS,
  SSO_SYNC_ACCOUNT,
  USER_CAR_INTEREST,
  USER_CAR_VIEW_GRADE,
} from '@/core/api/apiPaths';
import { noAutomaticRefetch, failsOffline, usesGuestToken } from '@/core/api/query';
import { sendChange } from '@/core/api/sending';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { useAppSelector } from '@/core/state/store';
import { isEmpty } from '@/core/utils';

import { fetchSocialSyncAccount, requestBlockUser } from './authApi';
import {
  fetchInterestedCarPreviewData,
  fetchRecentlyViewedCarData,
  fetchSimilarViewedCarData,
  requestGuestUserInfo,
} from './userApi';

/** Gives nothing while the query does not run, and until its first answer. */
function useLoaded<Data extends object>(
  queryKey: QueryKey,
  enabled: boolean,
  queryFn: () => Promise<Data | null | undefined>,
  options?: Pick<UseQueryOptions<Data | null>, 'refetchOnReconnect' | 'structuralSharing'> & {
    placeholderData?: typeof keepPreviousData;
  },
) {
  const { data } = useQuery({
    queryKey,
    enabled,
    // Nothing is an answer too. As a failure, it would leave what was there before.
    queryFn: async () => (await queryFn()) ?? null,
    ...options,
  });
  return enabled && data ? { data, isLoading: false as const } : undefined;
}

export const useFetchUserInterestedCarPreview = () =>
  useLoaded(
    [USER_CAR_INTEREST],
    useIsLoggedIn(),
    async () => {
      const reply = await fetchInterestedCarPreviewData();
      return reply.data?.interest;
    },
    {
      // The same cars, loaded anew, are news for a bookmark that was switched off here, and on again elsewhere.
      structuralSharing: false,
      // One that was just switched off keeps its row, so that it can be switched on again.
      refetchOnReconnect: ({ state }) => state.status !== 'success',
    },
  );

export const useFetchUserRecentlyViewedCar = (isWanted: boolean) =>
  useLoaded([USER_CAR_VIEW_GRADE], useIsLoggedIn() && isWanted, async () => {
    const viewed = await fetchRecentlyViewedCarData();
    return viewed?.infos;
  });

export const useFetchSimilarCars = (gradeId?: number | string | null) =>
  useLoaded(
    [SIMILAR_CARS, gradeId],
    !isEmpty(gradeId),
    () => fetchSimilarViewedCarData(gradeId!),
    // Without them, the home would jump at every return from another car.
    { placeholderData: keepPreviousData },
  );

/** How the member signs in: the address, and the platform that it belongs to. */
export function useSignInAccount() {
  const userId = useAppSelector((state) => state.auth.userId);
  const account = useLoaded([SSO_SYNC_ACCOUNT, userId], userId !== null, async () => {
    const reply = await fetchSocialSyncAccount(userId);
    return reply.data.result;
  });
  return account?.data;
}

/** The guest whose sign-up it is. Asked for once, as it fills a form that is the guest's from then on. */
export function useGuestInfo(isGuest: boolean) {
  const { data } = useQuery({
    queryKey: [GUEST_USER_INFO],
    queryFn: requestGuestUserInfo,
    enabled: isGuest,
    staleTime: Infinity,
    gcTime: 0,
    retry: false,
    ...failsOffline,
    ...noAutomaticRefetch,
    ...usesGuestToken,
  });
  return data?.guest_info;
}

/** The caller records the block on the device once the server has taken it. */
export const useUpdateBlockUser = (idUser: number) => () => sendChange(() => requestBlockUser(idUser));
