import { AUTH_TYPE, KAVRIN_ADMIN_ID } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { FORUM_ID } from '@/posts/forums';

import { useForumInfo } from '../forumInfo';

/** True if the user may publish notices on this board or in this cafe. */
export function useCanPostNotice(forumId?: number): boolean {
  const { userId, auth } = useAppSelector((state) => state.auth);
  const forum = useForumInfo(forumId);
  if (!userId) return false;
  const isCafeOwner = forum?.id_user === userId;
  const isCafeStaff = !!forum?.forum_admin_id_users?.includes(userId);
  const isBoardAdmin = forumId === FORUM_ID.FORUM_OF_ALL && userId === KAVRIN_ADMIN_ID.NOTICE;
  const isExpert = auth === AUTH_TYPE.EXPERT;
  return isCafeOwner || isCafeStaff || isBoardAdmin || isExpert;
}
