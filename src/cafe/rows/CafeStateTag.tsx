/*
 * Picks at most one tag for a cafe from its state and its owner; closed wins over owned.
 */
import { useAppSelector } from '@/core/state/store';
import { PostTagChip } from '@/posts/badges/TagList';
import { FORUM_STATUS } from '@/posts/forums';

import { isSameUser } from '../cafeRules';

export function CafeStateTag({ ownerUserId, forumState }: { ownerUserId?: number; forumState?: number }) {
  // Read before the early return, because hooks must run in the same order on every render.
  const isOwner = useAppSelector(({ auth }) => isSameUser(auth.userId, ownerUserId));
  if (forumState === FORUM_STATUS.INACTIVE_COMPLETE) return <PostTagChip tagKey="closed" value="패쇄" />;
  return isOwner ? <PostTagChip tagKey="cafe_owner" value="방장" /> : null;
}
