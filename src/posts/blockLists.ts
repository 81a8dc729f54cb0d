import { useEffect, useState } from 'react';

import { setLocalStorageValue, storage } from '@/core/state/storage';

import type { CommunityComment } from './types';

/** The IDs of what the user has blocked. The lists belong to the device: they stay when another member signs in. */
type BlockListKey = 'blockedUsers' | 'blockedComments' | 'blockedPosts';

type Ids = readonly number[];

/** Returns an empty list if the stored value is missing or malformed. */
async function readStoredIds(key: BlockListKey): Promise<number[]> {
  try {
    const ids: unknown = JSON.parse((await storage.getItem(key)) ?? '[]');
    return Array.isArray(ids) ? ids : [];
  } catch {
    return [];
  }
}

let lastTask: Promise<unknown> = Promise.resolve();

/**
 * Runs one task after the other. Several screens read a list, add an ID and write the list back. If two of them did
 * this at the same time, one would overwrite the other's change.
 */
function runAfterPreviousTask<Result>(task: () => Promise<Result>): Promise<Result> {
  const result = lastTask.then(task, task);
  lastTask = result;
  return result;
}

export const readBlockList = (key: BlockListKey) => runAfterPreviousTask(() => readStoredIds(key));

function useBlockList(key: BlockListKey): [ids: Ids, add: (id: number) => void, clear: () => void] {
  const [ids, setIds] = useState<Ids>([]);

  useEffect(() => {
    void readBlockList(key).then(setIds);
  }, [key]);

  const add = (id: number) =>
    void runAfterPreviousTask(async () => {
      const newIds = [...(await readStoredIds(key)), id];
      setIds(newIds);
      await setLocalStorageValue(key, newIds);
    });

  const clear = () =>
    void runAfterPreviousTask(async () => {
      await storage.removeItem(key);
      setIds([]);
    });

  return [ids, add, clear];
}

export const useBlockedUsers = () => useBlockList('blockedUsers');
export const useBlockedComments = () => useBlockList('blockedComments');
export const useBlockedPosts = () => useBlockList('blockedPosts');

/** Removes the comments and replies whose `field` is one of the blocked IDs. */
const filterComments = (
  comments: CommunityComment[],
  field: 'id_user' | 'id_comment_info',
  blockedIds: Ids,
): CommunityComment[] =>
  comments
    .filter((comment) => !blockedIds.includes(comment[field]))
    .map((comment) =>
      comment.infos ? { ...comment, infos: filterComments(comment.infos, field, blockedIds) } : comment,
    );

export const filterCommentsFromBlockedUsers = (comments: CommunityComment[], userIds: Ids) =>
  filterComments(comments, 'id_user', userIds);

export const filterCommentsFromBlockedComments = (comments: CommunityComment[], commentIds: Ids) =>
  filterComments(comments, 'id_comment_info', commentIds);

/** A post, or a cafe. `id_user` is the post's author or the cafe's owner. */
export type Blockable = { id_user?: number; id_contents?: number };

export const filterItemsFromBlockedUsers = <Item extends Blockable>(items: readonly Item[], userIds: Ids) =>
  items.filter(({ id_user }) => id_user === undefined || !userIds.includes(id_user));

export const filterItemsFromBlockedPosts = <Item extends Blockable>(items: readonly Item[], postIds: Ids) =>
  items.filter(({ id_contents }) => id_contents === undefined || !postIds.includes(id_contents));
