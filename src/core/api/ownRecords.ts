import { getSignedInMember } from '@/core/session/watchMember';

import { V7_1 } from './apiPaths';
import { sendAsBackgroundRequest } from './http';
import { failsOffline, queryClient } from './query';
import { requireList, getData } from './requests';
import { addQueryParams } from './urlParts';

/**
 * Creates the functions that read a baseline for `sendOnce`. A baseline says what the server has before a request is
 * sent, such as the member's latest comment. If the answer gets lost, a comparison with the baseline shows whether the
 * request has arrived.
 */
export function createBaselineTracker<Value>(name: string, read: () => Promise<Value>) {
  const queryKey = ['before', name];
  const query = {
    queryKey,
    queryFn: () => sendAsBackgroundRequest(read),
    ...failsOffline,
    retry: false,
    gcTime: Infinity,
  };
  /** Call this when the user begins to write. The baseline is then cached when the user presses the button. */
  function prepare(): void {
    if (getSignedInMember() !== null) void queryClient.prefetchQuery(query);
  }
  return {
    prepare,
    getPrepared: () => queryClient.getQueryData<Value>(queryKey),
    /** Call this when the user presses the button. If `prepare` is still loading, this returns the same result. */
    read: () => queryClient.fetchQuery({ ...query, staleTime: 0 }),
    /** Call this after something was sent. The baseline for the next record then includes the new one. */
    refresh: () => {
      queryClient.removeQueries({ queryKey });
      prepare();
    },
  };
}

export type Baseline<Value> = ReturnType<typeof createBaselineTracker<Value>>;

/**
 * Like `createBaselineTracker`, for records that the member creates, such as comments. Newer records have higher
 * IDs, so the baseline is the highest ID.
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
    ...createBaselineTracker(name, readHighestId),
    /**
     * Finds a record that is newer than the baseline. `matches` can narrow the search, such as to one post's comments.
     */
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
