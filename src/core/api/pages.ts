import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';

import { queryClient } from './query';

type Context<Param> = { client: QueryClient; queryKey: QueryKey; pageParam: Param };

/** Pages that a change has touched. */
const outdated = new WeakSet<object>();

/**
 * Around the request of every list that grows page by page. Loaded anew, the list asks for its first page alone. The
 * others stay as long as they follow on it, and so does the reader's place. Only `invalidateQueries` asks for them all.
 */
export async function pageByPage<Page extends object, Param>(
  { client, queryKey, pageParam }: Context<Param>,
  fetchPage: (pageParam: Param) => Promise<Page>,
): Promise<Page> {
  const held = client.getQueryState<InfiniteData<Page, Param>>(queryKey);
  const index = held?.data?.pageParams.indexOf(pageParam) ?? -1;
  const page = index > 0 && !held!.isInvalidated ? held!.data!.pages[index] : undefined;
  return page && !outdated.has(page) ? page : fetchPage(pageParam);
}

/** After the change of a row: asks again for the page that has it, and for the first one. */
export function reloadPageWith<Page extends object>(
  queryKey: QueryKey,
  hasRow: (page: Page) => boolean,
): void {
  for (const [, held] of queryClient.getQueriesData<InfiniteData<Page>>({ queryKey }))
    held?.pages.filter(hasRow).forEach((page) => outdated.add(page));
  void queryClient.refetchQueries({ queryKey, type: 'active' });
}

/** For whoever pulls the list at its top. The pages below come anew when the reader gets there. */
export async function reloadFromTop(queryKey: QueryKey): Promise<void> {
  await queryClient.cancelQueries({ queryKey });
  queryClient.setQueriesData<InfiniteData<unknown>>(
    { queryKey },
    (held) => held && { pages: held.pages.slice(0, 1), pageParams: held.pageParams.slice(0, 1) },
  );
  await queryClient.refetchQueries({ queryKey, type: 'active' });
}
