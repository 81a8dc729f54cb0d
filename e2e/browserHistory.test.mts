import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR, VISITOR, whenIdle } from './appPage.mts';
import { frameOf, openPage, openRoute } from './hostedPage.mts';
import { button, socialLoginOn, submitLogin } from './signIn.mts';

/** Presses one of the browser's buttons, and gives the address at which the app comes to rest. */
async function step(page: Page, direction: 'goBack' | 'goForward'): Promise<string> {
  await page[direction]();
  await whenIdle(page);
  await page.waitForFunction(() => !/login/i.test(location.pathname));
  return page.url();
}

test('neither back nor forward leads into a finished login', async () => {
  const { page, service } = await openApp('/home', { stored: RETURNING_VISITOR, overrides: [socialLoginOn] });
  await service.waitFor(({ url }) => url.pathname.endsWith('check-in'));
  await button(page, '내차팔기').click();
  await (await frameOf(page, 'token=null')).getByRole('button', { name: '무료 견적 받기' }).click();
  await button(page, '로그인').click();
  await button(page, '이메일로 로그인').click();
  await submitLogin(page);
  await frameOf(page, /sell-my-car\?token=kavrin-member-1$/);
  await page.waitForURL(/\/web\//);

  assert.match(await step(page, 'goBack'), /\/home/);
  assert.match(await step(page, 'goForward'), /\/web\//);
  assert.match(await step(page, 'goForward'), /\/web\//);
});

for (const isReloaded of [false, true]) {
  test(`a login that a link began stays finished${isReloaded ? ' after a reload' : ''}`, async () => {
    const { page } = await openApp('/login', VISITOR);
    await button(page, '이메일로 로그인').click();
    await submitLogin(page);
    await page.waitForURL(/\/home/);
    if (isReloaded) {
      await page.waitForFunction(() => localStorage.getItem('persist:root')?.includes('kavrin-member-1'));
      await page.reload();
    }
    await button(page, '내차팔기').waitFor();
    assert.match(await step(page, 'goBack'), /\/home/);
    assert.equal(await button(page, '이메일로 로그인').count(), 0);
  });
}

test("the sign-up's second page, opened without the first, starts at the first", async () => {
  const { page } = await openPage('/event');
  await openRoute(page, 'Auth', { screen: 'SignUpSecond' });
  await button(page, '다음').waitFor();
  assert.equal(await button(page, '완료').count(), 0);
});

for (const screen of [undefined, '내차팔기']) {
  test(`back leads home from the search that the top bar opened over ${screen ?? 'the home'}`, async () => {
    const { page } = await openApp('/home', VISITOR);
    await button(page, '내차팔기').waitFor();
    if (screen) {
      await button(page, screen).click();
      await frameOf(page, 'sell-my-car');
    }
    await button(page, '차량검색').click();
    await page.waitForURL(/\/search/);
    await page.goBack();
    await page.getByRole('tab', { name: '홈', selected: true }).waitFor();
    assert.match(page.url(), /\/home/);
  });
}
