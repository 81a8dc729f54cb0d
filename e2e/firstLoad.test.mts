/*
 * Keeps the first load of the app small and steady, by checking scripts, pictures and fonts
 * against fixed limits. The sizes and the font jump come from measuring functions that get the
 * built app's folder, while the order of loading is checked in an open page.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, VISITOR } from './appPage.mts';
import { WEB_ROOT } from '../scripts/build';
import {
  KB,
  LIMITS,
  measureFontJump,
  waitForLoadedHome,
  measureHomePictureSize,
  measureScriptSizes,
} from '../scripts/firstLoad';

test('the home tab can be used after at most 376 KB of script', async () => {
  const { first, beforeHome } = await measureScriptSizes(WEB_ROOT);
  // A measurement that saw nothing would pass the upper limit, so require a minimum too.
  assert.ok(first > 50 * KB, 'No first script was seen.');
  assert.ok(beforeHome <= LIMITS.scriptBeforeHome, `${Math.round(beforeHome / KB)} KB`);
});

test('the home loads at most 450 KB of pictures before the user scrolls', async () => {
  const bytes = await measureHomePictureSize(WEB_ROOT);
  assert.ok(bytes > 20 * KB && bytes <= LIMITS.homePictures, `${Math.round(bytes / KB)} KB`);
});

test('a picture far below loads only when the user scrolls near it, but before it is visible', async () => {
  const { page } = await openApp('/home', VISITOR);
  await waitForLoadedHome(page);
  const release = page.getByRole('button', { name: /\d주차/ }).first();
  assert.equal(await release.locator('img[src*="/cars/"]').count(), 0);
  await release.evaluate((row) => {
    // The margin makes the browser stop early. In a window 800 points high it is 900, so the row
    // ends up 100 points below the lower edge.
    row.style.scrollMarginTop = `${innerHeight + 100}px`;
    row.scrollIntoView();
  });
  await release.locator('img[src*="/cars/"]').waitFor({ state: 'attached' });
  assert.ok((await release.boundingBox())!.y > page.viewportSize()!.height);
});

test('the fonts load after the script', async () => {
  const { page } = await openApp('/home', VISITOR);
  await waitForLoadedHome(page);
  const files = await page.evaluate(async () => {
    // Without this wait, fonts that are still loading would be missing from the list.
    await document.fonts.ready;
    return performance.getEntriesByType('resource').map((file) => file.toJSON() as PerformanceEntry);
  });
  const script = files.find(({ name }) => name.includes('/index-'))!;
  const fonts = files.filter(({ name }) => name.endsWith('.woff2'));
  assert.ok(fonts.length > 0);
  // A script that starts at 120 ms and takes 300 ms allows no font to start before 420 ms.
  for (const font of fonts) assert.ok(font.startTime >= script.startTime + script.duration, font.name);
});

test('texts keep their positions when the fonts have loaded', async () => {
  const jump = await measureFontJump(WEB_ROOT);
  assert.ok(jump <= LIMITS.fontJump, `${jump} points`);
});
