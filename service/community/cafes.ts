import type { CafeInfo } from '@/cafe/types';
import type { CafeListItem } from '@/posts/forums';

import { listedPostsOf, urlOf, writerOf } from './posts';
import type { CafeRecord } from './records';
import { communityOf, KIND, STATE } from './store';
import { brandBadgesOf } from './summaries';
import type { ServiceRequest } from '../http';
import { dateDaysAgo } from '../koreanTime';
import { memberOf, type Member } from '../members';

/** Without the two boards. */
export const cafesOf = (request: ServiceRequest) =>
  communityOf(request).cafes.filter(({ kind }) => kind !== KIND.board);

/** A cafe that is about to close still counts: its owner may take that back. */
export const cafesRunBy = (request: ServiceRequest, member: Member) =>
  cafesOf(request).filter(
    ({ ownerId, state }) => ownerId === member.id && (state === STATE.open || state === STATE.closing),
  );

export const hasJoined = (viewer: Member | undefined, { memberIds = [] }: CafeRecord) =>
  !!viewer && memberIds.includes(viewer.id);

/** The newest first. */
export const postsIn = (request: ServiceRequest, cafe: CafeRecord) =>
  listedPostsOf(request).filter(({ cafeId }) => cafeId === cafe.id);

/** What every answer tells of a cafe. */
export const cafeHeadingOf = (request: ServiceRequest, cafe: CafeRecord) => ({
  id: cafe.id,
  title: cafe.title,
  thumbnail: cafe.thumbnail ? urlOf(request, cafe.thumbnail) : '',
  forum_type: cafe.kind,
  forum_state: cafe.state,
  id_user: cafe.ownerId,
  subscribe_count: cafe.memberCount ?? 0,
});

export const cafeItemOf = (request: ServiceRequest, cafe: CafeRecord) =>
  ({
    ...cafeHeadingOf(request, cafe),
    description: cafe.description ?? null,
    article_updated_dt: postsIn(request, cafe)[0]?.created,
  }) satisfies CafeListItem;

export function cafeInfoOf(request: ServiceRequest, cafe: CafeRecord): CafeInfo {
  const owner = writerOf(request, { memberId: cafe.ownerId });
  return {
    ...cafeHeadingOf(request, cafe),
    description: cafe.description ?? '',
    forum_admin_id_users: cafe.staffIds ?? [],
    enable_user: cafe.postingOpen ?? 1,
    subscribe_state: hasJoined(memberOf(request), cafe) ? 1 : 2,
    article_count: postsIn(request, cafe).length,
    activation_score: cafe.activityScore ?? 0,
    user_detail: {
      nickname: owner.nickname,
      lv: owner.level,
      auth: owner.authority,
      user_brand: brandBadgesOf(request, owner),
    },
    deactivate_completed_dt: cafe.closesInDays ? dateDaysAgo(-cafe.closesInDays) : null,
  };
}
