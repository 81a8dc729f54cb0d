import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { button, press, showTab } from './steps.mts';

type Step = string | RegExp | ((page: Page) => Promise<unknown>);

const tab = (name: string) => (page: Page) => showTab(page, name);
const logo = (page: Page) => page.getByLabel('카브린 홈').filter({ visible: true }).last().click();
const inPage = (name: RegExp) => async (page: Page) => {
  const frame = page.locator('iframe:visible').last().contentFrame();
  await frame.getByRole('button', { name }).or(frame.getByRole('link', { name })).first().click();
};

/** Each step leads on to another address. Back then shows what is named last, the newest first, and leaves the site after it. */
const WAYS: [name: string, start: string, steps: Step[], back: RegExp[]][] = [
  [
    'from a post above another one that a link has opened',
    '/community/13/1130',
    [logo, /장모님이/],
    [/^\/home/, /1130$/],
  ],
  ['from my page, to which a link led', '/mypage', [tab('커뮤니티')], [/^\/mypage/]],
  [
    'through the tabs to the first that was shown',
    '/community/topic/all',
    [tab('홈'), tab('마이페이지')],
    [/^\/community\/topic/],
  ],
  [
    'from the conditions to which the search by name led',
    '/home',
    ['검색', /원하는 조건/],
    [/^\/home/],
  ],
];

const address = (page: Page) => {
  const { pathname, search } = new URL(page.url());
  return decodeURIComponent(pathname + search);
};

for (const [name, start, steps, back] of WAYS) {
  test(`back leads ${name}`, async () => {
    const { page } = await openApp(start, VISITOR);
    await whenLoaded(page);
    for (const step of steps) {
      const before = page.url();
      if (typeof step === 'function') await step(page);
      else await button(page, step).click();
      await page.waitForURL((url) => url.href !== before);
      await whenLoaded(page);
      console.log(address(page));
    }
    for (const place of back) {
      await page.goBack();
      await whenLoaded(page);
      console.log('back', address(page));
      assert.match(address(page), place);
    }
    await page.goBack();
    await page.waitForURL('about:blank');
  });
}
