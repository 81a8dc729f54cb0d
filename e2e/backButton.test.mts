/*
 * Checks in a browser what one press of the back button does while a picker, a dialog, an edit
 * field, a hosted page in an iframe or a reloaded editor is open. Each test opens the app at one
 * address, takes steps that may add history entries, and then waits for the dialog, screen or
 * address that must follow. Hosted pages are driven from inside their frame, where the tests add
 * entries to the frame's history and post JSON messages to the parent window. A test that ends at
 * about:blank shows that the app has left no extra entry of its own.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, HIDDEN_ENTRY_AD, openApp, VISITOR } from './appPage.mts';
import { waitForHostedPage, openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { field, press, see } from './steps.mts';
import { answerWithHtml, createRoute } from '../service/http';

/**
 * Matches text anywhere inside a dialog, so several dialogs can match at once.
 */
const dialog = (page: Page, name: string) => page.getByRole('dialog').filter({ hasText: name });
const question = '입력하신 내용이 삭제됩니다.';

test('in the picker of the second car, the back button goes back step by step, and the history stays correct', async () => {
  const { page } = await openApp('/home', VISITOR);
  await press(page, '차량검색');
  await page
    .getByRole('tab')
    .filter({ hasText: /비교|VS/ })
    .first()
    .click();
  // Going back does not lower history.length, because it also counts the entries ahead. The
  // comparison at the end therefore reveals entries that the picker has left behind.
  const { length } = await page.evaluate(() => ({ length: history.length }));
  await page.getByText('비교할 차량 선택하기').first().click();
  for (const row of ['현대', 'CASPER', /^2024/, '스마트'])
    await dialog(page, '첫 번째').getByText(row, { exact: true }).first().click();
  const second = dialog(page, '두 번째');
  await second.getByText('현대', { exact: true }).click();
  const address = page.url();

  // Nothing lies ahead at this point, so the press must leave the picker at the models of the
  // chosen brand. The next two presses go back to the brands and then close the picker, while the
  // address stays the same.
  await page.goForward();
  await second.getByText('팰리세이드').waitFor();
  await page.goBack();
  await second.getByText('제네시스', { exact: true }).waitFor();
  await page.goBack();
  await second.waitFor({ state: 'detached' });
  assert.equal(page.url(), address);
  assert.equal(await page.evaluate(() => history.length), length);

  // With the picker closed, a single press must reach the home, and forward must return to the
  // same address. A leftover entry of the picker would use up one of these presses.
  await page.goBack();
  await page.waitForURL(/\/home/);
  await page.goForward();
  await page.waitForURL(address);
});

test('on the first page of a visit, the back button closes one dialog at a time, also after a reload', async () => {
  const { page } = await openApp('/car-match/1029/1223', MEMBER);
  // The second round repeats the steps on the reloaded page, whose history still holds what the
  // first round left.
  for (const isReloaded of [false, true]) {
    if (isReloaded) await page.reload();
    await press(page, '오너들에게 물어보기');
    const budget = page.getByLabel('예산');
    await budget.fill('5천만 원');
    // The first press asks the question, the second closes only the question, and the third asks
    // it again. The budget must survive the second press, which proves that the form itself stayed
    // open.
    await page.goBack();
    await see(page, question);
    await page.goBack();
    await page.getByText(question).waitFor({ state: 'detached' });
    assert.equal(await budget.inputValue(), '5천만 원');
    await page.goBack();
    await press(dialog(page, question).last(), '확인');
    await budget.waitFor({ state: 'detached' });
  }
  // Both rounds have ended with the form closed, so a single press has to reach the blank page
  // before the app.
  await page.goBack();
  await page.waitForURL('about:blank');
});

test('after a login on the first page, leaving the site and returning opens the home', async () => {
  const { page } = await openApp('/login?token=kakao-member', VISITOR);
  await press(page.getByRole('alertdialog'), '로그인');
  await page.waitForURL(/\/home/);
  await page.goBack();
  await page.waitForURL('about:blank');
  await page.goForward();
  // The first round checks the page after the return, the second after one more press of forward,
  // which must not bring up the login.
  for (const step of ['first', 'second']) {
    await page.getByRole('tab', { name: '홈', selected: true }).waitFor();
    assert.match(page.url(), /\/home/, step);
    await page.goForward();
  }
});

test('the back button cancels the editing of the mileage, and stays on the page', async () => {
  const { page } = await openApp('/myCarPrice', MEMBER);
  await see(page, '42,000km');
  await press(page, '수정');
  // The value is never saved, so the old mileage has to be shown again after the press.
  await page.getByLabel('주행거리(km)').fill('99');
  await page.goBack();
  await page.getByLabel('주행거리(km)').waitFor({ state: 'detached' });
  await see(page, '42,000km');
});

test('the back button closes a dialog above a hosted page before it goes back inside the page', async () => {
  const { page } = await openApp('/home', VISITOR);
  await press(page, '내차팔기');
  const frame = await waitForHostedPage(page, 'sell-my-car');
  const address = page.url();
  // Gives the frame an entry of its own. The next press could then either close the dialog or move
  // the frame, and the test shows that the dialog comes first.
  await frame.evaluate(() => history.pushState(null, '', '?step=2'));
  const post = (target: string) =>
    frame.evaluate((text) => parent.postMessage(text, '*'), JSON.stringify({ target }));
  const notice = page.getByRole('alertdialog');
  await post('sellMyCarLogin');
  await notice.waitFor();
  await page.goBack();
  await notice.waitFor({ state: 'detached' });
  assert.match(frame.url(), /step=2$/);

  await post('sellMyCarLogin');
  await press(page, '확인');
  // Only the frame moves here, so page.goBack would have no navigation of the main page to wait
  // for.
  await page.evaluate(() => history.back());
  await frame.waitForURL((url) => !url.search.includes('step'));
  assert.equal(page.url(), address);
  await post('back');
  await page.waitForURL(/\/home/);
});

test('after the offer to install the app was closed, one press of the back button leaves the site', async () => {
  const { page } = await openApp('/car-match/1029/1223', { stored: HIDDEN_ENTRY_AD });
  // The offer is closed with its own button, not with the back button, so an entry added for it
  // would still be in the way of the single press below.
  await press(page, '웹으로 볼래요');
  await page.getByText('웹으로 볼래요').waitFor({ state: 'detached' });
  await page.goBack();
  await page.waitForURL('about:blank');
});

test('a reloaded editor asks for confirmation at every press of the back button', async () => {
  const { page } = await openApp('/forum/101', MEMBER);
  await press(page, '글쓰기');
  await field(page, '제목').fill('새 글');
  await page.reload();
  await press(page, '이어서 작성');
  await field(page, '제목').fill('새 글 둘');
  // The order matters: the first answer keeps the editor open, so that the second press can ask
  // again and leave for the cafe.
  for (const answer of ['계속 작성', '나가기']) {
    await page.goBack();
    await press(page, answer);
    await page.waitForURL(answer === '나가기' ? /forum\/101/ : /community\/write/);
  }
});

test('above a hosted page with several history entries, the back button closes a dialog, and the page closes with all its entries', async () => {
  const { page, host } = await openHostedPage('/event');
  // Looks up the frame anew for each message, because the first message comes from the event page
  // and the later ones from the page opened above it.
  const post = async (at: string, message: object) =>
    (await waitForHostedPage(page, at)).evaluate(
      (text) => parent.postMessage(text, '*'),
      JSON.stringify(message),
    );
  await post('/event', { target: 'webview', webviewUrl: `${host}/teams/parts` });
  const frame = await waitForHostedPage(page, 'teams/parts');
  for (const part of ['1부', '2부']) await frame.getByText(part).click();
  await frame.waitForURL(/#2$/);
  const notice = page.getByRole('alertdialog');
  // The second round would reveal an entry that the first dialog had lost or left behind. The
  // frame must stay at #2 both times.
  for (const _ of ['first', 'second']) {
    await post('teams/parts', { target: 'consultingComplete' });
    await notice.waitFor();
    await page.goBack();
    await notice.waitFor({ state: 'detached' });
    assert.match(frame.url(), /#2$/);
  }
  await post('teams/parts', { target: 'cashbackGoBack' });
  await page.waitForURL(/%2Fevent\//);
});

test('the back arrow closes a hosted page, also if the page has not reported its history entries', async () => {
  // The page has two plain links and no script, so the clicks add history entries without a
  // message to the app.
  const overrides = [
    createRoute('web', 'GET', 'rules', () => answerWithHtml('<a href="#1">1조</a><a href="#2">2조</a>')),
  ];
  const { page, host } = await openHostedPage('/event', { overrides });
  const message = JSON.stringify({ target: 'webview', webviewUrl: `${host}/rules` });
  await (await waitForHostedPage(page, '/event')).evaluate((text) => parent.postMessage(text, '*'), message);
  const frame = await waitForHostedPage(page, 'rules');
  for (const part of ['1조', '2조']) await frame.getByText(part).click();
  await frame.waitForURL(/#2$/);
  // This is the arrow on the screen, not the browser's button. One press must pass both link
  // entries.
  await press(page, '뒤로 가기');
  await page.waitForURL(/%2Fevent\//);
});

test('the back button closes the final dialog of a cashback consultation together with its page', async () => {
  const { page } = await openHostedPage('/event');
  await openScreenFromPage(page, 'AutoCashback', { from: 'estimate' });
  const frame = await waitForHostedPage(page, 'auto-cashback');
  await frame.evaluate(() => parent.postMessage('{"target":"consultSuccess"}', '*'));
  await dialog(page, '괜찮아요').waitFor();
  // A single press has to close the dialog and the page below it, since the address of the event
  // is expected next.
  await page.goBack();
  await page.waitForURL(/%2Fevent\//);
});

test('one press of the back button leaves a screen that has replaced a hosted page with several history entries', async () => {
  const { page } = await openApp('/home', MEMBER);
  await press(page, '구매상담');
  const form = await waitForHostedPage(page, '/consulting');
  // Puts two more entries on top of the form. After the message has replaced the form with the
  // estimates, one press must still reach the home.
  for (const step of [2, 3]) await form.evaluate((to) => history.pushState(null, '', `#${to}`), step);
  await form.evaluate(() => parent.postMessage('{"target":"estimateList"}', '*'));
  await page.waitForURL(/estimates/);
  // The frame has to be gone first, because a press could otherwise be spent on the frame's own
  // entries.
  await page.locator('iframe').waitFor({ state: 'detached' });
  await page.goBack();
  await page.waitForURL(/\/home/);
});

test('after a hosted page with several history entries has closed itself, one press of the back button leaves the home', async () => {
  const { page } = await openHostedPage('/event');
  const frame = await waitForHostedPage(page, '/event');
  for (const step of [2, 3]) await frame.evaluate((to) => history.pushState(null, '', `#${to}`), step);
  await frame.evaluate(() => parent.postMessage('{"target":"back"}', '*'));
  await page.waitForURL(/\/home/);
  await page.locator('iframe').waitFor({ state: 'detached' });
  await page.goBack();
  // The home is shown once the page has closed itself, and /tos is the address before it. Stopping
  // at one of the two pushed entries would fail here.
  await page.waitForURL(/\/tos/);
});
