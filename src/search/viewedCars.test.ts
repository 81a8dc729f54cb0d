/*
 * Checks the stored list of viewed cars through the real storage functions: its order, its limit
 * and how it recovers from bad content.
 */
import { storage } from '@/core/state/storage';

import { getViewedCarGradeIdList, saveViewedCarGradeId } from './viewedCars';

const KEY = 'viewedCarGradeIdList';
/**
 * The IDs are 100 to 129. Saving 7 puts it in front and pushes out 129, the oldest one.
 */
const thirty = Array.from({ length: 30 }, (_, index) => 100 + index);

beforeEach(() => storage.removeItem(KEY));

test.each([
  ['moves a repeat to the front', '[3,7,5]', [7, 3, 5]],
  ['knows a repeat that was stored as text', '["3","7"]', [7, 3]],
  ['keeps thirty', JSON.stringify(thirty), [7, ...thirty.slice(0, 29)]],
  ['fills an empty list', '[]', [7]],
  ['starts a list', null, [7]],
  ['replaces what cannot be read', '[3,', [7]],
])('saving a grade %s', async (_, before, after) => {
  if (before) await storage.setItem(KEY, before);
  await saveViewedCarGradeId(7);
  // The comparison is on the raw text, so IDs stored as strings must come back as numbers.
  expect(await storage.getItem(KEY)).toBe(JSON.stringify(after));
});

test('if several cars are saved at the same time, all of them are stored in their order', async () => {
  expect(await getViewedCarGradeIdList()).toBeUndefined();
  await Promise.all([1, 2, 3].map(saveViewedCarGradeId));
  expect(await getViewedCarGradeIdList()).toEqual([3, 2, 1]);
});
