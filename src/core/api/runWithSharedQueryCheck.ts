import type { QueryFunction, QueryFunctionContext, QueryKey } from '@tanstack/react-query';
import type { InternalAxiosRequestConfig } from 'axios';

import { CAR_COMPARE_CAR_ALL, RUN_HISTORY } from './apiPaths';
import { apiClient, needsMemberToken, newApiClient } from './http';

/**
 * A check for development. The result of a query that is marked as `sameForEveryone` stays cached when another member
 * signs in, so it must not contain personal data. If such a query sends the member's token, the request fails here.
 */

/** Requests to these paths contain the member's token, but the answers are the same for everyone. */
const PATHS_WITHOUT_PERSONAL_DATA = [CAR_COMPARE_CAR_ALL, RUN_HISTORY];

/** True while a query function runs whose query is marked as `sameForEveryone`. */
let isSharedQuery = false;

/** Throws if a query that is marked as `sameForEveryone` sends the member's token. Called for each request. */
function throwIfSharedQuerySendsToken({ url = '', headers }: InternalAxiosRequestConfig): boolean {
  const sendsToken = needsMemberToken(url) || headers.has('Authorization');
  const isAllowed = PATHS_WITHOUT_PERSONAL_DATA.some((path) => url.includes(path));
  if (!isSharedQuery || !sendsToken || isAllowed) return false; // Tells Axios that there is no interceptor to run.
  const fault = new Error(`The answer of ${url} is a member's own: its query can't be sameForEveryone.`);
  console.error(fault);
  throw fault;
}

// This check can't be an interceptor: interceptors run later, when `isSharedQuery` is false again. Axios calls
// `runWhen` at once.
for (const client of [apiClient, newApiClient])
  client.interceptors.request.use(undefined, undefined, { runWhen: throwIfSharedQuerySendsToken });

/** Runs the function of a query. Throws if the query is marked as `sameForEveryone`, but sends the member's token. */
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
