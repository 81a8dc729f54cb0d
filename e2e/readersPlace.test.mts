/*
 * Checks that lists stay where the reader left them while their content changes: after joining a
 * cafe, after going back, after a consultation and after deleting a comment. The usual pattern is
 * to fill the service with many entries, load the list, note the position of its rows, act, wait
 * until loading has ended, and compare. `rowsOf` takes positions relative to the screen, so a row
 * that moves by a pixel fails the comparison, whether the scroll position or the content above it
 * has changed.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { finishConsultationAsGuest } from './hostedPage.mts';
import {
  button,
  buttonWith,
  consultationForm,
  findScroller,
  press,
  see,
  sendConsultation,
  sendFromOtherDevice,
} from './steps.mts';
import { addManyCafes, replaceCommentsWithMany } from '../scripts/largeData';
import { answerWithData, createRoute } from '../service/http';

/** Returns the number and the position on the screen of each cafe in the list. */
const rowsOf = (page: Page) =>
  buttonWith(page, /번째 카페 같이 타고/).evaluateAll((rows) =>
    rows.map((row) => [parseInt(row.textContent, 10), row.getBoundingClientRect().top] as const),
  );

/**
 * Scrolls in steps of 300 pixels, once for each poll, so that the list can load further rows on
 * the way. It stops as soon as the text is anywhere in the list, which may be below the screen. A
 * text that never comes ends in a timeout.
 */
async function readDownTo(page: Page, text: string): Promise<void> {
  await page.waitForFunction(
    ([scroller, wanted]) => {
      scroller.scrollTop += 300;
      return scroller.textContent.includes(wanted);
    },
    [await findScroller(page), text] as const,
  );
}

test('joining a cafe moves no row of the list, and after going back the list contains every cafe once', async () => {
  const { page, service } = await openApp('/home', { ...VISITOR, member: 'new@example.com' });
  // The cafes must be added before the list is loaded, hence the start at `/home`.
  addManyCafes(service, 70);
  await page.goto(new URL('/community/cafe', page.url()).href);
  await see(page, '아직 가입한 카페가 없으시네요.');
  await readDownTo(page, '50번째 카페');
  const title = page.getByText('41번째 카페', { exact: true });
  await title.scrollIntoViewIfNeeded();
  await whenLoaded(page);

  // With three more members, the cafe moves to the previous page of the list, and another cafe moves to the next one.
  for (const member of ['hong@example.com', 'member02@example.com'])
    await sendFromOtherDevice(service, member, 'POST', '/v7.1/forums/200040/subscribe', {});
  // Taken after the other members have joined: the service already has a new order, while the page
  // still shows the old one.
  const before = await rowsOf(page);
  // `ancestor` counts from the inside out, so `[1]` is the closest element around the title that
  // also contains a join button, which is the row of this cafe.
  await title.locator('xpath=ancestor::*[contains(., "가입하기")][1]').getByText('가입하기').click();
  await see(page, /카페 가입이 완료/);
  await whenLoaded(page);
  assert.deepEqual(await rowsOf(page), before);

  await button(page, /^42번째 카페/).click();
  await see(page, '활동점수');
  // Listen before going back. The rows are compared only after this answer, because the reloaded
  // list of joined cafes could still push them down.
  const joined = page.waitForResponse(/joined\/preview/);
  await press(page, '뒤로 가기');
  await joined;
  await whenLoaded(page);
  const rows = await rowsOf(page);
  const cafes = rows.map(([number]) => number);
  // Positions 36 to 43 held the cafes 37 to 44. Cafe 41 has moved up two places, ahead of 39 and
  // 40, and each of the eight is there exactly once, although the change crosses the border
  // between two pages.
  assert.deepEqual(cafes.slice(36, 44), [37, 38, 41, 39, 40, 42, 43, 44]);
  const places = (all: typeof rows) => all.map(([, top]) => top);
  // The order has changed, but the places on the screen have not: the numbers are left out of this
  // comparison.
  assert.deepEqual(places(rows), places(before));

  await (await findScroller(page)).evaluate((list) => (list.scrollTop = 0));
  // The name now occurs twice, once among the joined cafes and once in the list below.
  await title.nth(1).waitFor();
});

test('a joined cafe appears at the top at once, without moving the rows on the screen', async () => {
  const { page, service } = await openApp('/home', { ...VISITOR, member: 'new@example.com' });
  addManyCafes(service, 30);
  await page.goto(new URL('/community/cafe', page.url()).href);
  await see(page, '아직 가입한 카페가 없으시네요.');
  await see(page, '1번째 카페');
  await whenLoaded(page);
  const list = await findScroller(page);
  for (const [cafe, offset] of [
    ['1번째 카페', 150],
    ['2번째 카페', 200],
  ] as const) {
    await list.evaluate((view, top) => (view.scrollTop = top), offset);
    await whenIdle(page);
    // The list notices the new scroll position after a short timer. Wait until that has ended.
    await page.evaluate(() => new Promise((done) => setTimeout(done, 100)));
    const before = await rowsOf(page);
    // A joined cafe no longer offers this button, so the first one belongs to the next cafe in the
    // second round.
    await page.getByText('가입하기', { exact: true }).first().click();
    await button(page, cafe).waitFor();
    // The list may have rendered further rows below meanwhile.
    assert.deepEqual((await rowsOf(page)).slice(0, before.length), before);
  }
});

// Two layouts for the same test. The empty answer removes the hot posts, so less content stands
// above the list.
for (const [place, options] of Object.entries({
  'on a tablet': { viewport: { width: 800, height: 1280 } },
  'on a phone without hot posts': {
    overrides: [
      createRoute('main', 'GET', 'v7.2/forums/user-forum/contents/hot/preview', () => answerWithData([])),
    ],
  },
}))
  test(`at the top of the list ${place}, a joined cafe appears at once without moving other rows`, async () => {
    const { page, service } = await openApp('/home', { ...VISITOR, member: 'new@example.com', ...options });
    addManyCafes(service, 30);
    await page.goto(new URL('/community/cafe', page.url()).href);
    await see(page, '아직 가입한 카페가 없으시네요.');
    await see(page, '1번째 카페');
    await whenLoaded(page);
    // The list is still rendering further rows below these.
    const firstRows = async () => (await rowsOf(page)).slice(0, 6);
    // Measured once, before the loop. All three joins are compared with it, so small shifts can't
    // add up unnoticed.
    const before = await firstRows();
    for (const cafe of ['1번째 카페', '2번째 카페', '3번째 카페']) {
      await page.getByText('가입하기', { exact: true }).first().click();
      await button(page, cafe).waitFor();
      assert.deepEqual(await firstRows(), before);
    }
  });

test('the list of estimates scrolls to its top after a new consultation, but not after going back', async () => {
  const { page } = await openApp('/estimates', MEMBER);
  const form = consultationForm(page);
  await see(page, /24시간 내에/);
  // Climbs from the notice to the closest element that scrolls. There has to be one: beyond the
  // root element, `getComputedStyle` would get `null` and throw. The result is a handle, so the
  // later checks look at the same element.
  const list = await page.getByText(/24시간 내에/).evaluateHandle((notice) => {
    let view = notice;
    while (!/auto|scroll/.test(getComputedStyle(view).overflowY)) view = view.parentElement!;
    return view;
  });
  const readOn = () =>
    page.waitForFunction((view) => {
      view.scrollTop = view.scrollHeight;
      // Splitting gives one piece more than there are matches, so more than 8 pieces means at
      // least 8 estimates' worth of this label.
      return view.textContent!.split('매칭 ').length > 8;
    }, list);
  const isAtTop = () => list.evaluate(({ scrollTop }) => scrollTop === 0);
  // Leave the top first. Otherwise the check after the consultation would pass without any
  // scrolling.
  await readOn();

  await press(page, '신차 구매 상담 신청');
  for (const name of [/^기아$/, /^EV6/, /^롱레인지 에어/]) await buttonWith(form, name).first().click();
  await press(form, '다음');
  await form.getByLabel('지역').selectOption('서울');
  await form.getByLabel('이름').fill('길동');
  await sendConsultation(page);
  await page.locator('iframe').waitFor({ state: 'detached' });
  await see(page, /^기아 EV6/);
  await whenLoaded(page);
  assert.ok(await isAtTop());

  await readOn();
  await press(page, '내 차 판매 상담 신청');
  await page.waitForURL(/sell-my-car|web/);
  await page.goBack();
  await see(page, '신차 구매 상담 신청');
  await whenLoaded(page);
  // The opposite of the check above: this time the reader comes back without a new consultation,
  // and the list must not jump to its top.
  assert.ok(!(await isAtTop()));
});

test('a guest who has requested a consultation returns to the same scroll position of a list', async () => {
  const { page, service } = await openApp('/home', VISITOR);
  addManyCafes(service, 70);
  await page.goto(new URL('/community/cafe', page.url()).href);
  await readDownTo(page, '50번째 카페');
  await whenLoaded(page);
  const before = await rowsOf(page);

  await finishConsultationAsGuest(page, 'kavrin-guest-9001');
  await see(page, '기아 스포티지 24년식');
  await press(page, '뒤로 가기');
  await see(page, '50번째 카페');
  await whenLoaded(page);
  assert.deepEqual(await rowsOf(page), before);
});

test('comments appear before the best comments have loaded, and deleting the last one of a page shows the previous page', async () => {
  // Each request for the best comments puts its own `resolve` here and waits. The call further
  // down releases the latest one.
  let answerBest = () => undefined as void;
  const { page, service } = await openApp('/home', {
    ...VISITOR,
    member: 'member12@example.com',
    prepare: async (opened) => {
      await opened.route(/order=best/, async (route) => {
        await new Promise<void>((resolve) => (answerBest = resolve));
        await route.continue();
      });
    },
  });
  replaceCommentsWithMany(service, 1132, 51, 51);
  await page.goto(new URL('/community/13/1132', page.url()).href);
  // The best comments are still held back at this point, so this passes only if the others don't
  // wait for them.
  await see(page, /^1번째 댓글/);
  answerBest();
  await see(page, /^좋아요 5개를 받으면/);

  await press(page, '2페이지');
  await see(page, /^51번째 댓글/);
  await press(page, '댓글 메뉴', '삭제하기');
  // The menu uses the same words, so the search is limited to the dialog.
  await page.getByRole('dialog', { name: '삭제하시겠습니까?' }).getByText('삭제하기').click();
  await see(page, '댓글이 삭제되었습니다.');
  // 51 comments fill one page of 50 and leave a single one on the second. Without it that page no
  // longer exists, and the first has to open.
  await see(page, /^50번째 댓글/);
});
