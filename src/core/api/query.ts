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
 * The fetches that the user has not asked for, such as those when the app returns to the foreground. If the server
 * refuses one of them with a 401, no login opens. Each fetch is identified by its promise.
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
    // Fetches that were paused offline continue now, but only after `sendAsBackgroundRequest` has ended. So add them to
    // the background fetches here.
    for (const { promise } of this.findAll({ fetchStatus: 'paused' }))
      if (promise) backgroundFetches.add(promise);
    sendAsBackgroundRequest(() => super.onOnline());
  }
}

/**
 * Sends the request of a query. The library calls this for the first attempt of a fetch, and again for each retry.
 * If the first attempt is a background request, the retries are background requests, too.
 */
function runQueryFunction<Data, Key extends QueryKey>(
  queryFn: QueryFunction<Data, Key>,
  context: QueryFunctionContext<Key>,
  query: Query,
): Data | Promise<Data> {
  const currentFetch = query.promise!; // All attempts of a fetch share this promise.
  if (isBackgroundRequest()) backgroundFetches.add(currentFetch);
  const sendRequest = () => (__DEV__ ? runWithSharedQueryCheck(queryFn, context) : queryFn(context));
  return backgroundFetches.has(currentFetch) ? sendAsBackgroundRequest(sendRequest) : sendRequest();
}

export const queryClient = new QueryClient({
  queryCache: new BackgroundRefetchCache(),
  defaultOptions: {
    queries: {
      staleTime: 3000,
      refetchOnWindowFocus: ({ state }) => Date.now() - state.dataUpdatedAt >= FOREGROUND_STALE_TIME,
      // The library calls the `persister` in place of each query function. It is meant for storing results, but here it
      // only runs the function.
      persister: runQueryFunction,
      // Without this line, the library would choose "offlineFirst", because there is a `persister`.
      networkMode: 'online',
      // A 401 means that the session has expired, so a retry would fail as well. The next login sends the query again.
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
 * Spread into a query whose result is the same for every user. The result stays cached when another member signs in.
 */
export const sameForEveryone = { meta: { isSameForEveryone: true } };

/** Spread into a query that is sent with a guest's token. Its result is removed when the guest changes. */
export const usesGuestToken = { meta: { isOfGuest: true } };

/** Sends the queries of the open screens again if they have failed or have no data yet. */
export function retryFailedQueries(): void {
  void queryClient.refetchQueries(
    { type: 'active', predicate: ({ state }) => state.status !== 'success' },
    { cancelRefetch: false }, // Requests that are in flight continue.
  );
}

/** Fetches the current data of a query from the server, even if a request for them is already in flight. */
export function fetchLatest<Data, Key extends QueryKey>(query: FetchQueryOptions<Data, Error, Data, Key>) {
  // A request that is already in flight may return outdated data. So cancel it. With `silent`, the code that waits for
  // that request gets no error, but the new result.
  void queryClient.cancelQueries({ queryKey: query.queryKey, exact: true }, { silent: true });
  return queryClient.fetchQuery({ ...query, staleTime: 0 });
}

/** Refetches a query after the user has changed its data on the server, or has tried to. */
export function refetchAfterChange<Data, Key extends QueryKey>(
  query: FetchQueryOptions<Data, Error, Data, Key>,
) {
  // The connection may be bad at the moment, so retry for half a minute. A refusal by the server is final.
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
 * Loads a URL of the main API server through the query cache. After a failure, `data` is the body of the error
 * reply.
 */
export function useBaseQueryApi<Body = unknown>(key: QueryApiKey, options: QueryApiOptions<Body> = {}) {
  const [error, setError] = useState<unknown>();
  const [url, params] = typeof key === 'string' ? [key, undefined] : key;
  // The key "url" becomes ["url"], and ["url"] becomes [["url"]]. A key with parameters stays as it is.
  const hasParams = typeof key !== 'string' && key.length > 1;
  const query = useQuery<Body | null>({
    queryKey: hasParams ? key : [key],
    queryFn: () => baseFetch(setError)<Body>(url, params, options.requestConfig),
    ...options.queryConfig,
  });
  // If several components use the query, only the one that has sent the failed request gets the error.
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
