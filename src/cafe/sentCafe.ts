import { isGone, memoryOf, sendChange, sendOnce, type Unconfirmed } from '@/core/api/sending';
import { getStore } from '@/core/state/store';
import { FORUM_STATUS } from '@/posts/forums';
import { searchForum } from '@/posts/postListApi';
import type { PostId } from '@/posts/types';

import { fetchAllMyCafeList, requestJoinCafe, requestLeaveCafe } from './cafeQueryApi';
import { isSameUser } from './cafeRules';
import * as api from './forumApi';
import { BOOKMARK_STATUS, type CafeChange, type NewCafe } from './types';

/** Servers trim. What isn't sent stays as it is. */
const isSameText = (shown: string, sent = shown) => sent.trim() === shown.trim();

async function readOwnCafes() {
  const { userId } = getStore().getState().auth;
  return (await fetchAllMyCafeList()).data.filter(({ id_user }) => isSameUser(userId, id_user));
}

/** With what was sent for it. That may be less than stands in the form by now. */
type CreatedCafe = { id: number; sent: NewCafe };

/** `form` is the key of the form's screen: pressed again there, the button means the same cafe. */
export const createCafe = (form: string, cafe: NewCafe) =>
  sendOnce({
    body: cafe,
    readBefore: async () => Math.max(0, ...(await readOwnCafes()).map(({ id }) => id)),
    request: async (sent) => ({ id: (await api.requestForumCreate(sent)).id, sent }),
    find: async (sent, newestBefore) => {
      // No two cafes share a name.
      const found = (await readOwnCafes()).find(
        ({ id, title }) => id > newestBefore && isSameText(title, sent.title),
      );
      return found && { id: found.id, sent };
    },
    memory: memoryOf<Unconfirmed<NewCafe, number, CreatedCafe>>(`cafe of ${form}`),
  });

export async function changeCafe(forumId: number, body: CafeChange): Promise<void> {
  // Nobody knows the address of a new picture yet, only that it will be another one.
  const former = body.id_image ? (await api.fetchCafe(forumId)).thumbnail : undefined;
  await sendChange({
    request: () => api.updateForumInfo({ forumId, body }),
    isDone: async () => {
      const { title, description, thumbnail } = await api.fetchCafe(forumId);
      const isPictureThere = !body.id_image || thumbnail !== former;
      return isPictureThere && isSameText(title, body.title) && isSameText(description, body.description);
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
    body: contents,
    // Where the search fails, the report still goes out. Its end may then stay unknown.
    readBefore: () => isListed().catch(() => false),
    request: () => api.requestForumReport({ forumId, contents }).then(() => true),
    find: async (_, wasListed) => (wasListed && !(await isListed()) ? true : undefined),
    memory: memoryOf<Unconfirmed<string, boolean, boolean>>(`report of cafe ${forumId}`),
  });
}
