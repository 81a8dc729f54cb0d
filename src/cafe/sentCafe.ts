import { isStoredAs, ownRecords } from '@/core/api/ownRecords';
import { isGone, sendChange, sendOnce } from '@/core/api/sending';
import { getStore } from '@/core/state/store';
import { FORUM_STATUS } from '@/posts/forums';
import { searchForum } from '@/posts/postListApi';
import type { PostId } from '@/posts/types';

import { fetchAllMyCafeList, requestJoinCafe, requestLeaveCafe } from './cafeQueryApi';
import { isSameUser } from './cafeRules';
import * as api from './forumApi';
import { BOOKMARK_STATUS, type CafeChange, type NewCafe } from './types';

const ownCafes = ownRecords(
  'cafes',
  async () => {
    const { userId } = getStore().getState().auth;
    return (await fetchAllMyCafeList()).data.filter(({ id_user }) => isSameUser(userId, id_user));
  },
  ({ id }) => id,
);

/** Resolves with the ID. `form` is the key of the form's screen: pressed again there, the button means the same cafe. */
export const createCafe = (form: string, cafe: NewCafe) =>
  sendOnce({
    thing: `cafe of ${form}`,
    body: cafe,
    request: async (sent) => (await api.requestForumCreate(sent)).id,
    // No two cafes share a name.
    ...ownCafes.lookFor(({ id, title }, sent: NewCafe) => (isStoredAs(sent.title, title) ? id : undefined)),
  });

/** What isn't sent stays as it is. */
const holds = (sent: string | undefined, shown: string) => sent === undefined || isStoredAs(sent, shown);

export async function changeCafe(forumId: number, body: CafeChange): Promise<void> {
  // Nobody knows the address of a new picture yet, only that it will be another one.
  const former = body.id_image ? (await api.fetchCafe(forumId)).thumbnail : undefined;
  await sendChange({
    request: () => api.updateForumInfo({ forumId, body }),
    isDone: async () => {
      const { title, description, thumbnail } = await api.fetchCafe(forumId);
      const isPictureThere = !body.id_image || thumbnail !== former;
      return isPictureThere && holds(body.title, title) && holds(body.description, description);
    },
  });
}

/** Tells whether the cafe is gone at once. Otherwise the seven days before its closure have begun. */
export async function closeCafe(id: number): Promise<boolean> {
  let isDeleted = false;
  await sendChange({
    request: async () => {
      isDeleted = !!(await api.deleteForum(id))?.deleted_dt;
    },
    isDone: async () => {
      isDeleted = await isGone(api.fetchCafe(id));
      return isDeleted || (await api.fetchCafe(id)).forum_state === FORUM_STATUS.INACTIVE_REPORTED;
    },
  });
  return isDeleted;
}

export const reopenCafe = (id: number) =>
  sendChange({
    request: () => api.putForumCloseCacnel(id),
    isDone: async () => (await api.fetchCafe(id)).forum_state === FORUM_STATUS.ACTIVE,
  });

const isMemberOf = async (id: number) => (await api.fetchCafe(id)).subscribe_state === BOOKMARK_STATUS.ON;

export const joinCafe = (id: number) =>
  sendChange({ request: () => requestJoinCafe(id), isDone: () => isMemberOf(id) });

export const leaveCafe = (id: number) =>
  sendChange({ request: () => requestLeaveCafe(id), isDone: async () => !(await isMemberOf(id)) });

/** Only the lists tell of a report: its member no longer finds the cafe there. */
export function reportCafe(forumId: PostId, title: string | undefined, contents: string) {
  const isListed = async () =>
    (await searchForum({ search_keyword: title, page: 1 })).data.some(({ id }) => id === forumId);
  return sendOnce({
    thing: `report of cafe ${forumId}`,
    body: null,
    readBefore: isListed,
    request: () => api.requestForumReport({ forumId, contents }).then(() => true),
    find: async (_, wasListed) => (wasListed && !(await isListed()) ? true : undefined),
  });
}
