import { V7_1 } from './apiPaths';
import { queryClient } from './query';
import { asList, getData } from './requests';
import { withQuery } from './withQuery';

/**
 * What a member has on the server already, such as comments. What is sent now is looked for among the newer ones, so
 * the newest one before is read first. IDs grow.
 */
export function ownRecords<Row>(name: string, read: () => Promise<Row[]>, idOf: (row: Row) => number) {
  const newest = {
    queryKey: ['newestOwn', name],
    queryFn: async () => Math.max(0, ...(await read()).map(idOf)),
    networkMode: 'always',
    retry: false,
    staleTime: Infinity,
  } as const;
  return {
    /** For the moment in which somebody begins to write: then the press need not wait for it. */
    prepare: () => void queryClient.prefetchQuery(newest),
    /** The two looks of `sendOnce`. `recognize` gives a result for the record that was sent. */
    lookFor: <Body, Result>(recognize: (row: Row, body: Body) => Result | Promise<Result | undefined>) => ({
      // Each sending takes it once, since the next one finds another newest.
      readBefore: () => queryClient.fetchQuery(newest).finally(() => queryClient.removeQueries(newest)),
      async find(body: Body, newestBefore: number): Promise<Result | undefined> {
        for (const row of await read()) {
          const found = idOf(row) > newestBefore ? await recognize(row, body) : undefined;
          if (found !== undefined) return found;
        }
        return undefined;
      },
    }),
  };
}

/** The newest of what the member has written. Somebody who has written nothing may get null in place of the list. */
export async function readOwnActivity<Row>(path: string): Promise<Row[]> {
  const data = await getData<{ infos: Row[] | null } | null>(withQuery(`${V7_1}/${path}`, { page: 1 }));
  return data?.infos === null ? [] : asList(data?.infos as Row[]);
}

const toStored = (value: unknown) =>
  [value]
    .flat()
    .join('|')
    .trim()
    .replace(/\r\n/g, '\n')
    .replace(/(\d),(?=\d{3})/g, '$1');

/** Whether what a server shows is what was sent. Servers trim, and store numbers as texts of their own. */
export const isStoredAs = (sent: unknown, shown: unknown) => toStored(sent) === toStored(shown);
