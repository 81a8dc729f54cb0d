import type { InfiniteData, Query } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { getStore } from '@/core/state/store';
import { handleSearchForumListSuccessAction } from '@/posts/communitySearchSlice';
import type { CafeListItem } from '@/posts/forums';
import { searchForum } from '@/posts/postListApi';
import type { CommunityPageInfo, InfinitePage } from '@/posts/types';

import { POPULAR_CAFES, JOINED_CAFES, JOINED_PREVIEW } from './cafeQueries';

/** The results of the search are kept by a slice, and follow in place. */
async function refreshCafeSearch(): Promise<void> {
  const { getState, dispatch } = getStore();
  const search = getState().newCommunity.lastCafeSearch;
  if (!search) return;
  const cafes = await searchForum(search);
  if (getState().newCommunity.lastCafeSearch === search) dispatch(handleSearchForumListSuccessAction(cafes));
}

/** For whoever has changed a cafe, or joined, left or reported one, on a screen above the lists. */
export function refreshCafeLists(): void {
  for (const name of [POPULAR_CAFES, JOINED_PREVIEW, JOINED_CAFES])
    void queryClient.invalidateQueries({ queryKey: [name] });
  // Nobody has asked for it: where it fails, the rows stay until the next search.
  refreshCafeSearch().catch(() => undefined);
}

const isLoading = ({ state }: Query) => state.fetchStatus === 'fetching';

/**
 * For a join in a list. The lists are in the order of the member counts, and loaded anew they would move another cafe
 * under the finger. So only the row changes there.
 */
export function showJoinInPlace(cafeId: number): void {
  const join = (cafes: CafeListItem[]) =>
    cafes.map((cafe) =>
      cafe.id === cafeId && !cafe.is_joined
        ? { ...cafe, is_joined: true, subscribe_count: cafe.subscribe_count + 1 }
        : cafe,
    );
  const popular = { queryKey: [POPULAR_CAFES] };
  const showInPopular = () =>
    queryClient.setQueriesData<InfiniteData<InfinitePage<CafeListItem>>>(
      popular,
      (held) =>
        held && { ...held, pages: held.pages.map((page) => ({ ...page, result: join(page.result) })) },
    );
  showInPopular();
  // What is on its way may have been read before the join.
  void queryClient
    .refetchQueries({ ...popular, predicate: isLoading }, { cancelRefetch: false })
    .then(showInPopular);

  const { getState, dispatch } = getStore();
  const { searchForumList: found, searchForumPageData } = getState().newCommunity;
  const page = searchForumPageData as CommunityPageInfo;
  if (found) dispatch(handleSearchForumListSuccessAction({ data: join(found), page }));

  // What could not be loaded would show as loading again, and push the rows away until it has failed once more.
  const isShown = ({ state }: Query) => state.data !== undefined;
  for (const name of [JOINED_PREVIEW, JOINED_CAFES])
    void queryClient.invalidateQueries({ queryKey: [name], predicate: isShown });
}
