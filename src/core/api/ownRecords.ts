import { getSignedInMember } from '@/core/session/watchMember';

import { V7_1 } from './apiPaths';
import { asBackgroundRequest } from './http';
import { failsOffline, queryClient } from './query';
import { requireList, getData } from './requests';
import { addQueryParams } from './urlParts';

/** What the server has before something is sent. */
export function trackBaseline<Value>(name: string, read: () => Promise<Value>) {
  const queryKey = ['before', name];
  const query = {
    queryKey,
    queryFn: () => asBackgroundRequest(read),
    ...failsOffline,
    retry: false,
    gcTime: Infinity,
  };
  /** Once for each form, when somebody begins to write: then it is known at the press. */
  function prepare(): void {
    if (getSignedInMember() !== null) void queryClient.prefetchQuery(query);
  }
  return {
    prepare,
    known: () => queryClient.getQueryData<Value>(queryKey),
    /** At the press. One that is on its way since somebody began to write comes sooner, and tells as much. */
    read: () => queryClient.fetchQuery({ ...query, staleTime: 0 }),
    /** What the app has just sent is there before the next one. */
    renew: () => {
      queryClient.removeQueries({ queryKey });
      prepare();
    },
  };
}

export type Baseline<Value> = ReturnType<typeof trackBaseline<Value>>;

/** The member's own records of a kind, such as comments. IDs grow. */
export function trackOwnRecords<Row>(name: string, read: () => Promise<Row[]>, idOf: (row: Row) => number) {
  return {
    ...trackBaseline(name, async () => Math.max(0, ...(await read()).map(idOf))),
    /** The first in the place that came after `before`. */
    async findNewer(before: number, isInPlace: (row: Row) => boolean | Promise<boolean> = () => true) {
      for (const row of await read()) if (idOf(row) > before && (await isInPlace(row))) return row;
      return undefined;
    },
  };
}

/** The newest of what the member has written. Somebody who has written nothing may get null in place of the list. */
export async function fetchOwnActivity<Row>(path: string): Promise<Row[]> {
  const data = await getData<{ infos: Row[] | null } | null>(addQueryParams(`${V7_1}/${path}`, { page: 1 }));
  return data?.infos === null ? [] : requireList(data?.infos as Row[]);
}
