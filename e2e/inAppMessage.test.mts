import assert from 'node:assert/strict';
import { test } from 'node:test';

import { NO_ENTRY_AD, openApp } from './appPage.mts';

const stored = { ...NO_ENTRY_AD, '@driveAppInstallPopup_Status': 'hidden' };

test('a message of a screen shows once, and its button opens a screen of the app', async () => {
  const { page } = await openApp('/', { stored });
  const message = page.getByRole('dialog', { name: '이번 주 주유권 10만 원, 다섯 분께 드려요' });
  await message.getByRole('button', { name: '응모하러 가기' }).click();
  await page.waitForURL('**/event/DC');
  await message.waitFor({ state: 'detached' });
  assert.equal(await page.evaluate(() => localStorage.getItem('inapp_disabled')), '["Recommend"]');
});

test('on the first visit the message waits for the offer to install the app', async () => {
  const { page, service } = await openApp('/', { stored: NO_ENTRY_AD });
  const stay = page.getByRole('button', { name: '웹으로 볼래요' });
  await stay.waitFor();
  await service.waitFor(({ url }) => url.searchParams.get('key') === 'Recommend');
  await page.waitForTimeout(500);
  assert.equal(await page.getByRole('dialog').count(), 1);
  await stay.click();
  await page.getByRole('button', { name: '응모하러 가기' }).waitFor();
});
