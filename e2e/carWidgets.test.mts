/*
 * Checks widgets with cars and brands on gallery pages, without the rest of the app around them.
 * The tests look at what is drawn at given points of the screen, or press the buttons of a row and
 * wait for the outcome.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openGallery } from './galleryPage.mts';
import { findScroller } from './steps.mts';

test('a list of 200 cars shows no gaps at any scroll position', async () => {
  const page = await openGallery('car-list-ranking');
  await page.getByRole('listitem').first().waitFor();
  const list = await findScroller(page);
  // The jumps go to the end, far back up and down again, so rows must be drawn in both directions.
  // The browser limits the first jump to the largest possible offset.
  for (const part of [1, 0.3, 0.7]) {
    await list.evaluate((view, at) => view.scrollTo(0, at * view.scrollHeight), part);
    await page.waitForFunction(() => {
      // Gives 20 points from 10 to 770, 40 apart. Each must lie on a row, so the viewport has to
      // be taller than 770.
      const heights = Array.from({ length: 20 }, (_, step) => step * 40 + 10);
      return heights.every((y) => document.elementFromPoint(195, y)?.closest('[role=listitem]'));
    });
  }
});

test('the buttons in the row of a car remove the bookmark, open the comparison, and offer the app', async () => {
  const page = await openGallery('car-list-bookmarks');
  const row = page.getByRole('listitem').nth(2);

  await row.getByRole('button', { name: '차량비교' }).tap();
  await page.getByText('두 번째 차량의 브랜드를 선택하세요').waitFor();
  await page.getByRole('dialog').getByRole('button', { name: '닫기' }).tap();
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  await row.getByRole('button', { name: '견적 계산' }).tap();
  const prompt = page.getByRole('dialog', { name: '견적 계산기' });
  // Replaced before the tap, so that no window opens. The address goes into the title, where the
  // test can read it.
  await page.evaluate(() => {
    window.open = (address) => {
      document.title = String(address);
      return null;
    };
  });
  await prompt.getByRole('button', { name: '카브린 앱 다운받기' }).tap();
  await page.waitForFunction(() => /^http:\/\/s\.kavrin\..*\/estimate$/.test(document.title));
  await prompt.getByRole('button', { name: '다음에 할래요' }).tap();
  await prompt.waitFor({ state: 'detached' });

  // Never answer this request. Without a member it would fail, and the app would turn the switch back.
  await page.route(/\/v7\/.*push/, () => undefined);
  await row.getByRole('button', { name: '북마크 해제' }).tap();
  await row.getByRole('button', { name: '북마크 저장' }).waitFor();
});

test('a narrow phone shows five brands in a row', async () => {
  const page = await openGallery('brand-choice', { viewport: { width: 320, height: 640 } });
  // evaluateAll does not wait for elements, so the brands must be there first.
  await page.getByRole('button', { name: '현대', pressed: true }).waitFor();
  const tops = await page
    .getByRole('button')
    .evaluateAll((all) => all.map((one) => one.getBoundingClientRect().top));
  // Buttons level with the first one form the first row: tops of 8, 8, 8, 8, 8 and 90 would give
  // 5.
  assert.equal(tops.filter((top) => top === tops[0]).length, 5);
});
