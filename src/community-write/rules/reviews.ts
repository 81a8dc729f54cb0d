import type { StarField } from '@/posts/editorState';
import type { RatedItem } from '@/posts/ratedItems';

export const getStarField = (item: RatedItem): StarField => `${item}Point`;

export const MIN_OWNER_REVIEW_LENGTH = 100;

/** Returns the length of a review for the minimum length. Line breaks and repeated spaces don't count. */
export const getReviewLength = (text = '') => text.replace(/\s{2,}|[\n\r\t]/g, '').length;

/** Returns the average of the scores, rounded to this number of decimals. */
export function getAveragePoint(decimals: number, ...scores: number[]): number {
  const scale = 10 ** decimals;
  const sum = scores.reduce((total, score) => total + score, 0);
  return Math.round((sum * scale) / scores.length) / scale;
}
