import { useEffect, useState } from 'react';
import { shallowEqual } from 'react-redux';

import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';

import {
  filterItemsFromBlockedPosts,
  filterItemsFromBlockedUsers,
  readBlockList,
  type Blockable,
} from '../blockLists';

type List<Item> = readonly Item[] | null | undefined;

type FilterOptions = {
  /** Set this to false while `list` is outdated, for example during a reload. The hook then returns its last result. */
  enabled?: boolean;
  /** The blocked IDs are read again whenever this value changes. By default, they are read again for each new list. */
  reloadKey?: unknown;
};

/**
 * Removes blocked posts and the posts of blocked users from the list. The blocked IDs are also read again whenever the
 * screen is focused, because the user may have blocked somebody on another screen. While there is no list, the last
 * result is returned.
 */
export function useBlockedPostFilterByPage<Item extends Blockable>(
  list: List<Item>,
  { enabled = true, reloadKey = list }: FilterOptions = {},
) {
  const isFocused = useIsScreenFocused();
  const [blockedIds, setBlockedIds] = useState<[users: number[], posts: number[]]>();
  const [filteredPostList, setFilteredPostList] = useState<Item[]>();

  useEffect(() => {
    if (!enabled || !isFocused) return;
    void Promise.all([readBlockList('blockedUsers'), readBlockList('blockedPosts')]).then(setBlockedIds);
  }, [enabled, isFocused, reloadKey]);

  if (enabled && list && blockedIds) {
    const [users, posts] = blockedIds;
    const filtered = filterItemsFromBlockedPosts(filterItemsFromBlockedUsers(list, users), posts);
    // Setting the state during a render makes React render again at once, before it shows the old list.
    if (!shallowEqual(filtered, filteredPostList)) setFilteredPostList(filtered);
  }

  return { isFiltered: filteredPostList !== undefined, filteredPostList };
}

/** For an endless list. Reads the blocked IDs again whenever the list gets longer. */
export const useBlockedPostFilter = <Item extends Blockable>(list: List<Item>) =>
  useBlockedPostFilterByPage(list, { reloadKey: list?.length });
