/*
 * Tests the home in a browser: a stable layout, the entry ad, scrolling, the links that leave it,
 * and its behaviour while the server is down. Each test opens its own app through `openApp` with
 * the stored values, member or replaced routes it needs. The tests then check both what the page
 * shows and what the service was asked for.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { ENTRY_AD, openApp, RETURNING_VISITOR, whenLoaded } from './appPage.mts';
import { buttonWith } from './steps.mts';
import { answerWithData, createRoute } from '../service/http';

const stored = RETURNING_VISITOR;
const DAY = 24 * 60 * 60 * 1000;

/**
 * Sets the position directly, as the home scrolls inside its own element and not with the window.
 */
const scrollHome = (page: Page, top: number) =>
  page.getByTestId('home-page').evaluate((view, y) => (view.scrollTop = y), top);

/** Returns the sum of all layout shifts since the page has loaded. */
const measureJumps = (page: Page) =>
  page.evaluate<number>(`{
    const observer = new PerformanceObserver(() => {});
    observer.observe({ type: 'layout-shift', buffered: true });
    observer.takeRecords().reduce((sum, shift) => sum + shift.value, 0);
  }`);

for (const [who, options] of [
  ['a new visitor', {}],
  ['a visitor with the install banner', { stored: { '@driveAppInstallPopup_Status': 'type2' } }],
  ['a member', { stored, member: 'hong@example.com' }],
] as const) {
  test(`for ${who}, the home loads without layout shifts`, async () => {
    const { page, service } = await openApp('/', options);
    // Waits for texts from different parts of the home, so that shifts caused by late content are
    // counted too.
    for (const text of ['2,847,316 건', '참여하기', '세단 인기 차량 더보기'])
      await page.getByText(text).waitFor();
    await whenLoaded(page);
    const jumps = await measureJumps(page);
    // The browser's scores are added up, so many small shifts can fail the test just as one big
    // one can.
    assert.ok(jumps < 0.01, `Layout shift: ${jumps}`);
    const failed = service.requests.filter(({ status }) => status >= 400);
    assert.deepEqual(
      failed.map(({ url }) => url.pathname),
      [],
    );
  });
}

test('the entry ad appears at every visit, until "그만 보기" hides it for a day', async () => {
  // Replaces the banner route, so that there is an ad to show.
  const booked = createRoute('main', 'GET', 'v7/banner/info', () => answerWithData([ENTRY_AD]));
  // The time "1" is one millisecond after the start of 1970, so the ad has long been allowed to
  // return.
  const { page } = await openApp('/home', {
    stored: { ...stored, expirationTime: '1' },
    overrides: [booked],
  });
  const stop = buttonWith(page, '그만 보기');
  await buttonWith(page, '닫기').click();
  await stop.waitFor({ state: 'detached' });
  // Closing the ad must not count as hiding it: after the reload, it has to be there again for the
  // next click.
  await page.reload();
  await stop.click();
  await stop.waitFor({ state: 'detached' });
  const until = Number(await page.evaluate(() => localStorage.getItem('expirationTime')));
  // The stored time should be now plus 86,400,000 ms. A minute of tolerance covers the time that
  // the test itself takes.
  assert.ok(Math.abs(until - Date.now() - DAY) < 60_000);
});

test('the button to the top appears when the user scrolls up', async () => {
  const { page } = await openApp('/home', { stored });
  const toTop = buttonWith(page, '맨 위로');
  await page.getByText('세단 인기 차량 더보기').waitFor();
  await scrollHome(page, 1500);
  // The page handles a scroll before the next frame. Without this pause, the count could be taken
  // too early and prove nothing.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  assert.equal(await toTop.count(), 0);
  // From 1500 to 1400 is a move upwards, though still far from the top.
  await scrollHome(page, 1400);
  await toTop.click();
  await page.waitForFunction(
    (view) => view!.scrollTop === 0,
    await page.getByTestId('home-page').elementHandle(),
  );
  await toTop.waitFor({ state: 'hidden' });
});

test('in a browser, the button for estimates offers the app, and an event page gets no token in its address', async () => {
  const { page, service } = await openApp('/home', { stored, member: 'hong@example.com' });
  await buttonWith(page, /상담없이 직접 계산하기/).click();
  await page.getByText('견적 계산은 앱에서 쉽게 할 수 있어요').waitFor();
  // Records the address instead of opening a new window.
  await page.evaluate('window.open = (url) => { window.opened = url; }');
  await buttonWith(page, '카브린 열기').click();
  await page.waitForFunction('window.opened?.endsWith("/estimate")');

  await buttonWith(page, /점검하기/).click();
  const { url } = await service.waitFor((request) => request.url.pathname === '/ads/winter-check');
  // Compares the whole query, so a token added for the signed-in member would fail the test.
  assert.equal(url.search, '?utm_source=app&inApp=N');
});

test('the counter of estimates opens the totals, where a bar slides in while the user scrolls', async () => {
  const { page } = await openApp('/home', { stored });
  await buttonWith(page, /누적 견적 계산/).click();
  await page.getByText('186,452 건').waitFor();
  const calls = buttonWith(page, '구매 상담 신청하기');
  assert.equal(await calls.count(), 1);

  // The wheel acts on whatever is under the mouse, so the mouse must be over the page first.
  await calls.hover();
  await page.mouse.wheel(0, 430);
  // The bar brings a second button with the same text, so index 1 is the one in the bar.
  const bar = await calls.nth(1).elementHandle();
  // After 430 pixels, the bar is still shifted down by 29 pixels. Its position follows the
  // scrolling, and 200 more bring it within reach.
  await page.waitForFunction((shown) => shown!.parentElement!.style.transform === 'translateY(29px)', bar);
  await page.mouse.wheel(0, 200);
  await calls.nth(1).click();
  await page.waitForURL('**/Consulting');
});

test('while the server is down, the home shows errors, and one button reloads all missing data', async () => {
  // Matches paths with or without a minor version, such as `/v7/` and `/v7.1/`.
  const mainServer = /\/v7[.\d]*\//;
  const prepare = async (opened: Page) => {
    await opened.route(mainServer, (route) => route.fulfill({ status: 500 }));
  };
  const { page } = await openApp('/home', { stored, prepare });
  await page.getByText('서버 에러').waitFor();
  const retries = buttonWith(page, '다시 시도하기');
  await retries.first().waitFor();
  // Without data, the button shows 10,000, while the page behind it shows a dash for both totals.
  await buttonWith(page, '누적 견적 계산 10,000 건').click();
  await page.getByText('누적 구매 상담').waitFor();
  assert.equal(await page.getByText('- 건', { exact: true }).count(), 2);

  // From here on, requests reach the service again, but the home still shows its errors until the
  // user retries.
  await page.unroute(mainServer);
  await page.goBack();
  await retries.first().click();
  await page
    .getByText(/^\d+월 \d주차$/)
    .first()
    .waitFor();
  // `first()` is looked up anew each time, so this passes only when no retry button is left: one
  // click was enough for all.
  await retries.first().waitFor({ state: 'detached' });
});
