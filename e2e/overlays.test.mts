/*
 * Checks how dialogs, sheets, notices, the loading overlay and small buttons react to touches,
 * keys and the focus. A test opens a page of the gallery by its name, finds elements by their role
 * and Korean label, and passes nothing on to the next test. Some pass `DESKTOP` for a wide window,
 * and the others use the gallery's default size.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openGallery } from './galleryPage.mts';

const DESKTOP = { viewport: { width: 1280, height: 800 } };

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Returns undefined if the focus is on no button. The tests rely on that to show that the focus
 * has left the buttons.
 */
const getFocusedButton = (page: Page) =>
  page.evaluate(() => document.activeElement?.closest('button')?.textContent);

test('a tap beside a dialog closes it, but not a tap on its text', async () => {
  const page = await openGallery('popups');
  await button(page, '버튼 둘').tap();
  const dialog = page.getByRole('alertdialog', { name: '댓글을 삭제하시겠습니까?' });
  await dialog.getByText('삭제한 댓글은').tap();
  assert.ok(await dialog.isVisible());
  await page.touchscreen.tap(10, 10);
  await dialog.waitFor({ state: 'detached' });
  await page.getByText('닫힘').waitFor();

  await button(page, '버튼 둘').tap();
  await button(page, '삭제').tap();
  await dialog.waitFor({ state: 'detached' });
});

test('a dialog keeps the keyboard focus, and returns it when it closes', async () => {
  const page = await openGallery('popups', DESKTOP);
  await button(page, '이어지는 창').focus();
  await page.keyboard.press('Enter');
  await page.getByRole('alertdialog', { name: '첫 번째' }).waitFor();
  // The dialog has just opened. A key that the user meant for a text field must not press its button.
  await page.keyboard.press('Space');
  // If the Space key had pressed the button, the first dialog would be gone and the focus could
  // not be on its button now.
  await page.keyboard.press('Tab');
  assert.equal(await getFocusedButton(page), '다음');
  await page.keyboard.press('Enter');
  await page.getByRole('alertdialog', { name: '두 번째' }).waitFor();
  // Between the buttons, the focus moves to the browser's own controls. Then no button has it.
  for (const expected of ['확인', undefined, '확인']) {
    await page.keyboard.press('Tab');
    assert.equal(await getFocusedButton(page), expected);
  }
  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').waitFor({ state: 'detached' });
  // The focus returns to the button that opened the first dialog, although the second one was
  // opened from a button that no longer exists.
  assert.equal(await getFocusedButton(page), '이어지는 창');
});

test('notices and dialogs appear above an open sheet, and Escape closes one at a time', async () => {
  const page = await openGallery('overlays-over-sheet', DESKTOP);
  await button(page, '시트 열기').click();
  await button(page, '저장').click();
  const notice = page.getByText('저장했습니다.');
  await notice.waitFor();
  // Normally a click goes through a notice to what is below. Change that here, to check that the notice is on top.
  await page.addStyleTag({ content: '* { pointer-events: auto !important }' });
  // A trial click makes all the checks of a click without clicking. It fails if another element
  // would receive the click.
  await notice.click({ trial: true });

  // The reload also removes the added style, so the dialog is tested under the normal rules.
  await page.reload();
  await button(page, '시트 열기').click();
  await button(page, '삭제').click();
  const dialog = page.getByRole('alertdialog');
  await dialog.waitFor();
  assert.ok(await dialog.evaluate((element) => element === document.activeElement));
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  // The first Escape may only close the dialog. The sheet, which contains this button, needs the
  // second one.
  assert.ok(await button(page, '저장').isVisible());
  await page.keyboard.press('Escape');
  await button(page, '저장').waitFor({ state: 'detached' });
});

test('the loading overlay blocks touches and keys until it has closed', async () => {
  const page = await openGallery('loading');
  await button(page, '로딩').focus();
  await page.keyboard.press('Enter');
  const overlay = page.getByRole('progressbar');
  await overlay.waitFor();
  const getRing = () => getComputedStyle(document.activeElement!).outlineStyle;
  assert.equal(await page.evaluate(getRing), 'none');
  // The tap waits for the button to become reachable, and gives up after a second because the
  // overlay covers it.
  await assert.rejects(button(page, '성공').tap({ trial: true, timeout: 1000 }));
  await page.keyboard.press('Tab');
  assert.equal(await getFocusedButton(page), undefined);

  await page.reload();
  await button(page, '성공').tap();
  await overlay.waitFor({ state: 'detached' });
  // This tap only works if the overlay of the first loading no longer blocks touches.
  await button(page, '로딩').tap();
  await overlay.waitFor();
});

test('a notice is as wide as the phone allows, moves above the keyboard, and disappears by itself', async () => {
  const page = await openGallery('toasts');
  const notice = page.getByRole('status').locator('> div');
  // Stop the clock. On a busy machine the notice would disappear before the test has measured it.
  await page.clock.install();
  await page.reload();
  await button(page, '안내').waitFor();
  // The clock can only be moved forwards. A minute ahead is later than the page's own time, even
  // if it loaded slowly.
  await page.clock.pauseAt(Date.now() + 60_000);
  await button(page, '안내').tap();
  await page.clock.runFor(400);
  assert.deepEqual(await notice.boundingBox(), { x: 20, y: 690, width: 350, height: 44 });
  // Imitates the keyboard of a phone. It makes the visible area smaller, and the event tells the
  // app so.
  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', { value: 500 });
    visualViewport?.dispatchEvent(new Event('resize'));
  });
  // The lower edge is now at 440 + 44 = 484, which leaves 16 pixels above the keyboard at 500.
  assert.deepEqual(await notice.boundingBox(), { x: 20, y: 440, width: 350, height: 44 });
  await page.clock.runFor(2000);
  await notice.waitFor({ state: 'detached' });

  const desktop = await openGallery('toasts', DESKTOP);
  await button(desktop, '안내').click();
  assert.equal((await desktop.getByRole('status').locator('> div').boundingBox())?.width, 620);
});

test('a small button also reacts to taps beside its icon', async () => {
  const page = await openGallery('headers');
  const { x, y, height } = (await button(page, '닫기').nth(1).boundingBox())!;
  // This point is 8 pixels below the button's own box, so only an enlarged touch area can catch
  // it.
  await page.touchscreen.tap(x + 2, y + height + 8);
  await page.getByText('닫은 번호 3').waitFor();
  await button(page, '닫기').nth(2).tap();
  await page.getByText('닫은 번호 4').waitFor();
  await button(page, '닫기').nth(1).tap(); // It wins over the touch margin of the next one.
  await page.getByText('닫은 번호 3').waitFor();
});
