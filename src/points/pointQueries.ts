import {
  queryOptions,
  useMutation,
  useQuery,
  type FetchQueryOptions,
  type QueryKey,
} from '@tanstack/react-query';

import { MY_POINT, POINT_STORE, POINT_VARIABLES, REFERRAL } from '@/core/api/apiPaths';
import { noAutomaticRefetch, fetchLatest, failsOffline, sameForEveryone } from '@/core/api/query';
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

export const listOrNothing = <Item>(list: Item[] | undefined) => (Array.isArray(list) ? list : undefined);

export const showSoldOutToast = () => Toast.show('품절된 상품입니다.', 'none');

export const BALANCE_FAILURE = '포인트를 불러오지 못했습니다.';

const BALANCE = queryOptions({ queryKey: [MY_POINT], queryFn: fetchPoint });
const PRODUCTS = queryOptions({ queryKey: [POINT_STORE], queryFn: fetchPointStore });

/** The one balance of all screens. */
export function useGetPoint() {
  const isLoggedIn = useIsLoggedIn();
  const { data, isFetching, refetch } = useQuery({ ...BALANCE, enabled: isLoggedIn });
  useRefreshOnFocus(refetch, isLoggedIn);
  return { pointData: data, isPointMissing: !data && !isFetching, refetchPoint: () => void refetch() };
}

/** What a query answers now, for a step that depends on it. Rejects at once when the server doesn't tell. */
export const readNow = <Data, Key extends QueryKey>(query: FetchQueryOptions<Data, Error, Data, Key>) =>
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
  return { products: listOrNothing(data), isFetching, refetch };
}

/** What can be bought is asked about with its price of now. In a browser it leads to the app. */
async function checkProduct(id: number | undefined) {
  const reply = await fetchPointStoreDetail(id);
  if (isWeb || reply?.status !== 200) return reply;
  const products = listOrNothing(await readNow(PRODUCTS));
  if (!products?.some((product) => product.id === id))
    throw new Error('The store no longer has the product.');
  return reply;
}

/** `detailData` outlives a later refusal: read `isErrorDetail` first. */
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
    detailData: data,
    refetchDetail: refetch,
    isLoadingDetail: isLoading,
    isErrorDetail: isError,
    isFetching,
    error,
    answeredAt: Math.max(dataUpdatedAt, errorUpdatedAt),
  };
}

export const useMutateShare = () => useMutation({ mutationFn: shareReferral });

export function useFetchPointEvents() {
  const { data } = useQuery({ queryKey: [POINT_EVENTS], queryFn: fetchPointEvents });
  return listOrNothing(data);
}

export function useFetchPointVariables() {
  const { data, isPending, refetch } = useQuery({
    queryKey: [POINT_VARIABLES],
    ...sameForEveryone,
    queryFn: fetchPointVariables,
  });
  return { variables: listOrNothing(data?.data?.result), isPending, refetch };
}
