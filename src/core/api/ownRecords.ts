import { getSignedInMember } from '@/core/session/watchMember';

import { V7_1 } from './apiPaths';
import { sendAsBackgroundRequest } from './http';
import { failsOffline, queryClient } from './query';
import { requireList, getData } from './requests';
import { addQueryParams } from './urlParts';

/**
 * A baseline is what the server has before a request is sent, such as the ID of the member's latest comment. If the
 * answer to the request gets lost, `sendOnce` compares the server with the baseline to see whether the request has
 * arrived. This creates the functions that fetch a baseline and cache it.
 */
export function createBaselineTracker<Value>(name: string, fetchBaseline: () => Promise<Value>) {
  const queryKey = ['before', name];
  const query = {
    queryKey,
    queryFn: () => sendAsBackgroundRequest(fetchBaseline),
    ...failsOffline,
    retry: false,
    gcTime: Infinity,
  };
  /** Fetches the baseline when the user begins to write, so that it is cached when the user presses the button. */
  function prepare(): void {
    if (getSignedInMember() !== null) void queryClient.prefetchQuery(query);
  }
  return {
    prepare,
    getPrepared: () => queryClient.getQueryData<Value>(queryKey),
    /** Fetches the baseline when the user presses the button. If `prepare` is still loading, this waits for it. */
    read: () => queryClient.fetchQuery({ ...query, staleTime: 0 }),
    /** Fetches the next baseline after something was sent. It includes the new record. */
    refresh: () => {
      queryClient.removeQueries({ queryKey });
      prepare();
    },
  };
}

export type Baseline<Value> = ReturnType<typeof createBaselineTracker<Value>>;

/** Like `createBaselineTracker`, for records of the member, such as comments. The baseline is the highest ID. */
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
    ...createBaselineTracker(name, readHighestId),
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
