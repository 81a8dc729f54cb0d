import { getSignedInMember } from '@/core/session/watchMember';

import { V7_1 } from './apiPaths';
import { sendAsBackgroundRequest } from './http';
import { failsOffline, queryClient } from './query';
import { requireList, getData } from './requests';
import { addQueryParams } from './urlParts';

/**
 * Creates functions that fetch and cache a baseline: what the server has before a request is sent, such as the ID of
 * the member's latest comment. If the answer to the request gets lost, a newer comment on the server shows that the
 * request has arrived. `sendOnce` makes this comparison.
 */
export function createBaselineCache<Value>(name: string, fetchBaseline: () => Promise<Value>) {
  const queryKey = ['before', name];
  const query = {
    queryKey,
    queryFn: () => sendAsBackgroundRequest(fetchBaseline),
    ...failsOffline,
    retry: false,
    gcTime: Infinity,
  };
  /** Call this when the user begins to write. The baseline is then cached when the user presses the send button. */
  function prepare(): void {
    if (getSignedInMember() !== null) void queryClient.prefetchQuery(query);
  }
  return {
    prepare,
    /** Returns the cached baseline. Undefined if `prepare` has not loaded it yet. */
    getPrepared: () => queryClient.getQueryData<Value>(queryKey),
    /** Fetches the baseline when the user presses the send button. If `prepare` is still loading, this waits for it. */
    read: () => queryClient.fetchQuery({ ...query, staleTime: 0 }),
    /** Call this after the request. It fetches the baseline for the next request, which includes the new record. */
    refresh: () => {
      queryClient.removeQueries({ queryKey });
      prepare();
    },
  };
}

export type Baseline<Value> = ReturnType<typeof createBaselineCache<Value>>;

/** Like `createBaselineCache`, for records of the member, such as comments. The baseline is the highest ID. */
export function createNewRecordDetector<Row>(
  name: string,
  fetchRecords: () => Promise<Row[]>,
  getId: (record: Row) => number,
) {
  async function readHighestId(): Promise<number> {
    const records = await fetchRecords();
    return Math.max(0, ...records.map(getId));
  }
  return {
    ...createBaselineCache(name, readHighestId),
    /** Finds a record that is newer than the baseline. `matches` can limit the search, such as to one post. */
    async findNewer(baseline: number, matches: (record: Row) => boolean | Promise<boolean> = () => true) {
      for (const record of await fetchRecords())
        if (getId(record) > baseline && (await matches(record))) return record;
      return undefined;
    },
  };
}

/** Fetches the member's newest posts or comments. The server may return null instead of an empty list. */
export async function fetchOwnActivity<Row>(path: string): Promise<Row[]> {
  const data = await getData<{ infos: Row[] | null } | null>(addQueryParams(`${V7_1}/${path}`, { page: 1 }));
  return data?.infos === null ? [] : requireList(data?.infos as Row[]);
}
