import { useQuery } from '@tanstack/react-query';

import { fetchForumInfoData } from '@/cafe/forumApi';
import { AUTH_TYPE, KAVRIN_ADMIN_ID } from '@/core/config/constants';
import { useAppSelector } from '@/core/state/store';
import { FORUM_ID } from '@/posts/forums';

/** Notices are for a cafe's owner and staff, for the administrator of the all-users board, and for experts. */
export function useMayPostNotice(forumId?: number): boolean {
  const { userId, auth } = useAppSelector((state) => state.auth);
  // A link may open the editor for one cafe above the page of another.
  const openCafe = useAppSelector(({ forum }) =>
    forumId && forum.forumInfoData.id === forumId ? forum.forumInfoData : undefined,
  );
  const { data: fetchedCafe } = useQuery({
    queryKey: ['forumInfo', forumId],
    queryFn: () => fetchForumInfoData(forumId!),
    enabled: !!forumId && !openCafe,
    retry: false,
  });
  if (!userId) return false;

  const cafe = openCafe ?? fetchedCafe;
  return (
    cafe?.id_user === userId ||
    !!cafe?.forum_admin_id_users?.includes(userId) ||
    (forumId === FORUM_ID.FORUM_OF_ALL && userId === KAVRIN_ADMIN_ID.NOTICE) ||
    auth === AUTH_TYPE.EXPERT
  );
}
