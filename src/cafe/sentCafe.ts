import { trackOwnRecords } from '@/core/api/ownRecords';
import {
  isNotFound,
  checkEarlierAttempt,
  sendChange,
  sendOnce,
  type SentMarkStorage,
} from '@/core/api/sending';
import { getStore } from '@/core/state/store';
import type { IdParam } from '@/posts/types';

import { fetchAllMyCafeList, requestJoinCafe, requestLeaveCafe } from './cafeQueryApi';
import { isSameUser } from './cafeRules';
import * as api from './forumApi';
import { BOOKMARK_STATUS, type CafeChange, type NewCafe } from './types';

export const ownCafes = trackOwnRecords(
  'cafes',
  async () => {
    const { userId } = getStore().getState().auth;
    return (await fetchAllMyCafeList()).data.filter(({ id_user }) => isSameUser(userId, id_user));
  },
  ({ id }) => id,
);

const findNewer = async (before: number) => (await ownCafes.findNewer(before))?.id;

/** Resolves with the ID. */
export const createCafe = (cafe: NewCafe, mark: SentMarkStorage): Promise<number> =>
  sendOnce({
    mark,
    request: async () => (await api.requestForumCreate(cafe)).id,
    baseline: ownCafes,
    findNewer,
  });

/** Asks about the one that an earlier press has created unnoticed. */
export const recallCafe = (mark: SentMarkStorage) =>
  checkEarlierAttempt({ mark, findNewer, isDuplicateHarmless: true });

/** After a new name the next one has to wait, so the same name again is refused. */
export const changeCafe = (forumId: number, body: CafeChange) =>
  sendChange(
    () => api.updateForumInfo({ forumId, body }),
    async () => !!body.title && !(await api.fetchForumTitleUpdatableData(forumId)).updatable,
  );

/** Tells whether the cafe is gone at once. Otherwise the seven days before its closure have begun. */
export async function closeCafe(id: number): Promise<boolean> {
  const answer = await sendChange(
    async () => ({ deleted: (await api.deleteForum(id))?.deleted_dt }),
    isNotFound,
  );
  return !answer || !!answer.deleted;
}

export const reopenCafe = (id: number) => sendChange(() => api.putForumCloseCacnel(id));

const isMemberOf = async (id: number) => (await api.fetchCafe(id)).subscribe_state === BOOKMARK_STATUS.ON;

export const joinCafe = (id: number) =>
  sendChange(
    () => requestJoinCafe(id),
    () => isMemberOf(id),
  );

export const leaveCafe = (id: number) =>
  sendChange(
    () => requestLeaveCafe(id),
    async () => !(await isMemberOf(id)),
  );

export const reportCafe = (forumId: IdParam, contents: string) =>
  sendChange(() => api.requestForumReport({ forumId, contents }));
