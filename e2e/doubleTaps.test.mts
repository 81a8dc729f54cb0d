/*
 * Checks what the second tap of a quick double tap does after the first one has already changed
 * the screen. startDoubleTap sends the first tap and hands back a function for the second, so that
 * each test can wait for the new screen in between. The tests then compare addresses or labels: a
 * tap that opens something must count once, while the back button and the like button must react
 * twice.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Locator, Page } from 'playwright-core';

import { MEMBER, openApp, whenIdle } from './appPage.mts';
import { waitForHostedPage } from './hostedPage.mts';
import { button, buttonWith, press, see } from './steps.mts';

/**
 * Taps a control. Returns a function that taps the same point again, a quarter of a second later according to the
 * events' time.
 */
async function startDoubleTap(page: Page, control: Locator) {
  const session = await page.context().newCDPSession(page);
  await control.scrollIntoViewIfNeeded();
  // The point is measured once, before the first tap. The second tap hits whatever has appeared
  // there since.
  const { x, y, width, height } = (await control.boundingBox())!;
  // The protocol expects seconds, while Date.now gives milliseconds.
  let time = Date.now() / 1000;
  const tap = async () => {
    const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp: time });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp: time });
    // The page sees a gap of 0.25 s, however long the test really waits between the taps.
    time += 0.25;
  };
  await tap();
  return { tapAgain: tap };
}

const open = async (address: string) => (await openApp(address, { ...MEMBER, allowsDoubleTaps: true })).page;

for (const [address, name, opened] of [
  ['/mypage', '설정', '회원 정보 수정'],
  ['/home', /^견적 계산/, '견적 계산은 앱에서 쉽게 할 수 있어요'],
] as const) {
  test(`a double tap on ${name} at ${address} opens only one screen`, async () => {
    const page = await open(address);
    const { tapAgain } = await startDoubleTap(page, buttonWith(page, name).first());
    await see(page, opened);
    // The address after the first tap is the reference. A second screen would change it.
    const place = page.url();
    await tapAgain();
    await whenIdle(page);
    await see(page, opened);
    assert.equal(page.url(), place);
  });
}

test('a double tap on a post in a hosted page opens the post, but not its photo', async () => {
  const page = await open('/community/topic/all');
  const feed = await waitForHostedPage(page, '/new-community/all');
  // When the post opens, its photo is at the same point as the post was in the list.
  const { tapAgain } = await startDoubleTap(page, feed.locator('[data-post="1167"]'));
  await button(page, '사진 크게 보기').waitFor();
  const place = page.url();
  await tapAgain();
  await whenIdle(page);
  assert.equal(page.url(), place);
});

test('the second tap of a double tap that opens a hosted page has no effect inside the page', async () => {
  const page = await open('/home');
  // Stop the clock, so that the page can load before the second tap.
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 1000);
  const { tapAgain } = await startDoubleTap(page, button(page, '빠른렌트/리스'));
  const shop = await waitForHostedPage(page, '/quick-rent-lease');
  await page.getByRole('progressbar').waitFor({ state: 'hidden' });
  // Time stands still for the page now, so its timers advance by just these 100 ms before the
  // second tap.
  await page.clock.runFor(100);
  const place = page.url();
  await tapAgain();
  await page.clock.resume();
  // Waits for a frame inside the hosted page, so that it has had time to handle the tap. The clock
  // must be running again by then, because the installed clock also controls animation frames.
  await shop.evaluate(() => new Promise(requestAnimationFrame));
  await whenIdle(page);
  assert.equal(page.url(), place);
});

test('a double tap on the back button goes back two screens', async () => {
  const page = await open('/mypage');
  await press(page, '설정', '커뮤니티 이용규칙');
  await page.waitForURL('**/CommunityPolicy');
  const { tapAgain } = await startDoubleTap(page, button(page, '뒤로 가기'));
  // The first step back must be complete, so that the second tap meets the back button of the next
  // screen.
  await page.waitForURL('**/Setting**');
  await tapAgain();
  await page.waitForURL('**/mypage**');
});

test('a double tap on a like button counts as two taps', async () => {
  const page = await open('/community/13/1132');
  const like = page.getByRole('button', { name: /^게시글 좋아요.*149/ });
  const before = await like.getAttribute('aria-label');
  const { tapAgain } = await startDoubleTap(page, like);
  // The label changes with the like, so the first tap has been counted once no element has the old
  // label. The second tap takes the like back, which restores the label.
  await page.waitForFunction((name) => !document.querySelector(`[aria-label="${name}"]`), before);
  await tapAgain();
  await page.locator(`[aria-label="${before}"]`).waitFor();
});
