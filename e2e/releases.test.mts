/*
 * Checks what a reader sees when a screen's script can't be loaded, because a new release has
 * removed it or the browser is offline. `release` intercepts the script and counts reloads, and
 * `reloadFor` opens the screen, meets the error and reloads through its button. The tests then
 * look at what has survived: the address, the screen to return to and any unsent text. `release`
 * must run after `openApp` and before the screen is opened, since its count starts at zero and the
 * first page load must not be part of it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page, Route } from 'playwright-core';

import { MEMBER, openApp, VISITOR } from './appPage.mts';
import { button, buttonWith, confirm, field, press, see } from './steps.mts';

const NO_SCREEN = '현재 접속이 원활하지 않아요..';

/** The answers of web hosts to a request for a script that a new release has removed. */
const ANSWERS = {
  'an error': (route: Route) => route.fulfill({ status: 404 }),
  'the page': (route: Route) => route.continue({ url: new URL('/', route.request().url()).href }),
};

/**
 * Simulates a new release: the open page no longer gets this script, but a reloaded page does. Returns a function that
 * counts the reloads.
 */
async function release(page: Page, script: RegExp, answer = ANSWERS['the page'], hasScript = true) {
  // Both the count and the route use this variable. Frames also send navigation requests, so the
  // handler below counts those of the main frame alone.
  let loads = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) loads += 1;
  });
  await page.route(script, (route) => (hasScript && loads > 0 ? route.continue() : answer(route)));
  return () => loads;
}

/** Opens a screen whose script is missing, and presses the button of the error message. */
async function reloadFor(page: Page, name: string | RegExp) {
  await press(page, name);
  await see(page, NO_SCREEN);
  // Wait for the event before pressing, or a fast reload could be over before anyone listens.
  const anew = page.waitForEvent('load');
  await press(page, '다시 시도하기');
  await anew;
}

for (const [kind, answer] of Object.entries(ANSWERS)) {
  test(`if a server returns ${kind} for a script of the previous release, a button reloads the post with its unsent comment`, async () => {
    const { page } = await openApp('/community/13/1132', MEMBER);
    await field(page, '댓글 입력').fill('쓰다 만 댓글');
    const countLoads = await release(page, /CommentDetailScreen-/, answer);
    await reloadFor(page, /댓글 달기$/);
    await page.waitForFunction(() => document.querySelector('textarea')?.value === '쓰다 만 댓글');
    assert.equal(new URL(page.url()).pathname, '/community/13/1132');
    // Exactly one reload: neither a second one nor a screen that recovered without any.
    assert.equal(countLoads(), 1);
    await press(page, /댓글 달기$/);
    await see(page, '대댓글 작성');
  });
}

test('a screen whose script is missing after a release opens after a reload of the page', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  await release(page, /MyPointScreen-/);
  await reloadFor(page, /포인트/);
  await page.waitForURL('**/myPoint*');
  await see(page, 'HOT글 선정');
});

test('if a screen without an address needs a reload, the nearest screen below with an address opens', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  await press(page, '설정');
  await release(page, /AccountModifyScreen-/);
  await reloadFor(page, '회원 정보 수정');
  await page.getByRole('tab', { name: '마이페이지', selected: true }).waitFor();
});

test('a script that is still missing after the reload shows the error again, without another reload', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  // `undefined` selects the default answer, and `false` keeps the script missing even after the
  // reload.
  const countLoads = await release(page, /SettingScreen-/, undefined, false);
  await reloadFor(page, '설정');
  await press(page, '설정');
  await see(page, NO_SCREEN);
  // The second error has not started another reload by itself, which could otherwise go on without
  // end.
  assert.equal(countLoads(), 1);
});

test('a reload for a missing script asks for confirmation if a form has unsaved text', async () => {
  const { page } = await openApp('/signupFirst', VISITOR);
  await field(page, '이메일').fill('mina@example.com');
  // The slash ties the pattern to the beginning of the file name, so a script whose name merely
  // ends in these words still loads.
  const countLoads = await release(page, /\/PolicyScreen-/);
  await buttonWith(page, /보기/).first().click();
  await press(page, '다시 시도하기');
  await confirm(page, '취소');
  // Cancelling must leave the page, and so the text in the form, untouched.
  assert.equal(countLoads(), 0);
  const anew = page.waitForEvent('load');
  await press(page, '다시 시도하기');
  await confirm(page, '새로고침');
  await anew;
  await field(page, '이메일').waitFor();
  assert.equal(new URL(page.url()).pathname, '/signupFirst');
});

test('a screen that was opened offline appears by itself once the browser is online again', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  await button(page, '설정').waitFor();
  // No address matches this pattern, so nothing is blocked. The call serves only to count reloads.
  const countLoads = await release(page, /no script/);
  await page.context().setOffline(true);
  await press(page, '설정');
  await see(page, NO_SCREEN);
  await page.context().setOffline(false);
  // Nobody presses the retry button here. The screen has to load its script again when the
  // connection returns, and the count of zero shows that it did so without a reload.
  await see(page, '회원 정보 수정');
  assert.equal(countLoads(), 0);
});
