import assert from 'node:assert/strict';
import { test } from 'node:test';

import { buildBarePage, WEB_ROOT } from '../scripts/build';
import { timeFirstScreens, weighScripts } from '../scripts/firstLoad';

const KB = 1024;

test('the home tab can be used after at most 350 KB of script', async () => {
  const { first, beforeHome } = await weighScripts(WEB_ROOT);
  assert.ok(first > 50 * KB, 'No first script was seen.');
  assert.ok(beforeHome <= 350 * KB, `${Math.round(beforeHome / KB)} KB`);
});

test('the first screen takes at most two and a half times what a bare page takes', async () => {
  const barePage = `${WEB_ROOT}-bare-page`;
  buildBarePage(barePage);
  const [app, bare] = await timeFirstScreens([WEB_ROOT, barePage], 9);
  console.log(`First screen: ${Math.round(app!)} ms, a bare page: ${Math.round(bare!)} ms`);
  assert.ok(app! <= 2.5 * bare!, `${(app! / bare!).toFixed(2)} times`);
});
