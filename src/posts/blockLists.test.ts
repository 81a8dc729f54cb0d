/*
 * Checks that two mounted hooks share one stored list without losing each other's IDs, starting
 * from a valid and from a malformed value.
 */
import { act, renderHook } from '@testing-library/react-native';

import { storage } from '@/core/state/storage';

import { readBlockList, useBlockedUsers } from './blockLists';

test.each([
  ['[31]', '[31,7,8,7]'],
  ['{no', '[7,8,7]'],
])('two screens add IDs to the stored list %s, even before they have read it', async (before, after) => {
  await storage.setItem('blockedUsers', before);
  // Mounting queues a read for each hook. The additions below are queued behind both.
  const [header, comments] = [renderHook(useBlockedUsers).result, renderHook(useBlockedUsers).result];
  await act(async () => {
    header.current[1](7);
    comments.current[1](8);
    header.current[1](7);
    // This read is queued last, so it ends only after all three additions are written.
    await readBlockList('blockedUsers');
  });
  expect(await storage.getItem('blockedUsers')).toBe(after);
  // The header also has the 8 that the other hook added, because its last addition read the stored
  // list again. The second 7 stays: duplicates aren't removed.
  expect(header.current[0]).toEqual(JSON.parse(after));

  await act(async () => header.current[2]());
  expect([await storage.getItem('blockedUsers'), header.current[0]]).toEqual([null, []]);
});
