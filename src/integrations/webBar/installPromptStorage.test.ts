import { storage } from '@/core/state/storage';
import { errorReporter } from '@/platform/errorReporter';

import { enterInstallPromptStage, hideInstallPrompt, writeInstallPromptStatus } from './installPromptStorage';

afterEach(() => jest.restoreAllMocks());

test('without a moment to count from the prompt stays hidden', async () => {
  await writeInstallPromptStatus('hidden');
  expect(await enterInstallPromptStage()).toBe('hidden');
});

test('a browser that keeps nothing starts over, and both lost writes are reported', async () => {
  jest.spyOn(storage, 'getItem').mockRejectedValue(new Error('blocked'));
  jest.spyOn(storage, 'setItem').mockRejectedValue(new Error('full'));
  const report = jest.spyOn(errorReporter, 'captureException').mockReturnValue();
  expect(await enterInstallPromptStage()).toBe('type1');
  await hideInstallPrompt();
  expect(report.mock.calls).toEqual([['full'], ['full']]);
});
