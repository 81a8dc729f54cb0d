import type { CarGrade, CarSelection, CarTags, VsCar } from '@/cars/types';

export const ALREADY_CHOSEN = '이미 선택된 차량입니다.';

export const withGrade = (draft: CarSelection, { grade, id_cargrade }: CarGrade): CarSelection => ({
  ...draft,
  grade,
  gradeId: id_cargrade,
});

/** What the card of a chosen car shows beside its name and picture. */
export const cardFieldsOf = ({ price, state, rating, discount_rate }: CarGrade): VsCar => ({
  price,
  status: state,
  rating,
  discountRate: discount_rate,
});

/** A new tag comes last, so a key that was freed below the largest is not used again. */
export const getNextTagKey = (tags: CarTags = {}) => Math.max(-1, ...Object.keys(tags).map(Number)) + 1;
