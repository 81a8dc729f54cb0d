/*
 * Checks which screens the back and forward buttons reach after logins, reloads, tab changes,
 * jumps and hosted pages with entries of their own. The tests build up a known order of entries,
 * walk through it, and compare the address or a visible control at each stop. Where a login is
 * involved, it must not come up again. Reloads are placed in the middle of several tests, because
 * the app then has to continue with a history that was built before it started.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, RETURNING_VISITOR, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { waitForHostedPage, openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { button, socialLoginOn, submitLogin } from './signIn.mts';
import { buttonWith, field, press, see, selectTab, submitPost } from './steps.mts';

/** Presses the browser's back or forward button. Returns the address after the app has finished navigating. */
async function step(page: Page, direction: 'goBack' | 'goForward'): Promise<string> {
  await page[direction]();
  await whenIdle(page);
  // A login address may still be in the bar for a moment while the app moves on. If the app stays
  // there, this wait runs out and the test fails.
  await page.waitForFunction(() => !/login/i.test(location.pathname));
  return page.url();
}

test('after a login, neither the back nor the forward button opens it again', async () => {
  const { page, service } = await openApp('/home', { stored: RETURNING_VISITOR, overrides: [socialLoginOn] });
  await service.waitFor(({ url }) => url.pathname.endsWith('check-in'));
  await button(page, '내차팔기').click();
  // The token in the address is null because nobody has logged in yet. The button inside the
  // hosted page is what leads to the login.
  await (await waitForHostedPage(page, 'token=null')).getByRole('button', { name: '무료 견적 받기' }).click();
  await button(page, '로그인').click();
  await button(page, '이메일로 로그인').click();
  await submitLogin(page);
  await page.waitForURL(/\/web\//);

  assert.match(await step(page, 'goBack'), /\/home/);
  assert.match(await step(page, 'goForward'), /\/web\//);
  // Nothing lies ahead any more, so this press must stay on the hosted page and not bring back the
  // login.
  assert.match(await step(page, 'goForward'), /\/web\//);
});

test('after a login that was opened from the first page of a visit, the back button leaves the site', async () => {
  const { page, service } = await openApp('/community/topic/all', {
    stored: RETURNING_VISITOR,
    overrides: [socialLoginOn],
  });
  await service.waitFor(({ url }) => url.pathname.endsWith('check-in'));
  await page
    .getByRole('button', { name: /글쓰기|글 쓰기|쓰기/ })
    .last()
    .click();
  await button(page, '이메일로 로그인').click();
  await submitLogin(page);
  await page.waitForURL(/\/community\/topic/);
  await page.goBack();
  // The community was the first page of the visit, so a login that had kept an entry would be
  // shown here instead.
  await page.waitForURL('about:blank');
});

for (const isReloaded of [false, true]) {
  test(`after a login that was opened by a link${isReloaded ? ', and a reload' : ''}, the back button does not open it again`, async () => {
    const { page } = await openApp('/login', VISITOR);
    await button(page, '이메일로 로그인').click();
    await submitLogin(page);
    await page.waitForURL(/\/home/);
    if (isReloaded) {
      // The login must be in the browser's storage before the reload, or the page could start
      // again as a guest.
      await page.waitForFunction(() => localStorage.getItem('persist:root')?.includes('kavrin-member-1'));
      await page.reload();
    }
    await button(page, '내차팔기').waitFor();
    assert.match(await step(page, 'goBack'), /\/home/);
    // The address alone could be right while the login is still on the screen, so its button is
    // looked for as well.
    assert.equal(await button(page, '이메일로 로그인').count(), 0);
  });
}

test('opening the second page of the sign-up directly shows the first page', async () => {
  const { page } = await openHostedPage('/event');
  await openScreenFromPage(page, 'Auth', { screen: 'SignUpSecond' });
  // The button for the next step belongs to the first page and the one for finishing to the
  // second.
  await button(page, '다음').waitFor();
  assert.equal(await button(page, '완료').count(), 0);
});

// Without a name the search is opened directly from the home. With one, a hosted page lies in
// between, and a single press must lead past it.
for (const screen of [undefined, '내차팔기']) {
  test(`the back button leads home from the search that the top bar has opened above ${screen ?? 'the home'}`, async () => {
    const { page } = await openApp('/home', VISITOR);
    await button(page, '내차팔기').waitFor();
    if (screen) {
      await button(page, screen).click();
      await waitForHostedPage(page, 'sell-my-car');
    }
    await button(page, '차량검색').click();
    await page.waitForURL(/\/search/);
    await page.goBack();
    // Checks the selected tab as well as the address, as the two could disagree.
    await page.getByRole('tab', { name: '홈', selected: true }).waitFor();
    assert.match(page.url(), /\/home/);
  });
}

test('after a reload, the back and forward buttons skip a screen without an address', async () => {
  const { page } = await openApp('/community/topic/all', MEMBER);
  await press(page, '검색');
  await page.getByRole('textbox').fill('충전 예절');
  await page.keyboard.press('Enter');
  await page
    .getByText(/충전 예절/)
    .last()
    .click();
  await button(page, '게시글 메뉴').waitFor();
  await page.reload();
  await button(page, '게시글 메뉴').waitFor();

  // The visit went from the topic to the search and then to the post. After the reload, back must
  // go from the post to the topic and forward to the post again, both times without stopping at
  // the search. The second round shows that the first has not disturbed the order.
  for (const round of ['first', 'second']) {
    await page.goBack();
    await button(page, '글쓰기').waitFor();
    assert.match(page.url(), /community\/topic/, round);
    await page.goForward();
    await button(page, '게시글 메뉴').waitFor();
    assert.match(page.url(), /community\/13\/1132/, round);
  }
});

test('the back button leads from a post whose editor was reloaded to the screen that had opened the editor', async () => {
  const { page } = await openApp('/community/topic/all', MEMBER);
  await press(page, '글쓰기');
  await press(page.getByRole('dialog'), /자유주제/);
  await field(page, '제목').fill('새 글');
  await field(page, '내용').fill('다 쓴 글');
  // The editor is reloaded before sending, so the post is sent by a page that did not open the
  // editor itself.
  await page.reload();
  await press(page, '이어서 작성');
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();
  await page.goBack();
  await button(page, '글쓰기').waitFor();
  assert.match(page.url(), /community\/topic/);
  // Forward must show the finished post, whose text is checked, and not the editor that it came
  // from.
  await page.goForward();
  await see(page, '다 쓴 글');
});

test('a reloaded editor asks again at the next press of the back button, and then closes without skipping a screen', async () => {
  const { page } = await openApp('/home', MEMBER);
  await selectTab(page, '커뮤니티');
  await press(page, '글쓰기');
  await press(page.getByRole('dialog'), /자유주제/);
  await field(page, '제목').fill('새 글');
  await page.reload();
  await press(page, '이어서 작성');
  await field(page, '제목').fill('새 글 둘');
  // The first answer keeps the editor, and the next press must ask again. Leaving then has to stop
  // at the topic list, and only a further press reaches the home.
  await page.goBack();
  await press(page, '계속 작성');
  await page.waitForURL(/community\/write/);
  await page.goBack();
  await press(page, '나가기');
  await button(page, '글쓰기').waitFor();
  assert.match(page.url(), /community\/topic/);
  await page.goBack();
  await page.waitForURL(/\/home/);
});

test('the back button leads home from the form for another car if a link had opened the price of a car', async () => {
  // The price is the first page of the visit, so no home lies before it in the history. The test
  // still expects the home after going back from the form, and the form again after going forward.
  const { page } = await openApp('/myCarPrice', MEMBER);
  await see(page, '42,000km');
  await press(page, '차량 변경', '네, 조회할래요!');
  await field(page, '차량번호').waitFor();
  await page.goBack();
  await page.getByRole('tab', { name: '홈', selected: true }).waitFor();
  await page.goForward();
  await field(page, '차량번호').waitFor();
});

test('after a login from a tab, the back button leads to that tab, and never to the login', async () => {
  const { page } = await openApp('/home', VISITOR);
  await selectTab(page, '마이페이지');
  await press(page, '로그인');
  await submitLogin(page);
  await page.waitForURL(/\/home/);
  await whenIdle(page);
  // The login has become a home entry after the tab, so the presses meet the tab, the first home
  // and the blank page.
  for (const address of [/\/mypage/, /\/home/, 'about:blank']) {
    await page.goBack();
    await page.waitForURL(address);
  }
});

test('the back button leads from the search to the car that a link has opened', async () => {
  const { page } = await openApp('/car/1029', VISITOR);
  await waitForHostedPage(page, 'car-detail');
  await press(page, '차량검색');
  await page.waitForURL(/\/search/);
  await selectTab(page, '마이페이지');
  await page.waitForURL(/mypage/);
  // The entries are the car, the search and the tab, and each press must go back by exactly one.
  for (const address of [/\/search/, /\/car\/1029/, 'about:blank']) {
    await page.goBack();
    await page.waitForURL(address);
  }
});

test('a tab that was selected after going back is still selected after going forward and back again', async () => {
  const { page } = await openApp('/home', VISITOR);
  await selectTab(page, '탐색');
  // The tab is chosen while an entry still lies ahead. It must change the current entry in place,
  // since a new entry would cut off the one ahead and goForward could no longer reach it. The
  // second round does the same with a hosted page ahead.
  for (const [open, opened, chosen, address] of [
    [() => selectTab(page, '커뮤니티'), /community/, '조건별 검색', /search\/1/],
    [() => press(page, '구매상담'), /Consulting/, 'VS 차량 비교', /search\/2/],
  ] as const) {
    await open();
    await page.waitForURL(opened);
    await page.goBack();
    await selectTab(page, chosen);
    await page.waitForURL(address);
    await page.goForward();
    await page.waitForURL(opened);
    await page.goBack();
    await page.waitForURL(address);
    await page.getByRole('tab', { name: chosen, selected: true }).waitFor();
  }
});

test('a jump forward in the history keeps the list that it skips', async () => {
  const { page } = await openApp('/home', VISITOR);
  const jump = (steps: number) => page.evaluate((by) => history.go(by), steps);
  await buttonWith(page, /만원대 인기 차량 더보기$/).click();
  await page.waitForURL(/priceRange/);
  // The entries are the home, the price list, the search tab and the home tab. From the search
  // tab, two steps back reach the first home. From the home tab it takes three, and that tab must
  // still show the price list.
  for (const [tab, address, steps] of [
    ['탐색', /search/, 2],
    ['홈', /priceRange/, 3],
  ] as const) {
    await selectTab(page, tab);
    await page.waitForURL(address);
    await jump(-steps);
    await page.waitForURL(/home/);
    await jump(steps);
    await page.waitForURL(address);
  }
  // Walks back one entry at a time, to show that the jumps have neither removed nor added one.
  for (const address of [/search/, /priceRange/, /home/]) {
    await page.goBack();
    await page.waitForURL(address);
  }
});

test('after a reload, one press of the back button leads to the draw whose page had several history entries', async () => {
  const { page } = await openApp('/tos', MEMBER);
  // Loads the app anew, so the entry of /tos before it belongs to an earlier load.
  await page.goto(new URL('/event', page.url()).href);
  const draw = await waitForHostedPage(page, 'benefit');
  await draw.evaluate(() => history.pushState(null, '', '#2'));
  // The same frame is used again after going back, so the draw must stay attached below its
  // result.
  const showResult = async () => {
    await draw.evaluate(() => parent.postMessage('{"target":"benefit_result"}', '*'));
    await page.waitForURL(/result/);
    await waitForHostedPage(page, 'result');
  };
  await showResult();
  await page.goBack();
  await page.waitForURL(/event$/);
  await whenLoaded(page);
  // Moves only the frame, back from #2, which is why the test waits for the frame's address and
  // not for the page's.
  await page.evaluate(() => history.back());
  await draw.waitForURL((url) => !url.hash);
  await showResult();
  await page.reload();
  await waitForHostedPage(page, 'result');
  // After the reload, a single press must reach the draw, although its frame had entries of its
  // own.
  await page.goBack();
  await whenLoaded(page);
  assert.match(page.url(), /event$/);
});
