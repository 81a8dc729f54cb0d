import type { ReviewItem } from './types';

/** What long reviews rate, after their overall text. Each is a field of the editor, and its stars have another. */
export const RATED_ITEMS = {
  performance: { label: '성능', hint: '주행성능, 핸들링, 승차감 등을 알려주세요.' },
  design: { label: '디자인', hint: '외관 및 실내 디자인을 알려주세요.' },
  option: { label: '옵션', hint: '편의사양, 안전사양 등을 알려주세요.' },
  maintenance: { label: '유지관리', hint: '연비, 고장 이슈 등을 알려주세요.' },
  fuelEfficiency: { label: '연비', hint: '시승구간에서의 연비를 알려주세요.' },
} as const;

export type RatedItem = keyof typeof RATED_ITEMS;

const SHARED_ITEMS = ['performance', 'design', 'option'] as const;

export const OWNER_ITEMS: readonly RatedItem[] = [...SHARED_ITEMS, 'maintenance'];
export const TEST_DRIVE_ITEMS: readonly RatedItem[] = [...SHARED_ITEMS, 'fuelEfficiency'];

/** The server gives the answers back in the order in which they were sent, without names: the overall one is first. */
export function readReviews(items: readonly RatedItem[], reviews?: readonly ReviewItem[] | null) {
  const [overall, ...rated] = reviews ?? [];
  const named = items.map((item, position): { item: RatedItem } & Partial<ReviewItem> => ({
    item,
    ...rated[position],
  }));
  return { overall, rated: named };
}
