import {
  onlineManager,
  QueryCache,
  QueryClient,
  useMutation,
  useQuery,
  type FetchQueryOptions,
  type QueryFunction,
  type QueryFunctionContext,
  type Query,
  type QueryKey,
  type UseMutationOptions,
  type UseQueryOptions,
} from '@tanstack/react-query';
import axios, { type AxiosRequestConfig } from 'axios';
import { useState } from 'react';

import { apiClient, asBackgroundRequest, isBackgroundRequest } from './http';
import { getRefusal } from './requestFailure';
import { runWithTokenCheck } from './runWithTokenCheck';

/** What a tap asks for. Kept until the connection is back, it would act when nobody expects it. */
export const failsOffline = { networkMode: 'always' } as const;

/** What was loaded this long ago is loaded anew when the app comes back. */
export const FOREGROUND_STALE_TIME = 3_600_000;

/**
 * The promises of all fetches that the app has started or resumed by itself. Their screens may be covered or closed, so an
 * expired session opens no login for them, nor for their retries.
 */
const backgroundFetches = new WeakSet<Promise<unknown>>();

class ScreensCache extends QueryCache {
  override onFocus() {
    // Offline, these refetches would only pause. `onOnline` starts them later.
    if (onlineManager.isOnline()) asBackgroundRequest(() => super.onFocus());
  }
  override onOnline() {
    // A paused fetch resumes only after `asBackgroundRequest` has returned.
    for (const { promise } of this.findAll({ fetchStatus: 'paused' }))
      if (promise) backgroundFetches.add(promise);
    asBackgroundRequest(() => super.onOnline());
  }
}

function run<Data, Key extends QueryKey>(
  queryFn: QueryFunction<Data, Key>,
  context: QueryFunctionContext<Key>,
  query: Query,
): Data | Promise<Data> {
  const currentFetch = query.promise!;
  if (isBackgroundRequest()) backgroundFetches.add(currentFetch);
  const read = () => (__DEV__ ? runWithTokenCheck(queryFn, context) : queryFn(context));
  return backgroundFetches.has(currentFetch) ? asBackgroundRequest(read) : read();
}

export const queryClient = new QueryClient({
  queryCache: new ScreensCache(),
  defaultOptions: {
    queries: {
      staleTime: 3000,
      refetchOnWindowFocus: ({ state }) => Date.now() - state.dataUpdatedAt >= FOREGROUND_STALE_TIME,
      persister: run,
      // The library has another one beside a `persister`.
      networkMode: 'online',
      // An expired session is refused every time. `retryFailedQueries` follows the new one.
      retry: (failures, failure) => failures < 3 && getRefusal(failure)?.status !== 401,
    },
    mutations: failsOffline,
  },
});

/** Spread into a query whose answer opens something, or fills a form: only the user asks for it again. */
export const noAutomaticRefetch = { refetchOnWindowFocus: false, refetchOnReconnect: false } as const;

/** Spread into a query whose answer does not depend on who asks. Only such a query outlives a change of member. */
export const sameForEveryone = { meta: { isSameForEveryone: true } };

/** Spread into a query that asks with a guest's token. The next guest never sees its answer. */
export const usesGuestToken = { meta: { isOfGuest: true } };

/** For a press that asks for all that is missing, and for queries that a new session has dropped or lets through. */
export function retryFailedQueries(): void {
  void queryClient.refetchQueries(
    { type: 'active', predicate: ({ state }) => state.status !== 'success' },
    { cancelRefetch: false },
  );
}

/**
 * Asks the server now. What was asked earlier may be answered with the state before the last change: whoever waits for
 * that answer gets the new one in its place.
 */
export function fetchLatest<Data, Key extends QueryKey>(query: FetchQueryOptions<Data, Error, Data, Key>) {
  void queryClient.cancelQueries({ queryKey: query.queryKey, exact: true }, { silent: true });
  return queryClient.fetchQuery({ ...query, staleTime: 0 });
}

/**
 * Shows what became of a change, also of one whose answer was lost. A line that has just lost one often loses the next
 * ones as well, so this asks for half a minute.
 */
export function refetchAfterChange<Data, Key extends QueryKey>(
  query: FetchQueryOptions<Data, Error, Data, Key>,
) {
  const retry = (failures: number, failure: unknown) => failures < 5 && !getRefusal(failure);
  fetchLatest({ ...query, retry }).catch(() => undefined);
}

// Requests sent outside the three clients have no time-out of their own.
axios.defaults.timeout = 10000;

/**
 * Makes a request function that never fails: a failure goes to the callback, and the cache gets the
 * body of the error reply, or null when there was none.
 */
const baseFetch =
  (onFailure: (failure: unknown) => void) =>
  async <Body>(url: string, value?: unknown, options?: AxiosRequestConfig): Promise<Body | null> => {
    const isGet = (options?.method ?? 'GET').toUpperCase() === 'GET';
    const payload = isGet ? { method: 'GET', params: value } : { data: value };
    try {
      const reply = await apiClient.request<Body>({ url, ...payload, ...options });
      return reply.data;
    } catch (failure) {
      onFailure(failure);
      return (axios.isAxiosError(failure) && (failure.response?.data as Body)) || null;
    }
  };

type QueryApiKey = string | readonly [url: string, params?: unknown];

type QueryApiOptions<Body> = {
  requestConfig?: AxiosRequestConfig;
  queryConfig?: Partial<UseQueryOptions<Body | null>>;
};

/** A cached read. `error` and `isError` tell of the requests that this component made. */
export function useBaseQueryApi<Body = unknown>(key: QueryApiKey, options: QueryApiOptions<Body> = {}) {
  const [error, setError] = useState<unknown>();
  const [url, params] = typeof key === 'string' ? [key, undefined] : key;
  const query = useQuery<Body | null>({
    queryKey: typeof key !== 'string' && key.length > 1 ? key : [key],
    queryFn: () => baseFetch(setError)<Body>(url, params, options.requestConfig),
    ...options.queryConfig,
  });
  return { ...query, error, isError: error !== undefined };
}

type MutationInput = { url: string; body?: unknown };

type MutationApiOptions<Body> = {
  requestConfig?: AxiosRequestConfig;
  queryConfig?: UseMutationOptions<Body | null, Error, MutationInput>;
};

export function useBaseMutation<Body = unknown>(options: MutationApiOptions<Body> = {}) {
  const [error, setError] = useState<unknown>();
  const mutation = useMutation<Body | null, Error, MutationInput>({
    mutationFn: ({ url, body }) => baseFetch(setError)<Body>(url, body, options.requestConfig),
    ...options.queryConfig,
  });
  return { ...mutation, error, isError: error !== undefined };
}

export const useQueryApi = useBaseQueryApi;
export const useMutationApi = useBaseMutation;
