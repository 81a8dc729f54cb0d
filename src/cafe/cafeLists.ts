import type { InfiniteData, Query } from '@tanstack/react-query';

import { isYes } from '@/core/api/isYes';
import { queryClient } from '@/core/api/query';
import { getStore } from '@/core/state/store';
import { handleSearchForumListSuccessAction } from '@/posts/communitySearchSlice';
import type { CafeListItem } from '@/posts/forums';
import { changeCount } from '@/posts/postFacts';
import { searchForum } from '@/posts/postListApi';
import type { CommunityPageInfo, InfinitePage } from '@/posts/types';

import { POPULAR_CAFES_KEY, JOINED_CAFES_KEY, JOINED_CAFES_PREVIEW_KEY } from './cafeQueries';

/** Repeats the user's last search for cafes, so that the search screen shows new results. */
async function refetchCafeSearch(): Promise<void> {
  const { getState, dispatch } = getStore();
  const search = getState().newCommunity.lastCafeSearch;
  if (!search) return;
  const cafes = await searchForum(search);
  const isStillLastSearch = getState().newCommunity.lastCafeSearch === search;
  if (isStillLastSearch) dispatch(handleSearchForumListSuccessAction(cafes));
}

/** Refetches all lists of cafes. But if the user joins a cafe in such a list, call `updateCafeListsAfterJoin`. */
export function refreshCafeLists(): void {
  for (const name of [POPULAR_CAFES_KEY, JOINED_CAFES_PREVIEW_KEY, JOINED_CAFES_KEY])
    void queryClient.invalidateQueries({ queryKey: [name] });
  // If this fails, the search screen keeps its old results.
  refetchCafeSearch().catch(() => undefined);
}

const isFetching = ({ state }: Query) => state.fetchStatus === 'fetching';
const hasData = ({ state }: Query) => state.data !== undefined;

/** Returns the list with the cafe `joinedId` marked as joined, and with one more member in that cafe. */
const markAsJoined = (cafes: CafeListItem[], joinedId: number) =>
  cafes.map((cafe) => {
    if (cafe.id !== joinedId || isYes(cafe.is_joined)) return cafe;
    return { ...cafe, is_joined: true, subscribe_count: changeCount(cafe.subscribe_count, 1) };
  });

function markAsJoinedInPopularCafes(cafeId: number): void {
  type CachedList = InfiniteData<InfinitePage<CafeListItem>>;
  queryClient.setQueriesData<CachedList>({ queryKey: [POPULAR_CAFES_KEY] }, (cached) => {
    if (!cached) return undefined;
    const pages = cached.pages.map((page) => ({ ...page, result: markAsJoined(page.result, cafeId) }));
    return { ...cached, pages };
  });
}

/** Waits until the running fetches of popular cafes have ended. Starts no new fetch. */
const waitForFetchOfPopularCafes = () =>
  queryClient.refetchQueries(
    { queryKey: [POPULAR_CAFES_KEY], predicate: isFetching },
    { cancelRefetch: false },
  );

function markAsJoinedInSearchResults(cafeId: number): void {
  const { getState, dispatch } = getStore();
  const { searchForumList: foundCafes, searchForumPageData } = getState().newCommunity;
  if (!foundCafes) return;
  const page = searchForumPageData as CommunityPageInfo;
  dispatch(handleSearchForumListSuccessAction({ data: markAsJoined(foundCafes, cafeId), page }));
}

/**
 * Updates all lists of cafes after the user has joined a cafe in one of them. The popular cafes and the search results
 * are not refetched: the order of their rows could change, and the user would tap a wrong cafe.
 */
export function updateCafeListsAfterJoin(cafeId: number): void {
  markAsJoinedInPopularCafes(cafeId);
  // A fetch that is already running may return older data, in which the cafe is not joined. So mark the cafe again when
  // that fetch has ended.
  void waitForFetchOfPopularCafes().then(() => markAsJoinedInPopularCafes(cafeId));
  markAsJoinedInSearchResults(cafeId);

  for (const name of [JOINED_CAFES_PREVIEW_KEY, JOINED_CAFES_KEY])
    // Don't refetch a list that has failed to load. Its placeholder would move the rows below.
    void queryClient.invalidateQueries({ queryKey: [name], predicate: hasData });
}
