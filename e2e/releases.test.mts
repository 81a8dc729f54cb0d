import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page, Route } from 'playwright-core';

import { MEMBER, openApp, VISITOR } from './appPage.mts';
import { frameOf } from './hostedPage.mts';
import {
  button,
  buttonWith,
  confirm,
  consultationForm,
  field,
  press,
  priceForSixtyMonths,
  see,
  showTab,
} from './steps.mts';

const NO_SCREEN = '현재 접속이 원활하지 않아요..';

/** What hosts have in place of a script that a release has replaced. */
const ANSWERS = {
  'an error': (route: Route) => route.fulfill({ status: 404 }),
  'the page': (route: Route) => route.continue({ url: new URL('/', route.request().url()).href }),
};

/** Only a page that is loaded anew gets the script. Gives how often that was. */
async function release(page: Page, script: RegExp, answer = ANSWERS['the page'], hasScript = true) {
  let loads = 0;
  page.on('request', (request) => {
    if (request.isNavigationRequest() && request.frame() === page.mainFrame()) loads += 1;
  });
  await page.route(script, (route) => (hasScript && loads > 0 ? route.continue() : answer(route)));
  return () => loads;
}

for (const [kind, answer] of Object.entries(ANSWERS)) {
  test(`a screen opens after a release whose host has ${kind} for its old script, and a comment waits below`, async () => {
    const { page } = await openApp('/community/13/1132', MEMBER);
    await field(page, '댓글 입력').fill('쓰다 만 댓글');
    const countLoads = await release(page, /CommentDetailScreen-/, answer);
    const anew = page.waitForEvent('load');
    await buttonWith(page, /^댓글 달기/)
      .last()
      .click();
    await anew;
    await see(page, '대댓글 작성');
    await field(page, '댓글 입력').waitFor();
    assert.equal(countLoads(), 1);
    await press(page, '뒤로 가기');
    await page.waitForFunction(() => document.querySelector('textarea')?.value === '쓰다 만 댓글');
  });
}

test('a post that was being written is offered again after the page was loaded anew for a screen above it', async () => {
  const { page } = await openApp('/community/write', MEMBER);
  await field(page, '제목').fill('쓰다 만 글');
  await release(page, /ConsultingWebScreen-/);
  await press(page, '구매상담');
  await see(consultationForm(page), '어떤 차를 상담할까요?');
  await page.goBack();
  await confirm(page, '이어서 작성');
  assert.equal(await field(page, '제목').inputValue(), '쓰다 만 글');
});

test('a consultation is about the conditions that were chosen before the page was loaded anew for it', async () => {
  const { page } = await openApp('/estimate-calculator/1361', VISITOR);
  await priceForSixtyMonths(page, '리스', '954,210원');
  await release(page, /ConsultingWebScreen-/);
  await press(page, '입력한 조건으로 구매 상담 신청하기');
  await see(consultationForm(page), '954,210원');
  const { searchParams } = new URL((await frameOf(page, '/consulting?')).url());
  assert.deepEqual(
    ['id_cargrade', 'pay_type', 'duration', 'prepaid_or_deposit'].map((name) => searchParams.get(name)),
    ['1361', '3', '60', '30'],
  );
});

test('the results of a search keep its conditions when the page is loaded anew for them', async () => {
  const { page, service } = await openApp('/search/1', VISITOR);
  await press(page, '쿠페');
  await release(page, /NonElectricSearchResultScreen-/);
  const anew = page.waitForEvent('load');
  await buttonWith(page, /모델보기/).click();
  await anew;
  await service.waitFor(({ query }) => query.has('query_order'));
  await buttonWith(page, /^쿠페/).last().waitFor();
});

test('the tab in front lies beneath a screen for which the page was loaded anew', async () => {
  const { page } = await openApp('/home', VISITOR);
  await showTab(page, '커뮤니티');
  await page.waitForURL(/community/);
  await page.goBack();
  await release(page, /AutoCashbackScreen-/);
  const anew = page.waitForEvent('load');
  await press(page, /^오토캐시백/);
  await anew;
  await press(page, '뒤로 가기');
  await page.getByRole('tab', { name: '홈', selected: true }).waitFor();
});

test('a script that the new page lacks, too, ends in an error with a retry', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  const countLoads = await release(page, /SettingScreen-/, undefined, false);
  await press(page, '설정');
  await see(page, NO_SCREEN);
  assert.equal(countLoads(), 1);
  await page.unrouteAll();
  await press(page, '다시 시도하기');
  await see(page, '회원 정보 수정');
});

test('a form that nobody keeps is not lost unasked', async () => {
  const { page } = await openApp('/signupFirst', VISITOR);
  await field(page, '이메일').fill('mina@example.com');
  const countLoads = await release(page, /\/PolicyScreen-/);
  await buttonWith(page, /보기/).first().click();
  await press(page, '다시 시도하기');
  await confirm(page, '취소');
  await page.goBack();
  assert.equal(await field(page, '이메일').inputValue(), 'mina@example.com');
  assert.equal(countLoads(), 0);
});

test('a screen that was opened on a dead line opens by itself when the line is back', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  await button(page, '설정').waitFor();
  const countLoads = await release(page, /no script/);
  await page.context().setOffline(true);
  await press(page, '설정');
  await see(page, NO_SCREEN);
  await page.context().setOffline(false);
  await see(page, '회원 정보 수정');
  assert.equal(countLoads(), 0);
});
