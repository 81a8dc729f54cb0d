import { startInstallPrompt, writeInstallPromptStatus } from './installPromptStorage';

test('the prompt stays hidden if the time at which it was hidden is missing', async () => {
  await writeInstallPromptStatus('hidden');
  expect(await startInstallPrompt()).toBe('hidden');
});
