import type { CafeInfo } from '@/cafe/types';
import type { CafeListItem } from '@/posts/forums';

import { getListedPosts, getPictureUrl, getAuthor } from './posts';
import type { CafeRecord } from './records';
import { communityOf, CAFE_KIND, CAFE_STATE } from './store';
import { getBrandBadges } from './summaries';
import type { ServiceRequest } from '../http';
import { dateDaysAgo } from '../koreanTime';
import { findSignedInMember, type Member } from '../members';

/** All cafes. The two boards of the community are stored in the same list, but are no cafes. */
export const getCafes = (request: ServiceRequest) =>
  communityOf(request).cafes.filter(({ kind }) => kind !== CAFE_KIND.board);

/** The member's own cafes. A cafe that is about to close is included, because its owner can still reopen it. */
export const getCafesOwnedBy = (request: ServiceRequest, member: Member) =>
  getCafes(request).filter(
    ({ ownerId, state }) =>
      ownerId === member.id && (state === CAFE_STATE.open || state === CAFE_STATE.closing),
  );

export const isCafeMember = (viewer: Member | undefined, { memberIds = [] }: CafeRecord) =>
  !!viewer && memberIds.includes(viewer.id);

/** The posts in a cafe, the newest first. */
export const getCafePosts = (request: ServiceRequest, cafe: CafeRecord) =>
  getListedPosts(request).filter(({ cafeId }) => cafeId === cafe.id);

/** The fields that every answer about a cafe has. */
export const toCafeHeading = (request: ServiceRequest, cafe: CafeRecord) => ({
  id: cafe.id,
  title: cafe.title,
  thumbnail: cafe.thumbnail ? getPictureUrl(request, cafe.thumbnail) : '',
  forum_type: cafe.kind,
  forum_state: cafe.state,
  id_user: cafe.ownerId,
  subscribe_count: cafe.memberCount ?? 0,
});

export const toCafeListItem = (request: ServiceRequest, cafe: CafeRecord) =>
  ({
    ...toCafeHeading(request, cafe),
    description: cafe.description ?? null,
    article_updated_dt: getCafePosts(request, cafe)[0]?.created,
  }) satisfies CafeListItem;

/** A cafe as its page shows it to the signed-in member or to a guest. */
export function toCafeInfo(request: ServiceRequest, cafe: CafeRecord): CafeInfo {
  const owner = getAuthor(request, { memberId: cafe.ownerId });
  return {
    ...toCafeHeading(request, cafe),
    description: cafe.description ?? '',
    forum_admin_id_users: cafe.staffIds ?? [],
    enable_user: cafe.postingOpen ?? 1,
    subscribe_state: isCafeMember(findSignedInMember(request), cafe) ? 1 : 2,
    article_count: getCafePosts(request, cafe).length,
    activation_score: cafe.activityScore ?? 0,
    user_detail: {
      nickname: owner.nickname,
      lv: owner.level,
      auth: owner.authority,
      user_brand: getBrandBadges(request, owner),
    },
    deactivate_completed_dt: cafe.closesInDays ? dateDaysAgo(-cafe.closesInDays) : null,
  };
}
