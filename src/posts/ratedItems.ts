import type { ReviewItem } from './types';

const SHARED_ITEMS = ['performance', 'design', 'option'] as const;

// Older posts are read in these orders too: a new item goes last.
export const OWNER_REVIEW_ITEMS = [...SHARED_ITEMS, 'maintenance'] as const;
export const TEST_DRIVE_REVIEW_ITEMS = [...SHARED_ITEMS, 'fuelEfficiency'] as const;

export type RatedItem = (typeof OWNER_REVIEW_ITEMS | typeof TEST_DRIVE_REVIEW_ITEMS)[number];

/** What long reviews rate, after their overall text. Each is a field of the editor, and its stars have another. */
export const RATED_ITEM_TEXTS: Readonly<Record<RatedItem, { label: string; hint: string }>> = {
  performance: { label: '성능', hint: '주행성능, 핸들링, 승차감 등을 알려주세요.' },
  design: { label: '디자인', hint: '외관 및 실내 디자인을 알려주세요.' },
  option: { label: '옵션', hint: '편의사양, 안전사양 등을 알려주세요.' },
  maintenance: { label: '유지관리', hint: '연비, 고장 이슈 등을 알려주세요.' },
  fuelEfficiency: { label: '연비', hint: '시승구간에서의 연비를 알려주세요.' },
};

/** The server's numbers for the parts of a long review. */
export const REVIEW_CONTENT_TYPE: Readonly<Record<'allReview' | RatedItem, number>> = {
  allReview: 1,
  fuelEfficiency: 9,
  performance: 11,
  design: 12,
  option: 13,
  maintenance: 14,
};

/**
 * The server gives the answers back in the order in which they were sent, without names: the overall one is first.
 * An item that the review does not rate, as it is older, is left out.
 */
export function matchReviewsToItems(items: readonly RatedItem[], reviews?: readonly ReviewItem[] | null) {
  const [overall, ...rated] = reviews ?? [];
  const named = items.map((item, position) => ({ item, ...rated[position] }));
  return { overall, rated: named.filter(({ rating, review_detail }) => rating || review_detail) };
}
