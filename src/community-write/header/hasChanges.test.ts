import type { CarTag } from '@/cars/types';
import { initialState } from '@/posts/editorState';

import { hasChanges } from './hasChanges';

const TAG: CarTag = { id: 0, gradeId: 1029, model: '그랜저', price: 41_000_000, rating: 4.2, image: 'a.png' };

const postWith = (tag: Partial<CarTag>) => ({
  community: initialState,
  selectionList: { carTagData: { 0: { ...TAG, ...tag } }, carComparisonData: { carOne: { ...TAG, ...tag } } },
});

test.each([
  [{ price: 40_000_000, discountRate: 3, rating: 4.3, status: 2, image: 'b.png' }, false],
  [{ gradeId: 1030 }, true],
])('with %j in its car tag, a post counts as changed: %s', (now, isChange) => {
  expect(hasChanges(postWith(now), postWith({}))).toBe(isChange);
});

test('a post counts as changed if the member has typed a price', () => {
  const inputData = { ...initialState.inputData, price: '32000000' };
  expect(hasChanges({ ...postWith({}), community: { ...initialState, inputData } }, postWith({}))).toBe(true);
});
