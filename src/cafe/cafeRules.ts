import { ENABLE_USER_TYPE, FORUM_TYPE } from './types';

type UserId = number | null | undefined;

/** Somebody who is signed out owns nothing, not even a cafe that names no owner. */
export const isSameUser = (myUserId: UserId, userId: UserId) =>
  myUserId !== null && myUserId !== undefined && myUserId === userId;

type Writer = {
  forumType?: number;
  enableUser?: number;
  ownerUserId?: UserId;
  staffUserIdList?: readonly UserId[] | null;
  myUserId?: UserId;
};

export function getIsWritableForum({
  forumType,
  enableUser,
  ownerUserId,
  staffUserIdList,
  myUserId,
}: Writer) {
  if (forumType === FORUM_TYPE.FORUM_OF_ALL || enableUser === ENABLE_USER_TYPE.ALL) return true;
  const hosts = [ownerUserId, ...(staffUserIdList ?? [])];
  return enableUser === ENABLE_USER_TYPE.HOST && hosts.some((id) => isSameUser(myUserId, id));
}

/** A link gives the id as text. Anything but a whole number names no cafe. */
export const toForumId = (id: unknown) => (/^\d{1,15}$/.test(String(id)) ? Number(id) : undefined);
