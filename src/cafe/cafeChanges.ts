import { createNewRecordDetector } from '@/core/api/ownRecords';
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

/** Finds out if the server has created a cafe although the answer to the request was lost. */
export const ownCafeTracker = createNewRecordDetector('cafes', fetchOwnCafes, ({ id }) => id);

/** Returns the ID of a cafe that the member has created after the cafe with the ID `baseline`. */
const findNewerCafeId = async (baseline: number) => (await ownCafeTracker.findNewer(baseline))?.id;

/**
 * Creates a cafe, and returns its ID. `mark` is stored on the device during the request. If the answer is lost, the app
 * still knows later that the cafe may exist.
 */
export const createCafe = (cafe: NewCafe, mark: SentMarkStorage): Promise<number> =>
  sendOnce({
    mark,
    request: async () => (await api.requestForumCreate(cafe)).id,
    baseline: ownCafeTracker,
    findNewer: findNewerCafeId,
  });

/**
 * An earlier request may have created a cafe, although its answer was lost. Then this rejects with
 * `PossibleDuplicateError`, and the app asks the user if this is the cafe that the form would create.
 */
export const rejectIfAlreadyCreated = (mark: SentMarkStorage) =>
  rejectPossibleDuplicate({ mark, findNewer: findNewerCafeId, isDuplicateHarmless: true });

/** Changes the name, the description or the picture of a cafe. */
export function changeCafe(forumId: number, body: CafeChange) {
  /**
   * If the answer is lost, `sendChange` repeats the request. A cafe can be renamed only once in three months, so the
   * server refuses the second request if the first one was successful. In that case, this returns true.
   */
  async function wasAlreadyRenamed(): Promise<boolean> {
    if (!body.title) return false;
    const { updatable } = await api.fetchForumTitleUpdatableData(forumId);
    return !updatable;
  }
  return sendChange(() => api.updateForumInfo({ forumId, body }), wasAlreadyRenamed);
}

/** Closes a cafe. Returns true if the server has deleted it at once, and false if it will be closed in seven days. */
export async function closeCafe(id: number): Promise<boolean> {
  const result = await sendChange(
    async () => ({ deletedAt: (await api.deleteForum(id))?.deleted_dt }),
    isNotFound,
  );
  // If the answer is lost, `sendChange` repeats the request. The result is undefined if the cafe no longer exists then.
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
