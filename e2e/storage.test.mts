/*
 * Checks that the app keeps working when the browser's storage refuses or loses its data. The
 * first tests replace storage functions before the app loads, then log in and walk through two
 * tabs. The last one clears the storage from a second browser tab while a form is open in the
 * first. Either way, the running app has to hold the session itself.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, VISITOR, whenLoaded } from './appPage.mts';
import { submitLogin } from './signIn.mts';
import { field, press, see, selectTab, submitPost } from './steps.mts';

const REFUSALS = {
  'denies access to its storage': `
    for (const name of ['localStorage', 'sessionStorage']) {
      const get = () => { throw new DOMException('Access is denied for this document.', 'SecurityError'); };
      Object.defineProperty(window, name, { get });
    }`,
  'has a full storage': `
    Storage.prototype.setItem = () => { throw new DOMException('It is full.', 'QuotaExceededError'); };`,
};

for (const [trouble, content] of Object.entries(REFUSALS)) {
  test(`the app works for one visit in a browser that ${trouble}`, async () => {
    const errors: Error[] = [];
    const { page, service } = await openApp('/emailLogin', {
      prepare: async (opened) => {
        opened.on('pageerror', (error) => errors.push(error));
        await opened.clock.install();
        await opened.addInitScript({ content });
      },
    });
    await press(page, '웹으로 볼래요');
    await submitLogin(page);
    await selectTab(page, '홈');
    // Wait for a list, and for the events. These only appear after the device service has answered.
    for (const text of ['세단 인기 차량 더보기', '참여하기']) await page.getByText(text).waitFor();
    await selectTab(page, '마이페이지');
    await see(page, /댓글을 남겼습니다/);

    // `runFor` fires all timers that fall due in these 20 seconds. A retry that is still planned
    // would therefore send its request before the check below.
    await page.clock.runFor(20_000);
    await whenLoaded(page);
    assert.deepEqual(
      service.requests.filter(({ url }) => url.search.includes('retry')),
      [],
    );
    assert.deepEqual(errors, []);
  });
}

test('a member who is writing while the browser clears its data stays logged in, also in other browser tabs', async () => {
  const { page, service } = await openApp('/community/write/1/13', VISITOR);
  await submitLogin(page);
  await field(page, '제목').fill('지워지지 않는 글');
  await field(page, '내용').fill('쓰는 동안 데이터를 지웠습니다.');

  // Both tabs belong to one context and one origin, so they share `localStorage`. This one shows
  // only a picture and can't restore anything itself. If the key comes back, the first tab has
  // written it.
  const other = await page.context().newPage();
  await other.goto(`http://localhost:${service.port}/favicon.png`);
  await other.evaluate(() => localStorage.clear());
  await other.waitForFunction(() => localStorage.getItem('persist:root'));
  await other.goto(`http://localhost:${service.port}/mypage`);
  await see(other, /댓글을 남겼습니다/);

  await page.bringToFront();
  await submitPost(page);
  await see(page, '방금 전');
});
