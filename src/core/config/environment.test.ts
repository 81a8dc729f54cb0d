import { storage } from '@/core/state/storage';

import { getCurrentEnv, getEnv, getServerURL, serverEnvData, toggleEnv, urls } from './environment';

test('the environment changes in memory and in the storage, but `urls` always has the production servers', async () => {
  expect([getEnv(), await getCurrentEnv()]).toEqual(['pro', 'pro']);
  expect(await toggleEnv()).toBe('dev');
  expect([getEnv(), await storage.getItem('currentEnv')]).toEqual(['dev', 'dev']);
  expect(getServerURL()).toBe(serverEnvData.dev);
  expect(urls.server).toBe(serverEnvData.pro);
  expect(await toggleEnv('dev')).toBe('dev');
  expect(await toggleEnv()).toBe('pro');
  expect(await storage.getItem('currentEnv')).toBe('pro');
});
