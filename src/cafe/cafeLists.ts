import type { InfiniteData, Query } from '@tanstack/react-query';

import { queryClient } from '@/core/api/query';
import { getStore } from '@/core/state/store';
import { handleSearchForumListSuccessAction } from '@/posts/communitySearchSlice';
import type { CafeListItem } from '@/posts/forums';
import { searchForum } from '@/posts/postListApi';
import type { CommunityPageInfo, InfinitePage } from '@/posts/types';

import { POPULAR_CAFES_KEY, JOINED_CAFES_KEY, JOINED_CAFES_PREVIEW_KEY } from './cafeQueries';

/** Repeats the last search for cafes, and puts the new results into the store. The search screen shows them. */
async function refetchCafeSearch(): Promise<void> {
  const { getState, dispatch } = getStore();
  const search = getState().newCommunity.lastCafeSearch;
  if (!search) return;
  const cafes = await searchForum(search);
  if (getState().newCommunity.lastCafeSearch === search) dispatch(handleSearchForumListSuccessAction(cafes));
}

/**
 * Refetches all lists of cafes. Call this after the user has changed, joined, left or reported a cafe on a screen that
 * covers the lists. For a join in a list, there is `markAsJoinedInLists`.
 */
export function refreshCafeLists(): void {
  for (const name of [POPULAR_CAFES_KEY, JOINED_CAFES_PREVIEW_KEY, JOINED_CAFES_KEY])
    void queryClient.invalidateQueries({ queryKey: [name] });
  // If this fails, no error is shown, and the old search results stay until the next search.
  refetchCafeSearch().catch(() => undefined);
}

const isFetching = ({ state }: Query) => state.fetchStatus === 'fetching';
const hasData = ({ state }: Query) => state.data !== undefined;

/**
 * Call this after the user has joined a cafe in a list. The popular cafes and the search results are not refetched:
 * they are sorted by their number of members, so another cafe could move under the user's finger. Only the row of the
 * joined cafe changes.
 */
export function markAsJoinedInLists(cafeId: number): void {
  const markAsJoined = (cafes: CafeListItem[]) =>
    cafes.map((cafe) =>
      cafe.id === cafeId && !cafe.is_joined
        ? { ...cafe, is_joined: true, subscribe_count: cafe.subscribe_count + 1 }
        : cafe,
    );

  const popularCafes = { queryKey: [POPULAR_CAFES_KEY] };
  const updatePopularCafes = () =>
    queryClient.setQueriesData<InfiniteData<InfinitePage<CafeListItem>>>(
      popularCafes,
      (cached) =>
        cached && {
          ...cached,
          pages: cached.pages.map((page) => ({ ...page, result: markAsJoined(page.result) })),
        },
    );
  updatePopularCafes();
  // A fetch that is already running may return the cafe as it was before the join. So wait for its end, and mark the
  // cafe again. `cancelRefetch: false` starts no second fetch.
  void queryClient
    .refetchQueries({ ...popularCafes, predicate: isFetching }, { cancelRefetch: false })
    .then(updatePopularCafes);

  const { getState, dispatch } = getStore();
  const { searchForumList: foundCafes, searchForumPageData } = getState().newCommunity;
  const page = searchForumPageData as CommunityPageInfo;
  if (foundCafes) dispatch(handleSearchForumListSuccessAction({ data: markAsJoined(foundCafes), page }));

  // Refetch the joined cafes only where an earlier fetch has succeeded. After a failure, the list above the rows would
  // show its placeholder again, and move the rows down until the new fetch has failed as well.
  for (const name of [JOINED_CAFES_PREVIEW_KEY, JOINED_CAFES_KEY])
    void queryClient.invalidateQueries({ queryKey: [name], predicate: hasData });
}
