/*
 * Drives single components on the pages of a gallery in a real browser: dialogs and sheets, text
 * fields, the button to the top, tabs and a picker. Each test opens its own gallery page, acts
 * through roles and labels, and compares focus, geometry or inline styles with fixed values. The
 * tests share constants and small readers but no page, so their order is free. The readers return
 * what holds at that moment, so a test first waits for an element to appear or to be detached, and
 * then reads.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openGallery } from './galleryPage.mts';

/**
 * The width matters to the numbers below: a sheet 700 pixels wide starts at 250 only in a window
 * of 1200.
 */
const DESKTOP = { viewport: { width: 1200, height: 800 }, locale: 'ko-KR' };

/**
 * Reads the inline style of the body, not the computed one. A rule in a style sheet would not show
 * up here, so 'auto' means that the value was set on the element itself.
 */
const getPageScroll = (page: Page) => page.evaluate(() => document.body.style.overflow);
/**
 * Gives the whole text inside the focused element. If nothing has the focus, this is usually the
 * body, so the text of the entire page comes back and the comparison fails.
 */
const getFocused = (page: Page) => page.evaluate(() => document.activeElement?.textContent);
const getFocusedName = (page: Page) =>
  page.evaluate(() => document.activeElement?.getAttribute('aria-label'));

test('a dialog opens after the menu in which it was chosen has closed', async () => {
  const page = await openGallery('modals');
  await page.getByRole('button', { name: '메뉴' }).click();
  const menu = page.getByRole('dialog', { name: '메뉴' });
  await menu.getByRole('button', { name: '수정하기' }).click();
  await menu.getByRole('button', { name: '삭제하기' }).click();
  const question = page.getByRole('dialog', { name: '삭제하시겠습니까?' });
  await question.waitFor();
  // A count does not wait. Since the question is already visible, a count of one proves that the
  // menu had gone by then, and did not merely close a little later.
  assert.equal(await page.getByRole('dialog').count(), 1);
  assert.equal(await getPageScroll(page), 'hidden');
  await question.getByRole('button', { name: '취소' }).click();
  await question.waitFor({ state: 'detached' });
  assert.equal(await getPageScroll(page), 'auto');
});

test('a dialog can be opened and closed with the keyboard, and keeps the focus', async () => {
  const page = await openGallery('modals', DESKTOP);
  await page.getByRole('button', { name: '두 단추' }).focus();
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('dialog', { name: '작성을 그만두시겠습니까?' });
  await dialog.waitFor();
  const visited: unknown[] = [];
  // Eight steps are more than the two buttons need, so the focus has to wrap around several times.
  // If it escaped to a labelled control of the page behind, that name would join the list.
  for (let step = 0; step < 8; step += 1) {
    await page.keyboard.press('Tab');
    visited.push(await getFocusedName(page));
  }
  // Stops without a label give null and are dropped. The set removes repetitions but keeps the
  // order of the first visit, so this also checks that '계속 쓰기' comes before '그만두기'.
  assert.deepEqual([...new Set(visited.filter(Boolean))], ['계속 쓰기', '그만두기']);
  // The parent is asked, not the dialog, so a focused element that stands beside the dialog in the
  // same container also counts as inside.
  assert.ok(await dialog.evaluate((element) => element.parentElement?.contains(document.activeElement)));
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  // Closing has to give the focus back to the button that opened the dialog, or keyboard users
  // would lose their place.
  assert.equal(await getFocused(page), '두 단추');
});

test('in a wide window a sheet is as wide as the app and centred', async () => {
  const page = await openGallery('modals', DESKTOP);
  await page.getByRole('button', { name: '선택' }).click();
  const row = page.getByRole('dialog', { name: '차량 선택' }).getByRole('button', { name: '현대' });
  await row.waitFor();
  const box = await row.boundingBox();
  // Centred means equal margins: (1200 - 700) / 2 = 250 on the left, and the row ends at 950. The
  // optional chaining turns a missing box into undefined, which fails the comparison.
  assert.deepEqual([box?.x, box?.width], [250, 700]);
  // The point x = 100 lies left of the sheet, which starts at 250, so this click lands outside and
  // has to close it.
  await page.mouse.click(100, 700);
  await row.waitFor({ state: 'detached' });
});

test('the button that clears a text field keeps the focus in the field', async () => {
  const page = await openGallery('form inputs', DESKTOP);
  for (const name of ['닉네임', '이름']) {
    const box = page.getByRole('textbox', { name });
    await box.click();
    await page.getByRole('button', { name: '지우기' }).click();
    assert.equal(await box.inputValue(), '');
    // The keyboard types into whatever has the focus, without naming the field. The text arrives
    // in the box only if the press on '지우기' has left the focus there.
    await page.keyboard.type('새 이름');
    assert.equal(await box.inputValue(), '새 이름');
  }
});

test('the error of a text field is its description for screen readers', async () => {
  const page = await openGallery('form inputs');
  const description = await page.getByRole('textbox', { name: '비밀번호' }).evaluate((box) => {
    const id = box.getAttribute('aria-describedby');
    // Follows the reference as a screen reader would. A missing attribute gives null and a
    // dangling id gives undefined, so both fail the comparison.
    return id && document.getElementById(id)?.textContent;
  });
  assert.equal(description, '비밀번호가 일치하지 않습니다.');
});

test('the button to the top appears when the user scrolls up', async () => {
  const page = await openGallery('to top');
  const text = page.getByText('차량 인도').first();
  const button = page.getByRole('button', { name: '맨 위로' });
  await text.hover();
  await page.mouse.wheel(0, 900);
  assert.equal(await button.count(), 0);
  // Up by 300 after down by 900 still leaves the page well below its top. The button thus reacts
  // to the direction, not to having arrived at the top.
  await page.mouse.wheel(0, -300);
  await button.click();
  await button.waitFor({ state: 'detached' });
  // Polls because scrolling may take several frames. The first text stands at y = 0 only when the
  // list is back at its start.
  await page.waitForFunction(
    (element) => element?.getBoundingClientRect().y === 0,
    await text.elementHandle(),
  );
});

test('a tab can be selected with the keyboard, and the Tab key then moves into its page', async () => {
  const page = await openGallery('tabs', DESKTOP);
  // Pressing a key on a locator focuses it first, so the Tab key below starts from this tab. The
  // page has several tab bars with the same names, hence first().
  await page.getByRole('tab', { name: '전기차' }).first().press('Enter');
  await page.getByRole('tab', { name: '전기차', selected: true }).waitFor();
  await page.keyboard.press('Tab');
  assert.equal(await getFocused(page), '전기차 차량');
});

test('the selected row of a picker is marked for screen readers', async () => {
  const page = await openGallery('modals');
  await page.getByRole('button', { name: '선택' }).tap();
  assert.equal(await page.getByRole('dialog').locator('[aria-current=true]').innerText(), '기아');
});

test('a tap on a tab shows its page', async () => {
  const page = await openGallery('tabs');
  const bars = await page.getByRole('tablist').all();
  const boxes = await Promise.all(bars.map((bar) => bar.boundingBox()));
  // The second bar is inset by 20 on both sides of a window 390 wide: 390 - 2 * 20 = 350. The
  // others span the full width.
  assert.deepEqual(
    boxes.map((box) => [box?.x, box?.width]),
    [
      [0, 390],
      [20, 350],
      [0, 390],
    ],
  );
  await page.getByRole('tab', { name: '전기차' }).first().click();
  const tab = page.getByRole('tab', { name: '전기차', selected: true });
  await tab.waitFor();
  const offsets = await page.getByRole('tab', { selected: true }).evaluateAll((tabs) =>
    tabs.map((element) => {
      // A range measures the letters themselves. The box of the label could be centred while the
      // text in it is not.
      const letters = document.createRange();
      letters.selectNodeContents(element.querySelector('[dir=auto]')!);
      const [box, label] = [element.getBoundingClientRect(), letters.getBoundingClientRect()];
      // The distance between the centres of label and tab. A label 1 pixel too far right and 1 too
      // low gives about 1.41, which passes the limit of 2; 2 pixels in one direction do not.
      return Math.hypot(
        label.x + label.width / 2 - box.x - box.width / 2,
        label.y + label.height / 2 - box.y - box.height / 2,
      );
    }),
  );
  assert.ok(Math.max(...offsets) < 2, `labels stand in the middle of their tabs, but are off by ${offsets}`);
  const scene = page.getByText('전기차 차량').first();
  // The page may still slide in after its tab is selected, so this polls until it rests at the
  // margin of 20.
  await page.waitForFunction(
    (element) => element?.getBoundingClientRect().x === 20,
    await scene.elementHandle(),
  );
});
