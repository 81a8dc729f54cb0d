/*
 * Covers a stored "hidden" without its date, which `hideInstallPrompt` writes in a second step.
 */
import { chooseInstallPrompt, writeInstallPromptStatus } from './installPromptStorage';

test('the prompt stays hidden if the time at which it was hidden is missing', async () => {
  await writeInstallPromptStatus('hidden');
  expect(await chooseInstallPrompt()).toBe('hidden');
});
