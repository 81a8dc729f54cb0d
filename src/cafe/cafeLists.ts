import { queryClient } from '@/core/api/query';
import { getStore } from '@/core/state/store';
import { handleSearchForumListSuccessAction } from '@/posts/communitySearchSlice';
import { searchForum } from '@/posts/postListApi';

/** The first part of their keys. */
const CAFE_LISTS = ['forumList', 'myCafeListPreivew', 'myCafeList'];

/** The results of the search are kept by a slice, and follow in place. */
async function refreshCafeSearch(): Promise<void> {
  const { getState, dispatch } = getStore();
  const search = getState().newCommunity.lastCafeSearch;
  if (!search) return;
  const cafes = await searchForum(search);
  if (getState().newCommunity.lastCafeSearch === search) dispatch(handleSearchForumListSuccessAction(cafes));
}

/** For whoever has changed a cafe, or joined, left or reported one. Its row may stand beneath the screen. */
export function refreshCafeLists(): void {
  for (const name of CAFE_LISTS) void queryClient.invalidateQueries({ queryKey: [name] });
  // Nobody has asked for it: where it fails, the rows stay until the next search.
  refreshCafeSearch().catch(() => undefined);
}
