import type { CarGrade, CarSelection, CarTags, VsCar } from '@/cars/types';

export const ALREADY_CHOSEN_TEXT = '이미 선택된 차량입니다.';

/** Completes the selection of a picker with the chosen grade. */
export const addGradeToSelection = (draft: CarSelection, { grade, id_cargrade }: CarGrade): CarSelection => ({
  ...draft,
  grade,
  gradeId: id_cargrade,
});

/** Returns what the card of a chosen car shows, apart from its name and picture. */
export const getCardDetails = ({ price, state, rating, discount_rate }: CarGrade): VsCar => ({
  price,
  status: state,
  rating,
  discountRate: discount_rate,
});

/** Returns the key for a new tag. It is the highest key, because tags are shown in the order of their keys. */
export const getNextTagKey = (tags: CarTags = {}) => Math.max(-1, ...Object.keys(tags).map(Number)) + 1;
