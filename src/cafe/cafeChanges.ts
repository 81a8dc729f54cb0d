import { createOwnRecordTracker } from '@/core/api/ownRecords';
import {
  isNotFound,
  rejectPossibleDuplicate,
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

/** Fetches the cafes that the member owns. */
async function fetchOwnCafes() {
  const { userId } = getStore().getState().auth;
  return (await fetchAllMyCafeList()).data.filter(({ id_user }) => isSameUser(userId, id_user));
}

/** Recognises if a new cafe has arrived on the server although the answer to its request was lost. */
export const ownCafeTracker = createOwnRecordTracker('cafes', fetchOwnCafes, ({ id }) => id);

/** Finds a cafe of the member that is newer than the cafe with the ID `baseline`, and returns its ID. */
const findNewerCafeId = async (baseline: number) => (await ownCafeTracker.findNewer(baseline))?.id;

/** Creates a cafe, and resolves with its ID. `mark` remembers on the device that a request was sent. */
export const createCafe = (cafe: NewCafe, mark: SentMarkStorage): Promise<number> =>
  sendOnce({
    mark,
    request: async () => (await api.requestForumCreate(cafe)).id,
    baseline: ownCafeTracker,
    findNewer: findNewerCafeId,
  });

/**
 * Rejects with `PossibleDuplicateError` if an earlier request got no answer, but has created a cafe. The user is then asked if
 * this is the cafe that the form would create.
 */
export const checkEarlierCreation = (mark: SentMarkStorage) =>
  rejectPossibleDuplicate({ mark, findNewer: findNewerCafeId, isDuplicateHarmless: true });

/**
 * Changes the name, the description or the picture. A cafe can be renamed only once in three months. So if the first
 * request has renamed the cafe but its answer was lost, the server refuses the repeated request. The cafe can't be
 * renamed any more then, which shows that the change was made.
 */
export const changeCafe = (forumId: number, body: CafeChange) =>
  sendChange(
    () => api.updateForumInfo({ forumId, body }),
    async () => !!body.title && !(await api.fetchForumTitleUpdatableData(forumId)).updatable,
  );

/**
 * Closes a cafe. Resolves with true if the cafe was deleted at once, and with false if it will be closed in seven days.
 */
export async function closeCafe(id: number): Promise<boolean> {
  const result = await sendChange(
    async () => ({ deletedAt: (await api.deleteForum(id))?.deleted_dt }),
    isNotFound,
  );
  // The answer to the first request was lost, and the second request no longer found the cafe.
  const wasAlreadyDeleted = result === undefined;
  return wasAlreadyDeleted || !!result.deletedAt;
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
