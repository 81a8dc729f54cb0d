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

/** Runs a query. Returns undefined while the query is disabled, until its first answer, and if the answer is empty. */
function useLoadedData<Data extends object>(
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
    // Null is a valid answer: the server has no data any more. TanStack Query treats undefined as a failure, and would
    // return the previous data.
    queryFn: async () => (await queryFn()) ?? null,
    ...options,
  });
  return enabled && data ? { data, isLoading: false as const } : undefined;
}

export const useFetchUserInterestedCarPreview = () =>
  useLoadedData(
    [USER_CAR_INTEREST],
    useIsLoggedIn(),
    async () => {
      const reply = await fetchInterestedCarPreviewData();
      return reply.data?.interest;
    },
    {
      // Return a new object after each refetch, also if the cars are the same. A component may show a bookmark as
      // removed, and must notice that the server still has it, because the member has added it again elsewhere.
      structuralSharing: false,
      // A removed bookmark stays in the list, so that the member can add it again. A refetch would remove it. So
      // refetch only if the cars could not be loaded before.
      refetchOnReconnect: ({ state }) => state.status !== 'success',
    },
  );

export const useFetchUserRecentlyViewedCar = (isEnabled: boolean) =>
  useLoadedData([USER_CAR_VIEW_GRADE], useIsLoggedIn() && isEnabled, async () => {
    const viewed = await fetchRecentlyViewedCarData();
    return viewed?.infos;
  });

export const useFetchSimilarCars = (gradeId?: number | string | null) =>
  useLoadedData(
    [SIMILAR_CARS, gradeId],
    !isEmpty(gradeId),
    () => fetchSimilarViewedCarData(gradeId!),
    // While the cars for another grade load, show the previous ones. Otherwise the content of the home would jump.
    { placeholderData: keepPreviousData },
  );

/** Returns the e-mail address with which the member signs in, and its platform. */
export function useSignInAccount() {
  const userId = useAppSelector((state) => state.auth.userId);
  const account = useLoadedData([SSO_SYNC_ACCOUNT, userId], userId !== null, async () => {
    const reply = await fetchSocialSyncAccount(userId);
    return reply.data.result;
  });
  return account?.data;
}

/**
 * Returns the data of the signed-in guest, for the sign-up form. They are loaded only once, because the guest may edit
 * them in the form after that.
 */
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

/** Returns a function that blocks a user on the server. The caller must store the block on the device after that. */
export const useUpdateBlockUser = (idUser: number) => () => sendChange(() => requestBlockUser(idUser));
