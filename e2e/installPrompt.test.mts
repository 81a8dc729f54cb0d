/*
 * Checks which form the offer to install the app takes: a sheet, a banner, or nothing. Two entries
 * in local storage decide this, a status and the time at which the banner was closed. The tests
 * seed these entries to start in the middle of the sequence, and read them back to see what the
 * app has saved.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, whenIdle } from './appPage.mts';

const STATUS = '@driveAppInstallPopup_Status';
const HIDDEN_DATE = '@driveAppInstallPopup_HiddenDate';
/**
 * Marks the in-app message as dismissed already, so that it can't mix with the offer.
 */
const NO_MESSAGE = { inapp_disabled: '["Recommend"]' };

test('the first visit offers the app in a sheet, and the next one in a banner, until the user closes that', async () => {
  const { page } = await openApp('/tos', { stored: NO_MESSAGE });
  const stay = page.getByRole('button', { name: '웹으로 볼래요' });
  const download = page.getByRole('button', { name: '앱 다운받기' });
  await stay.click();
  await stay.waitFor({ state: 'detached' });
  assert.equal(await download.count(), 0);

  await page.reload();
  await download.waitFor();
  assert.equal(await stay.count(), 0);
  await page.getByRole('button', { name: '닫기' }).click();
  await download.waitFor({ state: 'detached' });

  const kept = await page.evaluate(
    (keys) => keys.map((key) => localStorage.getItem(key)),
    [STATUS, HIDDEN_DATE],
  );
  assert.equal(kept[0], 'hidden');
  // A missing or unreadable date fails as well, because a comparison with NaN is false.
  assert.ok(Date.now() - Date.parse(kept[1]!) < 60_000);
});

/**
 * `hiddenSince(719)` stands for a banner that was closed 11 hours and 59 minutes ago.
 */
const hiddenSince = (minutes: number) => ({
  ...NO_MESSAGE,
  [STATUS]: 'hidden',
  [HIDDEN_DATE]: new Date(Date.now() - minutes * 60_000).toISOString(),
});

test('the sheet that offers the app appears again twelve hours after the banner was closed', async () => {
  const early = await openApp('/tos', { stored: hiddenSince(12 * 60 - 1) });
  // `count` doesn't wait, so let the screen settle first. Otherwise the sheet could still appear
  // after the check.
  await early.page.getByRole('button', { name: '구매상담' }).waitFor();
  await whenIdle(early.page);
  assert.equal(await early.page.getByRole('button', { name: '웹으로 볼래요' }).count(), 0);

  const late = await openApp('/tos', { stored: hiddenSince(12 * 60) });
  await late.page.getByRole('button', { name: '웹으로 볼래요' }).waitFor();
  assert.equal(await late.page.evaluate((key) => localStorage.getItem(key), STATUS), 'type1');
});

test('an invited friend sees the banner that offers the app, but neither the top bar nor the sheet', async () => {
  const { page } = await openApp('/invited-guest', { stored: { ...NO_MESSAGE, [STATUS]: 'type2' } });
  await page.getByRole('button', { name: '앱 다운받기' }).waitFor();
  assert.equal(await page.getByRole('button', { name: '구매상담' }).count(), 0);
});

test('the button that opens the app leads to the app store of the phone', async () => {
  const { page } = await openApp('/tos', { stored: NO_MESSAGE });
  // Don't await this promise here: it resolves when the click below calls `window.open`. The
  // replacement passes on the address and returns null, so no second window opens.
  const opened = page.evaluate(
    () => new Promise<string>((resolve) => (window.open = (url) => (resolve(String(url)), null))),
  );
  await page.getByRole('button', { name: '카브린 앱으로 보기' }).click();
  await page.goto(await opened);
  await page.getByText('App Store').waitFor();
});
