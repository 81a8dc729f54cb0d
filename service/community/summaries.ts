import type { CommunityPostSummary, PostTagSet, UserBrand } from '@/posts/types';

import { BOARD, type Post } from './posts';
import { findCafe, isClosedCafe } from './store';
import { brands } from '../cars/catalogue';
import { toYesNo, type ServiceRequest } from '../http';
import type { Member } from '../members';
import { imageUrl, logoUrl } from '../pictures/urls';

/** The badges beside a member's name: the brands of the member's cars. Experts have the badge of the partner company. */
export function getBrandBadges(request: ServiceRequest, { authority, ownedCars }: Member): UserBrand[] {
  if (authority === 'expert')
    return [{ image: imageUrl(request, 'v7/badge/partners/ridarazadi.png'), brand: 'zerur' }];
  return brands
    .filter(({ name }) => ownedCars.some(({ brand }) => brand === name))
    .map((brand) => ({ image: logoUrl(request, brand), brand: brand.name }));
}

const hasCarTags = ({ gradeTags, modelTags }: Post) => Boolean(gradeTags?.length || modelTags?.length);

function toPostTags(request: ServiceRequest, post: Post): PostTagSet {
  const cafe = post.cafeId > BOARD.partner ? findCafe(request, post.cafeId) : undefined;
  return {
    is_notice: post.notice ? 'Y' : null,
    is_hot: post.hot ? 'Y' : null,
    closed: isClosedCafe(cafe) ? '종료' : null,
    cafe_owner: cafe?.ownerId === post.memberId ? '카페장' : null,
    topic: post.notice ? '공지' : (post.topicTag ?? post.typeName),
    car_tag: hasCarTags(post) ? 'Y' : null,
    rating: post.rating ?? null,
  };
}

/** The fields that a post has on its own screen and in lists. */
export function toPostHeading(request: ServiceRequest, post: Post) {
  const cafe = findCafe(request, post.cafeId)!;
  return {
    id_contents: post.id,
    type: post.type,
    title: post.title,
    tag: toPostTags(request, post),
    forum: { id: cafe.id, title: cafe.title, forum_state: cafe.state, id_user: cafe.ownerId },
    id_user: post.author.id,
    nick_name: post.author.nickname,
    auth: post.author.authority,
    lv: post.author.level,
    user_brand: getBrandBadges(request, post.author),
    like_cnt: post.likeCount,
    reply_cnt: post.replyCount,
    view_cnt: post.viewCount,
    created: post.created,
    report_delete_yn: toYesNo(post.hiddenByReports),
  };
}

/** The short form of a post, for the lists on "my page" and for the posts about a car grade. */
export const toShortPost = (post: Post) => ({
  id_contents: post.id,
  type: post.type,
  type_name: post.typeName,
  title: post.title,
  is_hot: toYesNo(post.hot),
  is_car_tag: toYesNo(hasCarTags(post)),
  rating: post.rating ?? null,
  price: post.budget ?? post.price ?? null,
  stuff_name: post.product?.name ?? null,
  like_cnt: post.likeCount,
  view_cnt: post.viewCount,
  reply_cnt: post.replyCount,
  created: post.created,
});

/** A post as an item of a list. */
export const toPostSummary = (request: ServiceRequest, post: Post) =>
  ({
    ...toPostHeading(request, post),
    image: post.imageUrls,
    image_count: post.imageUrls.length,
  }) satisfies CommunityPostSummary;
