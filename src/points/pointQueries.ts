import {
  queryOptions,
  useMutation,
  useQuery,
  type FetchQueryOptions,
  type QueryKey,
} from '@tanstack/react-query';

import { MY_POINT, POINT_STORE, POINT_VARIABLES, REFERRAL } from '@/core/api/apiPaths';
import { noAutomaticRefetch, fetchLatest, failsOffline, sameForEveryone } from '@/core/api/query';
import { requireList } from '@/core/api/requests';
import { isWeb } from '@/core/config/platformFlags';
import { useRefreshOnFocus } from '@/core/navigation/useRefreshOnFocus';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { isEmpty } from '@/core/utils';
import { Toast } from '@/ui/overlays/Toast';

import {
  fetchPoint,
  fetchPointEvents,
  fetchPointStore,
  fetchPointStoreDetail,
  fetchPointVariables,
  fetchReferral,
  POINT_EVENTS,
  shareReferral,
} from './pointApi';

export const showSoldOutToast = () => Toast.show('품절된 상품입니다.', 'none');

export const BALANCE_FAILURE = '포인트를 불러오지 못했습니다.';

const BALANCE = queryOptions({ queryKey: [MY_POINT], queryFn: fetchPoint });
const PRODUCTS = queryOptions({ queryKey: [POINT_STORE], queryFn: fetchPointStore });

/** The member's balance. All screens share this query. */
export function useGetPoint() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isFetching, refetch } = useQuery({ ...BALANCE, enabled: isLoggedIn });
  useRefreshOnFocus(refetch, isLoggedIn);
  return { pointData: data, isPointMissing: !data && !isFetching, refetchPoint: () => void refetch() };
}

/** Fetches data from the server, never from the cache. Rejects without a retry if the request fails. */
export const fetchNow = <Data, Key extends QueryKey>(query: FetchQueryOptions<Data, Error, Data, Key>) =>
  fetchLatest({ ...query, retry: false, ...failsOffline });

export function useFetchReferral() {
  const { data, isFetching, refetch } = useQuery({
    queryKey: [REFERRAL],
    queryFn: fetchReferral,
    enabled: useIsLoggedIn(),
  });
  return { referral: data, isFetching, refetch };
}

export function useFetchPointStore() {
  const { data, isFetching, refetch } = useQuery(PRODUCTS);
  return { products: data, isFetching, refetch };
}

/** Asks the server whether the member can buy the product, and updates the product's price. */
async function checkProduct(id: number | undefined) {
  const reply = await fetchPointStoreDetail(id);
  if (reply?.status !== 200) return reply;
  if (isWeb) return reply; // Products can only be bought in the app, so a browser needs no current price.
  const products = await fetchNow(PRODUCTS);
  if (!products.some((product) => product.id === id)) throw new Error('The store no longer has the product.');
  return reply;
}

/** Checks whether the member can buy a product. */
export function useFetchPointStoreDetail(id: number | undefined) {
  const { data, refetch, isLoading, isError, isFetching, error, dataUpdatedAt, errorUpdatedAt } = useQuery({
    queryKey: [POINT_STORE, id],
    queryFn: () => checkProduct(id),
    enabled: !isEmpty(id),
    retry: false,
    ...failsOffline,
    ...noAutomaticRefetch,
  });
  return {
    /** The latest successful reply. It stays the same when a later check fails, so read `isErrorDetail` first. */
    detailData: data,
    refetchDetail: refetch,
    isLoadingDetail: isLoading,
    isErrorDetail: isError,
    isFetching,
    error,
    /** The time of the latest answer, also if it was an error. */
    answeredAt: Math.max(dataUpdatedAt, errorUpdatedAt),
  };
}

export const useMutateShare = () => useMutation({ mutationFn: shareReferral });

export function useFetchPointEvents() {
  const { data } = useQuery({ queryKey: [POINT_EVENTS], queryFn: fetchPointEvents });
  return data;
}

export function useFetchPointVariables() {
  const { data, isPending, refetch } = useQuery({
    queryKey: [POINT_VARIABLES],
    ...sameForEveryone,
    queryFn: async () => requireList((await fetchPointVariables()).data?.result),
  });
  return { variables: data, isPending, refetch };
}
