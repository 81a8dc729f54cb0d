import { useMutation, useQuery } from '@tanstack/react-query';
import axios from 'axios';

import { MY_POINT, POINT_STORE, POINT_VARIABLES, REFERRAL } from '@/core/api/apiPaths';
import { sameForEveryone } from '@/core/api/query';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { isEmpty } from '@/core/utils';
import { Toast } from '@/ui/overlays/Toast';

import {
  changePointToProduct,
  fetchPoint,
  fetchPointEvents,
  fetchPointStore,
  fetchPointStoreDetail,
  fetchPointVariables,
  fetchReferral,
  POINT_EVENTS,
  shareReferral,
} from './pointApi';

/** A tap made offline fails at once. Kept until the connection is back, it would act when nobody expects it. */
export const nowOrNever = { networkMode: 'always' } as const;

export const listOrNothing = <Item>(list: Item[] | undefined) => (Array.isArray(list) ? list : undefined);

export const showSoldOutToast = () => Toast.show('품절된 상품입니다.', 'none');

/** `pointData` is absent until the first load has ended, and has no `result` after a failed one. */
export function useGetPoint() {
  const { data, refetch } = useQuery({ queryKey: [MY_POINT], queryFn: fetchPoint });
  return { pointData: data, refetchPoint: refetch };
}

export function useFetchReferral() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isLoading, isRefetching } = useQuery({
    queryKey: [REFERRAL],
    queryFn: fetchReferral,
    enabled: isLoggedIn,
  });
  return isLoggedIn && data ? { data: data.data?.data, isLoading, isRefetching } : undefined;
}

/** Nothing during the first load and after a failed one. */
export function useFetchPointStore() {
  const { data, isError, isLoading, isRefetching, refetch } = useQuery({
    queryKey: [POINT_STORE],
    queryFn: fetchPointStore,
  });
  return !isError && Array.isArray(data) ? { data, isLoading, isRefetching, refetch } : undefined;
}

/** `detailData` outlives a later refusal: read `isErrorDetail` first. */
export function useFetchPointStoreDetail(id: number | undefined) {
  const { data, refetch, isLoading, isError, isFetching, error, dataUpdatedAt, errorUpdatedAt } = useQuery({
    queryKey: [POINT_STORE, id],
    queryFn: () =>
      fetchPointStoreDetail(id).catch((failure: unknown) => {
        if (axios.isAxiosError(failure) && failure.response?.status === 409) showSoldOutToast();
        throw failure;
      }),
    enabled: !isEmpty(id),
    retry: false,
    // The reply about one product must never stand in for that about the next.
    placeholderData: undefined,
    ...nowOrNever,
  });
  return {
    detailData: data,
    refetchDetail: refetch,
    isLoadingDetail: isLoading,
    isErrorDetail: isError,
    isFetching,
    error,
    answeredAt: Math.max(dataUpdatedAt, errorUpdatedAt),
  };
}

export const useMutateShare = () => useMutation({ mutationFn: shareReferral, ...nowOrNever });

export const usePointChange = () => useMutation({ mutationFn: changePointToProduct, ...nowOrNever });

export function useFetchPointEvents() {
  const { data } = useQuery({ queryKey: [POINT_EVENTS], queryFn: fetchPointEvents });
  return listOrNothing(data?.data?.data);
}

/** Nothing while they load and after a failure. */
export function useFetchPointVariables() {
  const { data, isError } = useQuery({
    queryKey: [POINT_VARIABLES],
    ...sameForEveryone,
    queryFn: fetchPointVariables,
  });
  return isError ? undefined : listOrNothing(data?.data?.result);
}
