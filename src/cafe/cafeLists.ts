import type { InfiniteData, Query } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { getStore } from '@/core/state/store';
import { handleSearchForumListSuccessAction } from '@/posts/communitySearchSlice';
import type { CafeListItem } from '@/posts/forums';
import { searchForum } from '@/posts/postListApi';
import type { CommunityPageInfo, InfinitePage } from '@/posts/types';

import { POPULAR_CAFES_KEY, JOINED_CAFES_KEY, JOINED_CAFES_PREVIEW_KEY } from './cafeQueries';

/** Repeats the user's last search for cafes, and updates its results on the search screen. */
async function refetchCafeSearch(): Promise<void> {
  const { getState, dispatch } = getStore();
  const search = getState().newCommunity.lastCafeSearch;
  if (!search) return;
  const cafes = await searchForum(search);
  const isStillLastSearch = getState().newCommunity.lastCafeSearch === search;
  if (isStillLastSearch) dispatch(handleSearchForumListSuccessAction(cafes));
}

/**
 * Refetches all lists of cafes. Call this after the user has changed, joined, left or reported a cafe outside these
 * lists. If the user has joined a cafe in one of the lists, call `updateCafeListsAfterJoin` instead.
 */
export function refreshCafeLists(): void {
  for (const name of [POPULAR_CAFES_KEY, JOINED_CAFES_PREVIEW_KEY, JOINED_CAFES_KEY])
    void queryClient.invalidateQueries({ queryKey: [name] });
  // If this fails, no error is shown, and the old search results stay until the next search.
  refetchCafeSearch().catch(() => undefined);
}

const isFetching = ({ state }: Query) => state.fetchStatus === 'fetching';
const hasData = ({ state }: Query) => state.data !== undefined;

/** Returns the same cafes, with one of them marked as joined. That cafe has one more member then. */
const markAsJoined = (cafes: CafeListItem[], joinedId: number) =>
  cafes.map((cafe) => {
    if (cafe.id !== joinedId || cafe.is_joined) return cafe;
    return { ...cafe, is_joined: true, subscribe_count: cafe.subscribe_count + 1 };
  });

/** Marks a cafe as joined in the cached list of popular cafes. */
function markAsJoinedInPopularCafes(cafeId: number): void {
  type CachedList = InfiniteData<InfinitePage<CafeListItem>>;
  queryClient.setQueriesData<CachedList>({ queryKey: [POPULAR_CAFES_KEY] }, (cached) => {
    if (!cached) return undefined;
    const pages = cached.pages.map((page) => ({ ...page, result: markAsJoined(page.result, cafeId) }));
    return { ...cached, pages };
  });
}

/**
 * Call this after the user has joined a cafe in a list. Changes only the row of that cafe in the popular cafes and in
 * the search results. These lists are sorted by the number of members. So after a refetch, the order could be
 * different, and the user would tap a wrong cafe.
 */
export function updateCafeListsAfterJoin(cafeId: number): void {
  markAsJoinedInPopularCafes(cafeId);
  // A fetch that is already running may return the cafe as it was before the join. So wait for its end, and mark the
  // cafe again. With `cancelRefetch: false`, this only waits, and starts no second fetch.
  void queryClient
    .refetchQueries({ queryKey: [POPULAR_CAFES_KEY], predicate: isFetching }, { cancelRefetch: false })
    .then(() => markAsJoinedInPopularCafes(cafeId));

  const { getState, dispatch } = getStore();
  const { searchForumList: foundCafes, searchForumPageData } = getState().newCommunity;
  if (foundCafes) {
    const page = searchForumPageData as CommunityPageInfo;
    dispatch(handleSearchForumListSuccessAction({ data: markAsJoined(foundCafes, cafeId), page }));
  }

  // Refetch the joined cafes, but not if the last fetch has failed. A placeholder would replace the failed list during
  // the fetch, and move the rows below it.
  for (const name of [JOINED_CAFES_PREVIEW_KEY, JOINED_CAFES_KEY])
    void queryClient.invalidateQueries({ queryKey: [name], predicate: hasData });
}
