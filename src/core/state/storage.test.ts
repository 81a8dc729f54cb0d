import { getLocalStorageData, setLocalStorageValue, storage } from './storage';

test('a key gives its default until something is stored', async () => {
  await storage.setItem('recentKeywords', '');
  const keywords = await getLocalStorageData('recentKeywords');
  keywords.push('아이오닉');
  expect(await getLocalStorageData('recentKeywords')).toEqual([]);
  expect(await getLocalStorageData('unknown')).toBeUndefined();
  await setLocalStorageValue('isCafeCreateButtonPressed', true);
  expect(await getLocalStorageData('isCafeCreateButtonPressed')).toBe(true);
});

test('a text that is no JSON is the reader’s to handle, a write that fails is nobody’s', async () => {
  await storage.setItem('device_code', 'plain text');
  await expect(getLocalStorageData('device_code')).rejects.toThrow(SyntaxError);
  jest.spyOn(storage, 'setItem').mockRejectedValueOnce(new Error('full'));
  await expect(setLocalStorageValue('recentKeywords', [])).resolves.toBeUndefined();
});
