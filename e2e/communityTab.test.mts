import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, RETURNING_VISITOR, whenLoaded } from './appPage.mts';
import { waitForHostedPage } from './hostedPage.mts';
import {
  button,
  field,
  openAccountEdit,
  press,
  see,
  selectTab,
  submitPost,
  chooseNickname,
} from './steps.mts';
import { findPost, removePost } from '../service/community/posts';
import { createRoute, refuse, type Route } from '../service/http';

async function openFrontPage(overrides?: Route[]) {
  const { page, service } = await openApp('/community/topic/all', {
    member: 'hong@example.com',
    stored: RETURNING_VISITOR,
    overrides,
  });
  return {
    page,
    service,
    feed: await waitForHostedPage(
      page,
      '/new-community/all\\?token=kavrin-member-1&orvik=.+&appVer=.+&os=web$',
    ),
  };
}

test("the community's front page loads more posts, scrolls to its top, changes tabs and opens a post", async () => {
  const { page, feed } = await openFrontPage();
  await feed.locator('.post').last().scrollIntoViewIfNeeded();
  // Counting from zero, this is the 40th post. It has to appear after scrolling to the last one
  // loaded so far.
  await feed.locator('.post').nth(39).waitFor();

  // Runs inside the hosted page, so it scrolls that page and not the app around it.
  await feed.evaluate(() => scrollBy(0, -200));
  await page.getByRole('button', { name: '맨 위로' }).click();
  // Polls, because the way to the top may be animated.
  await feed.waitForFunction(() => scrollY === 0);
  await page.getByRole('button', { name: '글쓰기' }).waitFor();

  await feed.getByRole('tab', { name: '오너리뷰' }).click();
  await feed.getByRole('tab', { name: '오너리뷰', selected: true }).waitFor();
  await feed.locator('.post').first().click();
  await page.waitForURL(/\/community\/11\/\d+/);
});

test("the community's front page shows an edited post, loses a deleted one, and keeps its scroll position", async () => {
  const { page, feed } = await openFrontPage();
  const OWN = '[data-post="1059"]';
  await feed.getByRole('tab', { name: '자유주제' }).click();
  await feed.getByRole('tab', { name: '자유주제', selected: true }).waitFor();
  // Scroll to the end until the member's own post has loaded. Each time, the page loads more posts.
  await feed.waitForFunction((own) => {
    // This function runs in the hosted page and cannot see OWN, which is why the selector is
    // passed in. It is repeated until it returns the post.
    document.querySelector('.more')?.scrollIntoView();
    return document.querySelector(own);
  }, OWN);
  // The post must be in view before the position is noted. Otherwise the click below would scroll
  // to it and spoil the comparison at the end.
  await feed.locator(OWN).scrollIntoViewIfNeeded();
  const place = await feed.evaluate(() => scrollY);

  await feed.locator(OWN).click();
  await press(page, '게시글 메뉴', '수정하기');
  await field(page, '제목').fill('고친 제목');
  await submitPost(page, '수정완료');
  await page.getByRole('heading', { name: '고친 제목' }).waitFor();
  await press(page, '뒤로 가기');
  // Finds the post only once the new title has arrived in the hosted page, then opens it again to
  // delete it.
  await feed.locator(OWN, { hasText: '고친 제목' }).click();
  await press(page, '게시글 메뉴', '삭제하기');
  await page.getByRole('dialog', { name: '삭제하시겠습니까?' }).getByText('삭제하기').click();
  await feed.locator(OWN).waitFor({ state: 'detached' });
  await see(page, '삭제가 완료되었습니다.');
  assert.equal(await feed.evaluate(() => scrollY), place);
});

test("the community's front page shows the new nickname of a member", async () => {
  const { page, feed } = await openFrontPage();
  const writer = feed.locator('[data-post="1143"] .writer');
  await feed.getByRole('tab', { name: '구매고민' }).click();
  // The match must be exact, since the later name 새길동 contains 길동.
  await writer.getByText('길동', { exact: true }).waitFor();
  await selectTab(page, '마이페이지');
  await openAccountEdit(page);
  await chooseNickname(page, '새길동');
  await press(page, '수정하기');
  await see(page, '회원정보가 수정되었습니다.');
  await press(page, '뒤로 가기', '뒤로 가기');
  await selectTab(page, '커뮤니티');
  await writer.getByText('새길동').waitFor();
});

test("the community's front page keeps its scroll position when a new post appears above", async () => {
  const { page, feed } = await openFrontPage();
  await feed.locator('.post').nth(12).scrollIntoViewIfNeeded();
  const place = await feed.evaluate(() => scrollY);
  await press(page, '글쓰기', '자유주제 작성');
  await field(page, '제목').fill('새 글');
  await field(page, '내용').fill('본문');
  await submitPost(page);
  await press(page, '뒤로 가기');
  // Being in the DOM is enough. Scrolling to the new post would destroy the position under test.
  await feed.locator('.post', { hasText: '새 글' }).first().waitFor({ state: 'attached' });
  // Compares the offset from the top, not which post is in view. It polls, as the offset may
  // settle a moment after the post was added.
  await feed.waitForFunction((before) => scrollY === before, place);
});

test('the front page shows a new vote, the search shows a new like, and both lose reported posts', async () => {
  const { page, feed, service } = await openFrontPage();
  // Clears the votes before the post is opened. The member's vote is then the only one, 1 of 1,
  // which gives the 100% expected below.
  Object.assign(findPost(service, 1129)!.vote!, { firstCount: 0, secondCount: 0, votedBy: {} });
  const report = () => press(page, '게시글 메뉴', '콘텐츠 신고', '신고하기');
  await feed.getByRole('tab', { name: '구매고민' }).click();
  const post = feed.locator('[data-post="1129"]');
  await post.click();
  await press(page, /투표하기/);
  await button(page, /투표 완료/).waitFor();
  // The vote must have been processed before the page is left, or the front page could be seen
  // without it.
  await whenLoaded(page);
  await press(page, '뒤로 가기');
  // Checks the result and opens the post again in one click, so that it can be reported.
  await post.getByText('100%').click();
  await report();
  await post.waitFor({ state: 'detached' });

  await press(page, '검색');
  // The selector only matches a field that has the focus, so this also checks that the search
  // focuses its field.
  await page.locator('input:focus').fill('충전 예절');
  await page.keyboard.press('Enter');
  // This member has liked the post before. The app only knows that after the post has loaded.
  await press(page, /충전 예절.* 좋아요 149/, /^게시글 좋아요 취소/, '뒤로 가기', /충전 예절.* 좋아요 148/);
  await report();
  await see(page, '0건');
  await see(page, '검색 결과가 없습니다');
});

test('a post that turns out to be deleted disappears from the search and from the front page', async () => {
  const { page, feed, service } = await openFrontPage();
  const post = findPost(service, 1148)!;
  const listed = feed.locator('.post[data-post="1148"]');
  await listed.waitFor();
  await press(page, '검색');
  await page.locator('input:focus').fill(post.title!);
  await page.keyboard.press('Enter');
  await see(page, '1건');

  // Removed only after the search has listed it, so that the app still offers a post that no
  // longer exists.
  removePost(post);
  await press(page, new RegExp(post.title!));
  await see(page, '삭제 처리된 글입니다.');
  await press(page, '확인');
  await see(page, '0건');
  await see(page, '검색 결과가 없습니다');
  await press(page, '뒤로 가기');
  // Neither list was told directly: opening the post once must clear it from the search and from
  // the front page.
  await listed.waitFor({ state: 'detached' });
});

test('if a tab of the front page cannot be loaded, the previous tab stays, and no overlay blocks the screen', async () => {
  // Only the request for this one tab is refused, so the front page itself loads as usual.
  const { page, feed } = await openFrontPage([
    createRoute('web', 'GET', 'feed/ridarazadi', () => refuse(500, '오류')),
  ]);
  await feed.getByRole('tab', { name: 'zerur' }).click();
  await page.getByText('글을 불러오지 못했어요').waitFor();
  // Playwright does not click a button that something else covers, so a leftover overlay would
  // make this step time out.
  await page.getByRole('button', { name: '글쓰기' }).click();
  await page.getByRole('button', { name: '자유주제 작성' }).waitFor();
  assert.equal(await feed.locator('nav [aria-selected=true]').textContent(), '전체글');
});

test('the search of the community focuses its field, shows pages of results, and remembers the keyword', async () => {
  const { page } = await openFrontPage();
  await page.getByRole('button', { name: '검색', exact: true }).click();
  // One common syllable, so that the results fill more than one page.
  await page.locator('input:focus').fill('차');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: '2페이지' }).click();
  await page.locator('[aria-current=page]', { hasText: '2' }).waitFor();
  await page.getByRole('textbox').click();
  // Without the exact match, other buttons whose names contain this syllable would match too.
  await page.getByRole('button', { name: '차', exact: true }).waitFor();
});
