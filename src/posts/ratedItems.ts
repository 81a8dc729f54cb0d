import type { ReviewItem } from './types';

const SHARED_ITEMS = ['performance', 'design', 'option'] as const;

// The server returns ratings without names, in the order of these lists. So add new items only at the end: otherwise
// older posts would show their ratings under the wrong names.
export const OWNER_REVIEW_ITEMS = [...SHARED_ITEMS, 'maintenance'] as const;
export const TEST_DRIVE_REVIEW_ITEMS = [...SHARED_ITEMS, 'fuelEfficiency'] as const;

export type RatedItem = (typeof OWNER_REVIEW_ITEMS | typeof TEST_DRIVE_REVIEW_ITEMS)[number];

/** What an owner's or a test-drive review rates, besides the car as a whole. `hint` is the placeholder of the input. */
export const RATED_ITEM_TEXTS: Readonly<Record<RatedItem, { label: string; hint: string }>> = {
  performance: { label: '성능', hint: '주행성능, 핸들링, 승차감 등을 알려주세요.' },
  design: { label: '디자인', hint: '외관 및 실내 디자인을 알려주세요.' },
  option: { label: '옵션', hint: '편의사양, 안전사양 등을 알려주세요.' },
  maintenance: { label: '유지관리', hint: '연비, 고장 이슈 등을 알려주세요.' },
  fuelEfficiency: { label: '연비', hint: '시승구간에서의 연비를 알려주세요.' },
};

/** The server's IDs for the parts of an owner's or a test-drive review. */
export const REVIEW_CONTENT_TYPE: Readonly<Record<'allReview' | RatedItem, number>> = {
  allReview: 1,
  fuelEfficiency: 9,
  performance: 11,
  design: 12,
  option: 13,
  maintenance: 14,
};

/**
 * Finds out what each rating of a review is about. The server only sends an order: the first rating is for the whole
 * car (`overall`), the others are for the `items`. `rated` has the items that the author has rated.
 */
export function matchRatingsToItems(items: readonly RatedItem[], reviews?: readonly ReviewItem[] | null) {
  const [overall, ...itemReviews] = reviews ?? [];
  const reviewsWithItem = items.map((item, index) => ({ item, ...itemReviews[index] }));
  return { overall, rated: reviewsWithItem.filter(({ rating, review_detail }) => rating || review_detail) };
}
