import { ENABLE_USER_TYPE, FORUM_TYPE } from './types';

type UserId = number | null | undefined;

/** True if both IDs are equal. False for guests, who have no ID. */
export const isSameUser = (myUserId: UserId, userId: UserId) =>
  myUserId !== null && myUserId !== undefined && myUserId === userId;

type PostingRules = {
  forumType?: number;
  enableUser?: number;
  ownerUserId?: UserId;
  staffUserIdList?: readonly UserId[] | null;
  myUserId?: UserId;
};

/** True if the user may post in the cafe. In some cafes, only the owner and the staff may. */
export function getIsWritableForum({
  forumType,
  enableUser,
  ownerUserId,
  staffUserIdList,
  myUserId,
}: PostingRules) {
  if (forumType === FORUM_TYPE.FORUM_OF_ALL || enableUser === ENABLE_USER_TYPE.ALL) return true;
  if (enableUser !== ENABLE_USER_TYPE.HOST) return false;
  const hosts = [ownerUserId, ...(staffUserIdList ?? [])];
  return hosts.some((id) => isSameUser(myUserId, id));
}

/** Converts a route parameter to the ID of a cafe. Returns undefined if the ID is invalid, for example in a link. */
export const parseForumId = (id: unknown) => (/^\d{1,15}$/.test(String(id)) ? Number(id) : undefined);
