import { useEffect, useState } from 'react';

import { setLocalStorageValue, storage } from '@/core/state/storage';

import type { CommunityComment } from './types';

/** Lists of ids that the viewer no longer wants to see. They belong to the device, not to the account. */
type BlockKey = 'blockedUsers' | 'blockedComments' | 'blockedPosts';

type Ids = readonly number[];

/** Whatever is no JSON list counts as an empty one. */
async function readStoredList(key: BlockKey): Promise<number[]> {
  try {
    const list: unknown = JSON.parse((await storage.getItem(key)) ?? '[]');
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

let lastTurn: Promise<unknown> = Promise.resolve();

/** Several screens change the same lists. Taking turns, none of them writes back what another has outdated. */
function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
  const turn = lastTurn.then(work, work);
  lastTurn = turn;
  return turn;
}

export const readBlockList = (key: BlockKey) => inTurn(() => readStoredList(key));

function useBlockList(key: BlockKey): [list: Ids, add: (id: number) => void, clear: () => void] {
  const [list, setList] = useState<Ids>([]);

  useEffect(() => {
    void readBlockList(key).then(setList);
  }, [key]);

  const add = (id: number) =>
    void inTurn(async () => {
      const longer = [...(await readStoredList(key)), id];
      setList(longer);
      await setLocalStorageValue(key, longer);
    });

  const clear = () =>
    void inTurn(async () => {
      await storage.removeItem(key);
      setList([]);
    });

  return [list, add, clear];
}

export const useBlockedUsers = () => useBlockList('blockedUsers');
export const useBlockedComments = () => useBlockList('blockedComments');
export const useBlockedPosts = () => useBlockList('blockedPosts');

const filterComments = (
  comments: CommunityComment[],
  field: 'id_user' | 'id_comment_info',
  ids: Ids,
): CommunityComment[] =>
  comments
    .filter((comment) => !ids.includes(comment[field]))
    .map((comment) =>
      comment.infos ? { ...comment, infos: filterComments(comment.infos, field, ids) } : comment,
    );

export const filterCommentsFromBlockedUsers = (comments: CommunityComment[], userIds: Ids) =>
  filterComments(comments, 'id_user', userIds);

export const filterCommentsFromBlockedComments = (comments: CommunityComment[], commentIds: Ids) =>
  filterComments(comments, 'id_comment_info', commentIds);

/** A post, or a cafe with its owner. */
export type Blockable = { id_user?: number; id_contents?: number };

export const filterItemsFromBlockedUsers = <Item extends Blockable>(items: readonly Item[], userIds: Ids) =>
  items.filter(({ id_user }) => id_user === undefined || !userIds.includes(id_user));

export const filterItemsFromBlockedPosts = <Item extends Blockable>(items: readonly Item[], postIds: Ids) =>
  items.filter(({ id_contents }) => id_contents === undefined || !postIds.includes(id_contents));
