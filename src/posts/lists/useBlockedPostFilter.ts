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
 * Removes blocked posts, and the posts of blocked users, from a page of a list. Pass a `key` that changes with the
 * page, such as the loaded posts. Whenever `key` changes or the screen is focused, the hook reads the blocked IDs
 * again.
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

  // While the next page is loading, `list` is undefined, and the hook still returns the previous page.
  if (enabled && list && blockedIds) {
    const [blockedUsers, blockedPosts] = blockedIds;
    const postsOfOtherUsers = filterItemsFromBlockedUsers(list, blockedUsers);
    const visiblePosts = filterItemsFromBlockedPosts(postsOfOtherUsers, blockedPosts);
    // Set the state during the render. With an effect, the old list would be visible for a moment.
    if (!shallowEqual(visiblePosts, filteredPostList)) setFilteredPostList(visiblePosts);
  }

  return { isFiltered: filteredPostList !== undefined, filteredPostList };
}

/** For an endless list. Reads the blocked IDs again whenever the list gets longer. */
export const useBlockedPostFilter = <Item extends Blockable>(enabled = false, list: List<Item>) =>
  useBlockedPostFilterByPage(enabled, list, list?.length);
