import type { QueryFunction, QueryFunctionContext, QueryKey } from '@tanstack/react-query';
import type { InternalAxiosRequestConfig } from 'axios';

import { CAR_COMPARE_CAR_ALL, RUN_HISTORY } from './apiPaths';
import { apiClient, needsMemberToken, newApiClient } from './http';

/**
 * A check for development. Queries marked as `sameForEveryone` stay cached when another member signs in. If such a
 * query sent the member's token, the next member could see data of the former one. So its requests with a token fail
 * here.
 */

/** The clients send the token to these paths as well, but the answers are the same for everyone. */
const PATHS_WITHOUT_PERSONAL_DATA = [CAR_COMPARE_CAR_ALL, RUN_HISTORY];

/** True while a query function runs whose query is marked as `sameForEveryone`. */
let isSharedQuery = false;

/**
 * Throws if a query that is marked as `sameForEveryone` sends the member's token. Otherwise returns false, which tells
 * Axios that there is no interceptor to run.
 */
function rejectTokenInSharedQuery({ url = '', headers }: InternalAxiosRequestConfig): boolean {
  const sendsToken = needsMemberToken(url) || headers.has('Authorization');
  const isAllowed = PATHS_WITHOUT_PERSONAL_DATA.some((path) => url.includes(path));
  if (!isSharedQuery || !sendsToken || isAllowed) return false;
  const fault = new Error(`The answer of ${url} is a member's own: its query can't be sameForEveryone.`);
  console.error(fault);
  throw fault;
}

// Axios calls `runWhen` synchronously when a request is made, so the query function is still running.
for (const client of [apiClient, newApiClient])
  client.interceptors.request.use(undefined, undefined, { runWhen: rejectTokenInSharedQuery });

/** Runs a query function. A request with the member's token fails if the query is marked as `sameForEveryone`. */
export function runWithSharedQueryCheck<Data, Key extends QueryKey>(
  queryFn: QueryFunction<Data, Key>,
  context: QueryFunctionContext<Key>,
): Data | Promise<Data> {
  isSharedQuery = context.meta?.isSameForEveryone === true;
  try {
    return queryFn(context);
  } finally {
    isSharedQuery = false;
  }
}
