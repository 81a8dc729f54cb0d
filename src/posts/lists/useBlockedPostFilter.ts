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

/**
 * Returns the list without blocked posts and the posts of blocked users. Reads the blocked IDs again whenever the
 * screen is focused or `key` changes.
 */
export function useBlockedPostFilterByPage<Item extends Blockable>(
  enabled = false,
  list: List<Item>,
  key: unknown,
) {
  const isFocused = useIsScreenFocused();
  const [blockedIds, setBlockedIds] = useState<[users: number[], posts: number[]]>();
  const [filteredPostList, setFilteredPostList] = useState<Item[]>();

  useEffect(() => {
    if (!enabled || !isFocused) return;
    void Promise.all([readBlockList('blockedUsers'), readBlockList('blockedPosts')]).then(setBlockedIds);
  }, [enabled, isFocused, key]);

  // While there is no list, the last result stays.
  if (enabled && list && blockedIds) {
    const [users, posts] = blockedIds;
    const filtered = filterItemsFromBlockedPosts(filterItemsFromBlockedUsers(list, users), posts);
    // Set the state during the render. With an effect, the old list would be visible for a moment.
    if (!shallowEqual(filtered, filteredPostList)) setFilteredPostList(filtered);
  }

  return { isFiltered: filteredPostList !== undefined, filteredPostList };
}

/** For an endless list. Reads the blocked IDs again whenever the list gets longer. */
export const useBlockedPostFilter = <Item extends Blockable>(enabled = false, list: List<Item>) =>
  useBlockedPostFilterByPage(enabled, list, list?.length);
