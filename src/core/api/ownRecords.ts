import { V7_1 } from './apiPaths';
import { queryClient } from './query';
import { asList, getData } from './requests';
import { withQuery } from './withQuery';

const MINUTE = 60_000;

/** What the server has before something is sent. `prepare` is for whoever writes: then it is known at the press. */
export function readAhead<Value>(name: string, read: () => Promise<Value>) {
  const query = {
    queryKey: ['before', name],
    queryFn: read,
    networkMode: 'always',
    retry: false,
    // Another device may write in the same place meanwhile.
    staleTime: MINUTE,
    gcTime: Infinity,
  } as const;
  return {
    prepare: () => void queryClient.prefetchQuery(query),
    /** Each sending takes it once, since it changes what the next one finds. */
    takeBefore: () => ({
      known: queryClient.getQueryData<Value>(query.queryKey),
      reading: queryClient.fetchQuery(query).finally(() => queryClient.removeQueries(query)),
    }),
  };
}

/** The member's own records of a kind, such as comments. IDs grow. */
export function ownRecords<Row>(name: string, read: () => Promise<Row[]>, idOf: (row: Row) => number) {
  return {
    ...readAhead(name, async () => Math.max(0, ...(await read()).map(idOf))),
    /** The first in the place that came after `before`. */
    async findNewer(before = 0, isInPlace: (row: Row) => boolean | Promise<boolean> = () => true) {
      for (const row of await read()) if (idOf(row) > before && (await isInPlace(row))) return row;
      return undefined;
    },
  };
}

/** The newest of what the member has written. Somebody who has written nothing may get null in place of the list. */
export async function readOwnActivity<Row>(path: string): Promise<Row[]> {
  const data = await getData<{ infos: Row[] | null } | null>(withQuery(`${V7_1}/${path}`, { page: 1 }));
  return data?.infos === null ? [] : asList(data?.infos as Row[]);
}
