import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { button, consultationForm, press } from './steps.mts';

for (const [role, name, address, who] of [
  ['checkbox', '약관 전체 동의', '/signupFirst', VISITOR],
  ['radio', '60개월', '/estimate-calculator/1029', MEMBER],
  ['switch', /알림/, '/kavrinRun', MEMBER],
  ['tab', 'SUV', '/home', MEMBER],
] as const) {
  test(`the space key presses a ${role} once, and does not scroll`, async () => {
    const { page } = await openApp(address, who);
    const control = page.getByRole(role, { name }).first();
    const read = () => control.evaluate((element) => element.ariaChecked ?? element.ariaSelected);
    await whenLoaded(page);
    assert.notEqual(await read(), 'true');
    await page.evaluate(() => {
      addEventListener('keydown', (event) => {
        if (event.key === ' ' && !event.defaultPrevented) document.title = 'The page scrolls.';
      });
    });
    await control.focus();
    await page.keyboard.down(' ');
    await page.keyboard.down(' '); // A key that is held repeats itself.
    await page.keyboard.up(' ');
    await whenLoaded(page);
    assert.equal(await read(), 'true');
    assert.notEqual(await page.title(), 'The page scrolls.');
  });
}

const focused = (page: Page) =>
  page.evaluate(() => document.activeElement?.getAttribute('title') ?? document.activeElement?.textContent);

test('the Tab key passes over the screen beneath the consultation, which is back as it was left', async () => {
  const { page } = await openApp('/new-car-consulting-landing', MEMBER);
  const opener = button(page, '구매상담 신청하고 견적 받아보기');
  await opener.focus();
  await page.keyboard.press('Enter');
  await consultationForm(page).getByRole('heading').first().waitFor();
  await whenLoaded(page);
  await button(page, '구매상담').focus();
  await page.keyboard.press('Tab');
  assert.equal(await focused(page), '구매 상담');

  await page.goBack();
  await page.waitForFunction(() => document.activeElement?.textContent?.startsWith('구매상담 신청'));
  await press(page, '뒤로 가기');
  await page.waitForURL('**/home**');
});
