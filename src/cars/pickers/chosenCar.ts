import type { CarGrade, CarSelection, CarTags, VsCar } from '@/cars/types';

export const ALREADY_CHOSEN_TEXT = '이미 선택된 차량입니다.';

/** Adds the chosen grade to the brand, the model and the year that the user has chosen before. */
export const addGradeToSelection = (
  selection: CarSelection,
  { grade, id_cargrade }: CarGrade,
): CarSelection => ({
  ...selection,
  grade,
  gradeId: id_cargrade,
});

/** Returns what the card of a chosen car shows, besides its name: price, discount, sale state and rating. */
export const getPriceStateAndRating = ({ price, state, rating, discount_rate }: CarGrade): VsCar => ({
  price,
  status: state,
  rating,
  discountRate: discount_rate,
});

/** Returns the key for a new tag: 0, 1, 2 and so on. Posts show their tags in the order of these keys. */
export const getNextTagKey = (tags: CarTags = {}) => Math.max(-1, ...Object.keys(tags).map(Number)) + 1;
