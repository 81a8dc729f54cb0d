import { getSignedInMember } from '@/core/session/watchMember';

import { V7_1 } from './apiPaths';
import { sendAsBackgroundRequest } from './http';
import { failsOffline, queryClient } from './query';
import { requireList, getData } from './requests';
import { addQueryParams } from './urlParts';

/**
 * Creates functions that remember what the server has before a request, such as the ID of the member's latest comment.
 * This is called the baseline. If the answer to the request is lost, `sendOnce` looks for a newer comment.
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
  /** Loads the baseline in advance. Call this when the user begins to write. */
  function prepare(): void {
    if (getSignedInMember() !== null) void queryClient.prefetchQuery(query);
  }
  return {
    prepare,
    /** Returns the baseline that `prepare` has loaded. Undefined if it is not loaded yet. */
    getPrepared: () => queryClient.getQueryData<Value>(queryKey),
    /** Loads the newest baseline. Called when the user presses the send button. */
    read: () => queryClient.fetchQuery({ ...query, staleTime: 0 }),
    /** Loads the baseline for the next request. Call this after a request has created a new record. */
    refresh: () => {
      queryClient.removeQueries({ queryKey });
      prepare();
    },
  };
}

export type Baseline<Value> = ReturnType<typeof createBaselineCache<Value>>;

/**
 * Creates functions that find out whether a request has created a record, such as a comment of the member. They compare
 * IDs: a new record has a higher ID than all records before the request.
 */
export function createOwnRecordTracker<Row>(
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
    /** Finds a record whose ID is higher than `baseline`. `matches` can limit the search, such as to one post. */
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
