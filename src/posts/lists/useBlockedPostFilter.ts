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
 * The list without the rows of blocked users and the blocked posts. The blocks are read when the screen gains
 * the focus and when `key` changes. While it is off or has no list, its last result stays.
 */
export function useBlockedPostFilterByPage<Item extends Blockable>(
  enabled = false,
  list: List<Item>,
  key: unknown,
) {
  const isFocused = useIsScreenFocused();
  const [blocks, setBlocks] = useState<[users: number[], posts: number[]]>();
  const [filteredPostList, setFilteredPostList] = useState<Item[]>();

  useEffect(() => {
    if (!enabled || !isFocused) return;
    void Promise.all([readBlockList('blockedUsers'), readBlockList('blockedPosts')]).then(setBlocks);
  }, [enabled, isFocused, key]);

  if (enabled && list && blocks) {
    const [users, posts] = blocks;
    const filtered = filterItemsFromBlockedPosts(filterItemsFromBlockedUsers(list, users), posts);
    if (!shallowEqual(filtered, filteredPostList)) setFilteredPostList(filtered);
  }

  return { isFiltered: filteredPostList !== undefined, filteredPostList };
}

/** For a list that grows at its end. */
export const useBlockedPostFilter = <Item extends Blockable>(enabled = false, list: List<Item>) =>
  useBlockedPostFilterByPage(enabled, list, list?.length);
