import { useEffect, useState } from 'react';

import { setLocalStorageValue, storage } from '@/core/state/storage';

import type { CommunityComment } from './types';

/**
 * The storage keys of the IDs that the user has blocked. The lists belong to the device: they stay when another member
 * signs in.
 */
type BlockListKey = 'blockedUsers' | 'blockedComments' | 'blockedPosts';

type Ids = readonly number[];

/** Reads the blocked IDs from the device. Returns an empty list if there are none, or if they are malformed. */
async function readBlockedIds(key: BlockListKey): Promise<number[]> {
  try {
    const ids: unknown = JSON.parse((await storage.getItem(key)) ?? '[]');
    return Array.isArray(ids) ? ids : [];
  } catch {
    return [];
  }
}

/** The task that `runAfterPreviousTask` has started last. */
let lastTask: Promise<unknown> = Promise.resolve();

/**
 * Runs a task when the previous one has ended. Each task reads a stored list, changes it and writes it back. If two
 * tasks ran at the same time, the second could overwrite the change of the first.
 */
function runAfterPreviousTask<Result>(task: () => Promise<Result>): Promise<Result> {
  // Run the task in any case, even if the previous one has failed.
  const result = lastTask.then(task, task);
  lastTask = result;
  return result;
}

export const readBlockList = (key: BlockListKey) => runAfterPreviousTask(() => readBlockedIds(key));

/** Returns the blocked IDs that are stored on the device, a function that adds an ID, and one that removes them all. */
function useBlockList(key: BlockListKey): [ids: Ids, addBlockedId: (id: number) => void, clear: () => void] {
  const [ids, setIds] = useState<Ids>([]);

  useEffect(() => {
    void readBlockList(key).then(setIds);
  }, [key]);

  const addBlockedId = (id: number) =>
    void runAfterPreviousTask(async () => {
      const newIds = [...(await readBlockedIds(key)), id];
      setIds(newIds);
      await setLocalStorageValue(key, newIds);
    });

  const clear = () =>
    void runAfterPreviousTask(async () => {
      await storage.removeItem(key);
      setIds([]);
    });

  return [ids, addBlockedId, clear];
}

export const useBlockedUsers = () => useBlockList('blockedUsers');
export const useBlockedComments = () => useBlockList('blockedComments');
export const useBlockedPosts = () => useBlockList('blockedPosts');

/** Removes blocked comments and replies. `field` says if the blocked IDs belong to users or to comments. */
const withoutBlockedComments = (
  comments: CommunityComment[],
  field: 'id_user' | 'id_comment_info',
  blockedIds: Ids,
): CommunityComment[] =>
  comments
    .filter((comment) => !blockedIds.includes(comment[field]))
    // `infos` are the replies to a comment.
    .map((comment) =>
      comment.infos
        ? { ...comment, infos: withoutBlockedComments(comment.infos, field, blockedIds) }
        : comment,
    );

export const filterCommentsFromBlockedUsers = (comments: CommunityComment[], userIds: Ids) =>
  withoutBlockedComments(comments, 'id_user', userIds);

export const filterCommentsFromBlockedComments = (comments: CommunityComment[], commentIds: Ids) =>
  withoutBlockedComments(comments, 'id_comment_info', commentIds);

/** A post, or a cafe. `id_user` is the post's author or the cafe's owner. */
export type Blockable = { id_user?: number; id_contents?: number };

export const filterItemsFromBlockedUsers = <Item extends Blockable>(items: readonly Item[], userIds: Ids) =>
  items.filter(({ id_user }) => id_user === undefined || !userIds.includes(id_user));

export const filterItemsFromBlockedPosts = <Item extends Blockable>(items: readonly Item[], postIds: Ids) =>
  items.filter(({ id_contents }) => id_contents === undefined || !postIds.includes(id_contents));
