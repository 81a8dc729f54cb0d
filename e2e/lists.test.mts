import assert from 'node:assert/strict';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp } from './appPage.mts';
import { openGallery } from './galleryPage.mts';
import { until } from './patience.mts';
import { findScroller } from './steps.mts';
import { WEB_ROOT } from '../scripts/build';
import { addManyCafes } from '../scripts/largeData';

async function drag(page: Page, aside: number, down: number, from = { x: 60, y: 100 }): Promise<void> {
  const devTools = await page.context().newCDPSession(page);
  const at = (share: number) => [{ x: from.x + aside * share, y: from.y + down * share }];
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
  for (const share of [0.25, 0.5, 0.75, 1]) {
    await devTools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(share) });
  }
  await devTools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('a long pull refreshes a list, a short one does not', async () => {
  const page = await openGallery('paged-list');
  await page.getByText('새로고침 0번').waitFor();
  await drag(page, 0, 60);
  assert.equal(await page.getByRole('progressbar').count(), 0);
  await drag(page, 10, 200);
  await page.getByText('새로고침 1번').waitFor();
});

test('a vertical swipe that begins on a tab bar scrolls the page', async () => {
  const { page } = await openApp('/estimate-calculator/1029', MEMBER);
  const strip = page.getByRole('tablist');
  const top = async () => (await strip.boundingBox())!.y;
  await strip.getByRole('tab', { name: '리스' }).waitFor();
  const before = await top();
  await drag(page, -40, -300, { x: 200, y: before + 20 });
  await until(
    async () => (await top()) < before - 100,
    () => 'The page stands still.',
  );
});

test('a list loads more pages while the user scrolls', async () => {
  const page = await openGallery('paged-list');
  await page.getByText('1번째 글', { exact: true }).waitFor();
  await page.waitForFunction(() => {
    const list = document.querySelector('[data-testid=list]')!;
    list.scrollTop += 100;
    return list.textContent.includes('90번째 글');
  });
});

test('a new page at the end of a list does not change the scroll position', async () => {
  const { page, service } = await openApp('/home', MEMBER);
  addManyCafes(service, 500);
  await page.goto(`${new URL(page.url()).origin}/community/cafe`);
  await page.getByText('1번째 카페', { exact: true }).waitFor();
  const list = await findScroller(page);
  const moves = await list.evaluate(async (view) => {
    const seen = [];
    // The list has to be long. Only then does it render the rows of a new page a little later.
    while (seen.length < 15) {
      view.scrollTop = view.scrollHeight;
      const { scrollTop, scrollHeight } = view;
      while (view.scrollHeight === scrollHeight) await new Promise(requestAnimationFrame);
      await new Promise(requestAnimationFrame);
      seen.push(view.scrollTop - scrollTop);
    }
    return seen;
  });
  assert.deepEqual(moves, Array(15).fill(0));
});

test('the build puts FlatList into a script of its own, and into no other', () => {
  const folder = join(WEB_ROOT, '_expo/static/js/web');
  const holders = readdirSync(folder)
    .filter((file) => readFileSync(join(folder, file), 'utf8').includes('_virtualizedListPairs'))
    .map((file) => file.split('-')[0]);
  assert.deepEqual(holders, ['flatListScript']);
});
