import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, RETURNING_VISITOR } from './appPage.mts';

const stored = RETURNING_VISITOR;

// The app replaces an address that it cannot open. One that stays has opened its screen.
for (const address of [
  '/community/cafe',
  '/community/12/345?from=share',
  '/forum/bookmark-list',
  '/brand/3/BMW/EV',
  '/new-car-consulting-landing',
]) {
  test(`${address} in the address bar opens its screen`, async () => {
    const { page } = await openApp(address, { stored });
    await page.getByRole('button', { name: '구매상담' }).waitFor();
    await page.waitForTimeout(300);
    const { pathname, search } = new URL(page.url());
    assert.equal(pathname + search, address);
  });
}

test('an address that names no screen starts the app as usual', async () => {
  const { page } = await openApp('/no/such/screen', { stored });
  await page.waitForURL('**/home*');
});

test('the bar leads to the search, to the consultation and home', async () => {
  const { page } = await openApp('/tos', {
    stored: { ...stored, inapp_disabled: '["Search", "Recommend"]' },
  });
  await page.getByRole('button', { name: '차량검색' }).click();
  await page.waitForURL('**/search/1/web');
  await page.getByRole('link', { name: '카브린 홈' }).click();
  await page.waitForURL('**/home');
  await page.getByRole('button', { name: '구매상담' }).click();
  await page.waitForURL('**/Consulting*');
});
