import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';

import { queryClient } from './query';

type Context<Param> = { client: QueryClient; queryKey: QueryKey; pageParam: Param };

/**
 * Around the request of a list whose pages are asked for by the last row of the one before. Loaded anew, it asks for its
 * first page alone, and the others stay as long as they follow on it. Pages with numbers move with every row that comes
 * or goes above them, so such a list does without this, and all that it has loaded is asked for again.
 */
export async function pageByPage<Page, Param>(
  { client, queryKey, pageParam }: Context<Param>,
  fetchPage: (pageParam: Param) => Promise<Page>,
): Promise<Page> {
  const held = client.getQueryState<InfiniteData<Page, Param>>(queryKey);
  const index = held?.data?.pageParams.indexOf(pageParam) ?? -1;
  return index > 0 && !held!.isInvalidated ? held!.data!.pages[index]! : fetchPage(pageParam);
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
