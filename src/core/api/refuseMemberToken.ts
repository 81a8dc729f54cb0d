import type { QueryFunction, QueryFunctionContext, QueryKey } from '@tanstack/react-query';
import type { InternalAxiosRequestConfig } from 'axios';

import { CAR_COMPARE_CAR_ALL, RUN_HISTORY } from './apiPaths';
import { apiClient, needsMemberToken, newApiClient } from './http';

/** These are sent the token as well, and answer everybody alike. */
const ANSWERED_ALIKE = [CAR_COMPARE_CAR_ALL, RUN_HISTORY];

let isAnswerShared = false;

/** The clients ask this at once whenever a request is made: before any step that waits, and with its own headers. */
function check({ url = '', headers }: InternalAxiosRequestConfig): boolean {
  const isPersonal = needsMemberToken(url) || headers.has('Authorization');
  if (!isAnswerShared || !isPersonal || ANSWERED_ALIKE.some((path) => url.includes(path))) return false;
  const fault = new Error(`The answer of ${url} is a member's own: its query can't be sameForEveryone.`);
  console.error(fault);
  throw fault;
}

for (const client of [apiClient, newApiClient])
  client.interceptors.request.use(undefined, undefined, { runWhen: check });

/** Runs a query. One that is `sameForEveryone` fails when it asks in a member's name: the next would see its answer. */
export function refuseMemberToken<Data, Key extends QueryKey>(
  queryFn: QueryFunction<Data, Key>,
  context: QueryFunctionContext<Key>,
): Data | Promise<Data> {
  isAnswerShared = context.meta?.isSameForEveryone === true;
  try {
    return queryFn(context);
  } finally {
    isAnswerShared = false;
  }
}
