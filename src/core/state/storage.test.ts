/*
 * Checks the defaults and the JSON of stored values, then how `storage` keeps values in memory
 * while AsyncStorage refuses calls.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

import { attachStorageErrorReporter, getLocalStorageData, setLocalStorageValue, storage } from './storage';

test('a key has its default value until something is stored', async () => {
  await storage.setItem('recentKeywords', '');
  const keywords = await getLocalStorageData('recentKeywords');
  // Changing the returned list must not change the shared default, so the next read has to give an
  // empty list again.
  keywords.push('아이오닉');
  expect(await getLocalStorageData('recentKeywords')).toEqual([]);
  expect(await getLocalStorageData('unknown')).toBeUndefined();
  await setLocalStorageValue('isCafeCreateButtonPressed', true);
  expect(await getLocalStorageData('isCafeCreateButtonPressed')).toBe(true);
});

test('reading a text as JSON fails if it is none', async () => {
  await storage.setItem('device_code', 'plain text');
  await expect(getLocalStorageData('device_code')).rejects.toThrow(SyntaxError);
});

type Methods = ('getItem' | 'multiGet' | 'getAllKeys' | 'setItem' | 'removeItem')[];
const WRITING: Methods = ['setItem', 'removeItem'];

test.each<[string, Methods]>([
  ['denies all access', ['getItem', 'multiGet', 'getAllKeys', ...WRITING]],
  ['is full', WRITING],
])('if the storage %s, values stay in memory, and one error is reported', async (_, refused) => {
  // This also forgets unwritten values of the previous case, without which the first error here
  // would not be reported.
  await storage.clear();
  await storage.setItem('old', 'as it was');
  const report = jest.fn();
  attachStorageErrorReporter(report);
  const allowAgain = refused.map((method) => {
    const spy = jest.spyOn(AsyncStorage, method);
    // Kept because `mockRejectedValue` replaces it, and the returned function puts it back.
    const original = spy.getMockImplementation();
    spy.mockRejectedValue(new Error('refused'));
    return () => spy.mockImplementation(original);
  });
  await storage.setItem('a', '1');
  await storage.setItem('b', '2');
  // When only writing fails, 'old' is still on the device, and the removal kept in memory has to
  // hide it.
  await storage.multiRemove(['b', 'old']);
  expect(await storage.multiGet(['a', 'b', 'old'])).toEqual([
    ['a', '1'],
    ['b', null],
    ['old', null],
  ]);
  expect([await storage.getItem('a'), await storage.getAllKeys()]).toEqual(['1', ['a']]);
  // Four writes have failed, but only the first found no unwritten value in memory.
  expect(report.mock.calls).toEqual([[new Error('refused')]]);

  allowAgain.forEach((allow) => allow());
  // This goes past `storage`, so the device no longer holds what it held at the failed write, and
  // its value wins over the '1' in memory.
  await AsyncStorage.setItem('a', 'from another tab');
  expect(await storage.getItem('a')).toBe('from another tab');
});
