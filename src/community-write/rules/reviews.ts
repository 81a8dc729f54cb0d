import type { StarField } from '@/posts/editorState';

const SHARED_ITEMS = ['performance', 'design', 'option'] as const;

/** What a long review rates, after its overall text. Each item names its field of `inputData`. */
export const OWNER_ITEMS = [...SHARED_ITEMS, 'maintenance'] as const;
export const TEST_DRIVE_ITEMS = [...SHARED_ITEMS, 'fuelEfficiency'] as const;

export type RatedItem = (typeof OWNER_ITEMS | typeof TEST_DRIVE_ITEMS)[number];

export const starFieldOf = (item: RatedItem): StarField => `${item}Point`;

export const MIN_OWNER_REVIEW_LENGTH = 100;

/** Line breaks and runs of blanks count as nothing, so that padding does not make a review. */
export const getReviewLength = (text = '') => text.replace(/\s{2,}|[\n\r\t]/g, '').length;

export function getAveragePoint(decimals: number, ...scores: number[]): number {
  const scale = 10 ** decimals;
  const sum = scores.reduce((total, score) => total + score, 0);
  return Math.round((sum * scale) / scores.length) / scale;
}
