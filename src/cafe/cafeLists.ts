import { reloadPageWith } from '@/core/api/pages';
import { queryClient } from '@/core/api/query';
import { getStore } from '@/core/state/store';
import { handleSearchForumListSuccessAction } from '@/posts/communitySearchSlice';
import type { CafeListItem } from '@/posts/forums';
import { searchForum } from '@/posts/postListApi';
import type { InfinitePage } from '@/posts/types';

import { FORUM_LIST } from './cafeQueries';

/** The first part of their keys. */
const MY_CAFES = ['myCafeListPreivew', 'myCafeList'];

/** The results of the search are kept by a slice, and follow in place. */
async function refreshCafeSearch(): Promise<void> {
  const { getState, dispatch } = getStore();
  const search = getState().newCommunity.lastCafeSearch;
  if (!search) return;
  const cafes = await searchForum(search);
  if (getState().newCommunity.lastCafeSearch === search) dispatch(handleSearchForumListSuccessAction(cafes));
}

/**
 * For whoever has changed a cafe, or joined, left or reported one. Its row may stand beneath the screen, far down in a
 * list: with the ID only its own page is loaded.
 */
export function refreshCafeLists(cafeId?: number): void {
  const isThis = ({ id }: CafeListItem) => id === cafeId;
  if (cafeId === undefined) void queryClient.invalidateQueries({ queryKey: [FORUM_LIST] });
  else reloadPageWith<InfinitePage<CafeListItem>>([FORUM_LIST], ({ result }) => result.some(isThis));
  for (const name of MY_CAFES) void queryClient.invalidateQueries({ queryKey: [name] });
  // Nobody has asked for it: where it fails, the rows stay until the next search.
  refreshCafeSearch().catch(() => undefined);
}
