import { startInstallPrompt, writeInstallPromptStatus } from './installPromptStorage';

test('without a moment to count from the prompt stays hidden', async () => {
  await writeInstallPromptStatus('hidden');
  expect(await startInstallPrompt()).toBe('hidden');
});
