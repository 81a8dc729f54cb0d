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

import { apiClient, sendAsBackgroundRequest, isBackgroundRequest } from './http';
import { getRefusal } from './requestFailure';
import { runWithSharedQueryCheck } from './runWithSharedQueryCheck';

/**
 * Spread into a query or a mutation that has to fail at once while the device is offline. Otherwise the library would
 * send it when the device is online again, and the user may no longer expect its result by then.
 */
export const failsOffline = { networkMode: 'always' } as const;

/** When the app returns to the foreground, it refetches data that are older than this. In milliseconds. */
export const FOREGROUND_STALE_TIME = 3_600_000;

/**
 * The promises of the fetches that the app has started by itself, because it has returned to the foreground or is
 * online again. The user may have left their screens already. So if the server refuses them with a 401, no login opens.
 */
const backgroundFetches = new WeakSet<Promise<unknown>>();

/** A query cache that sends its automatic refetches as background requests. */
class BackgroundRefetchCache extends QueryCache {
  /** The library calls this when the app returns to the foreground. */
  override onFocus() {
    // While the device is offline there is nothing to do: `onOnline` refetches later.
    if (onlineManager.isOnline()) sendAsBackgroundRequest(() => super.onFocus());
  }

  override onOnline() {
    // Fetches that were paused while the device was offline continue now, but only after `sendAsBackgroundRequest` has
    // returned. So they are marked here.
    for (const { promise } of this.findAll({ fetchStatus: 'paused' }))
      if (promise) backgroundFetches.add(promise);
    sendAsBackgroundRequest(() => super.onOnline());
  }
}

/**
 * Runs the function of a query, for the first attempt and for each retry. The retries of a background request are
 * background requests as well.
 */
function runQueryFunction<Data, Key extends QueryKey>(
  queryFn: QueryFunction<Data, Key>,
  context: QueryFunctionContext<Key>,
  query: Query,
): Data | Promise<Data> {
  const currentFetch = query.promise!; // All attempts of a fetch share this promise.
  if (isBackgroundRequest()) backgroundFetches.add(currentFetch);
  const runOnce = () => (__DEV__ ? runWithSharedQueryCheck(queryFn, context) : queryFn(context));
  return backgroundFetches.has(currentFetch) ? sendAsBackgroundRequest(runOnce) : runOnce();
}

export const queryClient = new QueryClient({
  queryCache: new BackgroundRefetchCache(),
  defaultOptions: {
    queries: {
      staleTime: 3000,
      refetchOnWindowFocus: ({ state }) => Date.now() - state.dataUpdatedAt >= FOREGROUND_STALE_TIME,
      // The library calls a `persister` instead of the query function itself. This one stores nothing.
      persister: runQueryFunction,
      // This is the usual default. But for queries with a `persister` the library would choose "offlineFirst".
      networkMode: 'online',
      // A 401 means that the session has expired, so a retry would fail as well. After the next login,
      // `clearDataWhenMemberChanges` calls `retryFailedQueries`.
      retry: (failures, failure) => failures < 3 && getRefusal(failure)?.status !== 401,
    },
    mutations: failsOffline,
  },
});

/**
 * Spread into a query whose result opens something, such as a dialog, or fills a form. An automatic refetch would open
 * the dialog again, or overwrite the user's input.
 */
export const noAutomaticRefetch = { refetchOnWindowFocus: false, refetchOnReconnect: false } as const;

/**
 * Spread into a query whose result is the same for every user. It stays cached when another member signs in. All other
 * results are removed then.
 */
export const sameForEveryone = { meta: { isSameForEveryone: true } };

/** Spread into a query that is sent with a guest's token. Its result is removed when the guest changes. */
export const usesGuestToken = { meta: { isOfGuest: true } };

/**
 * Loads all queries of the open screens that have no data or have failed. Called when the user presses "try again", and
 * after a login or logout. Requests that are in flight continue.
 */
export function retryFailedQueries(): void {
  void queryClient.refetchQueries(
    { type: 'active', predicate: ({ state }) => state.status !== 'success' },
    { cancelRefetch: false },
  );
}

/**
 * Sends a new request for a query, even if one is already in flight. The server may have answered that one before the
 * latest change, so its result is ignored. Callers that still wait for it get the new result.
 */
export function fetchLatest<Data, Key extends QueryKey>(query: FetchQueryOptions<Data, Error, Data, Key>) {
  void queryClient.cancelQueries({ queryKey: query.queryKey, exact: true }, { silent: true });
  return queryClient.fetchQuery({ ...query, staleTime: 0 });
}

/**
 * Refetches a query after the user has changed its data on the server. If the answer to the change was lost, this shows
 * whether the change was made. The connection may still be bad then, so the five retries take half a minute.
 */
export function refetchAfterChange<Data, Key extends QueryKey>(
  query: FetchQueryOptions<Data, Error, Data, Key>,
) {
  const retry = (failures: number, failure: unknown) => failures < 5 && !getRefusal(failure);
  fetchLatest({ ...query, retry }).catch(() => undefined);
}

// For requests that are sent with `axios` itself. The three clients in `http.ts` have their own timeouts.
axios.defaults.timeout = 10000;

/**
 * Creates a function that sends a request to the main API server and never rejects. If the request fails, it calls
 * `onFailure` and returns the body of the error reply, or null if there is none.
 */
const baseFetch =
  (onFailure: (failure: unknown) => void) =>
  async <Body>(url: string, input?: unknown, options?: AxiosRequestConfig): Promise<Body | null> => {
    const isGet = (options?.method ?? 'GET').toUpperCase() === 'GET';
    const inputConfig = isGet ? { method: 'GET', params: input } : { data: input };
    try {
      const reply = await apiClient.request<Body>({ url, ...inputConfig, ...options });
      return reply.data;
    } catch (failure) {
      onFailure(failure);
      const errorBody = axios.isAxiosError(failure) ? (failure.response?.data as Body) : null;
      return errorBody || null;
    }
  };

type QueryApiKey = string | readonly [url: string, params?: unknown];

type QueryApiOptions<Body> = {
  requestConfig?: AxiosRequestConfig;
  queryConfig?: Partial<UseQueryOptions<Body | null>>;
};

/**
 * Loads a URL of the main API server through the query cache. After a failure, `data` is the body of the error reply.
 * `error` and `isError` are set only if this component has sent the failed request, and not if another one has.
 */
export function useBaseQueryApi<Body = unknown>(key: QueryApiKey, options: QueryApiOptions<Body> = {}) {
  const [error, setError] = useState<unknown>();
  const [url, params] = typeof key === 'string' ? [key, undefined] : key;
  const hasParams = typeof key !== 'string' && key.length > 1;
  const query = useQuery<Body | null>({
    queryKey: hasParams ? key : [key],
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

/** Sends requests that change something on the main API server. They never reject: check `isError` afterwards. */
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
