import { keepPreviousData, useQuery, type QueryKey, type UseQueryOptions } from '@tanstack/react-query';

import {
  GUEST_USER_INFO,
  SIMILAR_CARS,
  SSO_SYNC_ACCOUNT,
  USER_CAR_INTEREST,
  USER_CAR_VIEW_GRADE,
} from '@/core/api/apiPaths';
import { noAutomaticRefetch, failsOffline, usesGuestToken } from '@/core/api/query';
import { requireList } from '@/core/api/requests';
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

/** Runs a query. Returns undefined while the data load, if there are none, and if the query is disabled. */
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
    // Return null for an empty answer. TanStack Query would treat undefined as a failure, and keep the previous data.
    queryFn: async () => (await queryFn()) ?? null,
    ...options,
  });
  return enabled && data ? { data, isLoading: false as const } : undefined;
}

/** Returns the member's bookmarked or recently viewed cars. The field `type` says which of them. */
export const useFetchUserInterestedCarPreview = () =>
  useLoadedData(
    [USER_CAR_INTEREST],
    useIsLoggedIn(),
    async () => {
      const reply = await fetchInterestedCarPreviewData();
      return reply.data?.interest;
    },
    {
      // Return a new object after each refetch, even if the cars are the same. When components get a new object, they
      // also update the bookmarks, which the member may have changed on another device.
      structuralSharing: false,
      // When the device is online again, refetch the list only if it has not loaded before. If the member has just
      // removed a bookmark, the car must stay in the list, so that the member can add the bookmark again.
      refetchOnReconnect: ({ state }) => state.status !== 'success',
    },
  );

export const useFetchUserRecentlyViewedCar = (isEnabled: boolean) =>
  useLoadedData([USER_CAR_VIEW_GRADE], useIsLoggedIn() && isEnabled, async () => {
    const viewed = await fetchRecentlyViewedCarData();
    return viewed && requireList(viewed.infos);
  });

/** Returns cars that cost about as much as the given car. `gradeId` is the ID of its equipment level. */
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

/** Returns the name and phone number of the signed-in guest, to fill in the sign-up form. */
export function useGuestInfo(isGuest: boolean) {
  const { data } = useQuery({
    queryKey: [GUEST_USER_INFO],
    queryFn: requestGuestUserInfo,
    enabled: isGuest,
    // Load the data only once. A refetch would overwrite what the guest has typed in the form.
    staleTime: Infinity,
    gcTime: 0,
    retry: false,
    ...failsOffline,
    ...noAutomaticRefetch,
    ...usesGuestToken,
  });
  return data?.guest_info;
}

/** Returns a function that blocks a user on the server. The caller must also store the block on the device. */
export const useUpdateBlockUser = (idUser: number) => () => sendChange(() => requestBlockUser(idUser));
