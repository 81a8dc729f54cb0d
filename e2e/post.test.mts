/*
 * Follows members and guests through reading, commenting, voting and reporting on community posts,
 * with the emphasis on what happens to an unsent comment and to the scroll position when something
 * interrupts them. The tests drive the page by its labels and compare it with the requests that
 * the service has recorded. Failures are staged in two ways: troubled routes change how the
 * service answers, and `page.route` holds or replaces answers in the browser. Order matters in
 * these tests: a listener or a route has to be in place before the step that sends the request,
 * and large data before the post is loaded.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { until } from './patience.mts';
import { submitLogin } from './signIn.mts';
import {
  button,
  field,
  findScroller,
  logOut,
  pickPhotos,
  press,
  see,
  sendComment,
  sendFromOtherDevice,
} from './steps.mts';
import { createTroubledRoute } from './troubles';
import { PHONE } from '../scripts/browser';
import { replaceCommentsWithMany } from '../scripts/largeData';
import { answerWithData, createRoute } from '../service/http';
import { endSessions } from '../service/members';

/**
 * The id 1132 is repeated in the route patterns and in the calls that replace the comments. Change
 * them together.
 */
const POST = '/community/13/1132';
const TITLE = /^전기차 충전 예절/;

const heading = (page: Page, name: RegExp) => page.getByRole('heading', { name });

void test('a member comments with a photo, replies and edits', async () => {
  const { page, service } = await openApp(POST, MEMBER);
  await heading(page, TITLE).waitFor();
  await pickPhotos(page, '사진 첨부', 1);
  await button(page, '사진 삭제').waitFor();
  await sendComment(page, '사진 올립니다', '댓글이 작성되었습니다.');
  await button(page, '댓글 사진 크게 보기').waitFor();
  // A sent comment must leave the field empty, or it could be sent twice.
  assert.equal(await field(page, '댓글 입력').inputValue(), '');

  await page.getByText('사진 올립니다').click();
  await page.getByText('대댓글 작성').waitFor();
  await button(page, '댓글 달기').click();
  // Types without choosing a field first: the keys go to whatever has the focus, so this also
  // checks that the reply button moves the focus to the field.
  await page.keyboard.type('덧붙입니다');
  await button(page, '댓글 등록').click();
  await button(page, '대댓글 1개, 댓글 달기').waitFor();

  await button(page, '댓글 메뉴').click();
  await button(page, '수정하기').click();
  assert.equal(await field(page, '댓글 입력').inputValue(), '덧붙입니다');
  await sendComment(page, '고쳐 씁니다', '댓글이 수정되었습니다.');
  const edit = await service.waitFor(({ method }) => method === 'PUT');
  // Both ends of the pattern are fixed, so an additional key in the request would fail the test.
  // Just the id may vary.
  assert.match(JSON.stringify(edit.body), /^{"comment":"고쳐 씁니다","id_comment_info":\d+}$/);
});

void test('a photo that a guest has added to a comment is still there after the login, and the comment is counted', async () => {
  const { page, service } = await openApp('/community/topic/all', VISITOR);
  // The label itself has no number. Its parent element holds both, so the filters below look for
  // the count there.
  const counter = page.getByLabel('댓글', { exact: true }).locator('..');
  await button(page, '검색').click();
  await page.getByRole('textbox').fill('충전 예절');
  await page.keyboard.press('Enter');
  await page.getByText(TITLE).click();
  await counter.filter({ hasText: '5' }).waitFor();

  await pickPhotos(page, '사진 첨부', 1);
  await submitLogin(page);
  await page.getByLabel('첨부한 사진').waitFor();
  await button(page, '댓글 등록').click();
  await see(page, '댓글이 작성되었습니다.');
  const sent = await service.waitFor(({ method, url }) => method === 'POST' && /comment$/.test(url.pathname));
  // The text is empty: a photo alone is enough for a comment, and the photo picked before the
  // login is the one that is sent.
  assert.match(JSON.stringify(sent.body), /^{"comment":"","id_image":\d+}$/);
  await counter.filter({ hasText: '6' }).waitFor();
  await button(page, '뒤로 가기').click();
  // Back in the search results, the count must have changed too, from 5 to 6, without a reload.
  await page.getByLabel('댓글 6').waitFor();
});

void test("if comments can't be loaded in another order, a message appears, and the order can be chosen again", async () => {
  // The route starts without trouble, so the post opens normally. Requests are refused only
  // between the two assignments to `state.trouble` below.
  const comments = createTroubledRoute('GET v7/community/:type/:id/comment');
  const { page } = await openApp(POST, { ...MEMBER, overrides: [comments.override] });
  const choose = () => press(page, '댓글 정렬: 등록순', '좋아요순');
  await button(page, '게시글 메뉴').waitFor();
  comments.state.trouble = 'is refused';
  await choose();
  await see(page, '서버 오류');
  comments.state.trouble = undefined;
  // This looks for the button by its old label again, so it also checks that the refused choice
  // has not changed the order shown.
  await choose();
  await button(page, '댓글 정렬: 좋아요순').waitFor();
});

void test('an unsent comment is kept for its post and its author only', async () => {
  // The route reads this at each request, so setting it later makes the session seem expired
  // without registering another route. Only posting gets the 401; reading the comments goes on as
  // before.
  let isExpired = false;
  const { page } = await openApp(POST, MEMBER);
  await page.route(/1132\/comment$/, (route) =>
    isExpired && route.request().method() === 'POST' ? route.fulfill({ status: 401 }) : route.continue(),
  );
  const photo = page.getByLabel('첨부한 사진').filter({ visible: true });
  await heading(page, TITLE).waitFor();
  await pickPhotos(page, '사진 첨부', 1);
  await field(page, '댓글 입력').fill('쓰다 만 댓글');
  await photo.waitFor();
  // While the photo is uploading, a loading sign replaces this button.
  await button(page, '댓글 등록').waitFor();

  await page.getByText(/^장모님이/).click();
  await heading(page, /^장모님이/).waitFor();
  // The other post must start with an empty field and no photo, as a draft belongs to one post.
  assert.deepEqual([await photo.count(), await field(page, '댓글 입력').inputValue()], [0, '']);
  await button(page, '뒤로 가기').click();
  await heading(page, TITLE).waitFor();
  await photo.waitFor();
  assert.equal(await field(page, '댓글 입력').inputValue(), '쓰다 만 댓글');

  // The draft has survived moving between posts. After a reload nothing is left in memory, so now
  // it has to come from storage.
  await page.reload();
  await photo.waitFor();
  assert.equal(await field(page, '댓글 입력').inputValue(), '쓰다 만 댓글');

  isExpired = true;
  await button(page, '댓글 등록').click();
  // Logs in with another account than the one that wrote the draft. The same post must then show
  // neither its text nor its photo.
  await submitLogin(page, 'member02@example.com', 'drive123!');
  await heading(page, TITLE).waitFor();
  assert.equal(await field(page, '댓글 입력').inputValue(), '');
  assert.equal(await photo.count(), 0);
});

void test('an unsent comment is still there after its author has logged out and in again', async () => {
  const { page } = await openApp(POST, MEMBER);
  await field(page, '댓글 입력').fill('쓰다 만 댓글');
  await press(page, '뒤로 가기');
  await logOut(page);
  await press(page, '로그인');
  await submitLogin(page);
  await see(page, '로그인에 성공하였습니다.');
  // Loads the post anew instead of reaching it through the app, so the draft can't come from a
  // screen that was still open.
  await page.goto(new URL(POST, page.url()).href);
  await page.waitForFunction(() => document.querySelector('textarea')?.value === '쓰다 만 댓글');
});

void test('the changes of a comment survive a reload', async () => {
  const { page } = await openApp(POST, MEMBER);
  await sendComment(page, '처음 쓴 댓글');
  await page.getByText('처음 쓴 댓글').waitFor();
  await press(page, '댓글 메뉴', '수정하기');
  await field(page, '댓글 입력').fill('처음 쓴 댓글.');
  // Reload in the middle of the edit. The message below must speak of a changed comment: had the
  // page kept the text alone, pressing the button would post a second comment.
  await page.reload();
  await page.waitForFunction(() => document.querySelector('textarea')?.value === '처음 쓴 댓글.');
  await press(page, '댓글 등록');
  await see(page, '댓글이 수정되었습니다.');
  await page.getByText('처음 쓴 댓글.', { exact: true }).waitFor();
});

void test('a comment that was sent in another browser tab is no longer offered as unsent', async () => {
  const { page } = await openApp(POST, MEMBER);
  const text = '두 탭에서 본 댓글';
  const typed = (tab: Page) => field(tab, '댓글 입력');
  await typed(page).fill(text);
  await page.reload();
  // Seeing the text after the reload proves that the draft was stored. Without this step, the
  // empty field at the end could mean that there never was a draft.
  await page.waitForFunction((kept) => document.querySelector('textarea')?.value === kept, text);

  // A page of the same context shares cookies and storage with the first one, like a second tab.
  const other = await page.context().newPage();
  await other.goto(page.url());
  await sendComment(other, text);
  await page.reload();
  await page.getByText(text).waitFor();
  // Let the page settle first. An empty field proves nothing while a draft could still be filled
  // in.
  await whenIdle(page);
  assert.equal(await typed(page).inputValue(), '');
});

void test('a comment whose answer was lost is shown before it is sent again, unless the author has cleared the field', async () => {
  const posting = createTroubledRoute('POST v7/community/:type/:id/comment', 'answer is lost');
  const looking = createTroubledRoute('GET v7.1/user/comments');
  const { page, service } = await openApp(POST, {
    ...MEMBER,
    overrides: [posting.override, looking.override],
  });
  // Counts what reached the service, so a comment whose answer was lost counts as well.
  const count = () =>
    service.requests.filter(({ method, url }) => method === 'POST' && url.pathname.endsWith('1132/comment'))
      .length;
  const write = () => field(page, '댓글 입력').fill('감사합니다');
  await page.route(/1132\/comment$/, async (route) => {
    // From the moment the comment is sent, looking up the author's comments gets no answer either,
    // so the page can't find out whether the comment has arrived. Setting this in the route leaves
    // earlier lookups undisturbed.
    looking.state.trouble = 'never arrives';
    await route.continue();
  });
  await write();
  await press(page, '댓글 등록');
  await see(page, /처리되었는지 확인하지 못했습니다/);
  await page.unrouteAll();
  posting.state.trouble = looking.state.trouble = undefined;

  await page.reload();
  await press(page, '댓글 등록');
  await see(page, /이미 등록된 댓글이 있습니다/);
  await press(page, '확인하기');
  // Still one: the press after the reload led to the existing comment and did not send the text
  // again.
  assert.equal(count(), 1);
  // Clearing the field ends the doubt about the lost comment. The same words typed afterwards
  // count as a new comment and are sent without a question, which makes two requests.
  await field(page, '댓글 입력').fill('');
  await write();
  await press(page, '댓글 등록');
  await see(page, '댓글이 작성되었습니다.');
  assert.equal(count(), 2);
});

void test('after the session has expired, the login opens when a comment is sent, and not while it is typed', async () => {
  const { page, service } = await openApp(POST, MEMBER);
  await whenLoaded(page);
  // The page has finished loading, so it still takes the member for logged in. It learns otherwise
  // from its next request.
  endSessions(service);
  const reading = page.waitForResponse((reply) => reply.url().includes('user/comments'));
  await field(page, '댓글 입력').fill('쓰는 중');
  // Typing sends a request that gets a 401. This has to be certain before the check below, which
  // could otherwise pass because no request had failed yet.
  assert.equal((await reading).status(), 401);
  await whenLoaded(page);
  assert.equal(await field(page, '이메일을 입력해주세요.').count(), 0);
  await press(page, '댓글 등록');
  await submitLogin(page);
  await page.waitForFunction(() => document.querySelector('textarea')?.value === '쓰는 중');
});

// Both cases run the same steps. The deletion presses the same label twice, first in the menu and
// then in the confirmation.
for (const [name, send] of [
  ['comment', (page: Page) => press(page, '댓글 등록')],
  ['deletion', (page: Page) => press(page, '댓글 메뉴', '삭제하기', '삭제하기')],
] as const)
  void test(`a ${name} that fails after the user has left the post shows a message`, async () => {
    const { page } = await openApp('/home', MEMBER);
    await page.goto(new URL(POST, page.url()).href);
    await sendComment(page, '먼저 쓴 댓글');
    await see(page, '먼저 쓴 댓글');
    await whenLoaded(page);
    // A placeholder for the type checker. The function given to a promise runs at once, so after
    // the next line this is the real `resolve`.
    let release = () => undefined as void;
    const answer = new Promise<void>((resolve) => (release = resolve));
    // The optional number covers both requests: a new comment goes to `1132/comment`, a deletion
    // to the same path with the id of the comment. The answer waits until `release` is called. The
    // route is added after loading, so that the first comment and the list get through.
    await page.route(/1132\/comment(\/\d+)?$/, (route) =>
      answer.then(() => route.fulfill({ status: 403, json: { message: '폐쇄된 카페입니다.' } })),
    );
    await field(page, '댓글 입력').fill('다음 댓글');
    await send(page);
    await page.getByLabel('불러오는 중').waitFor();
    await press(page, '뒤로 가기');
    // The post must have left the page before the answer is released, or the test would show an
    // ordinary failure on an open post.
    await heading(page, TITLE).waitFor({ state: 'detached' });
    release();
    // On another screen the message needs to say what it is about, hence the prefix in brackets.
    await see(page, /^\[댓글\] 폐쇄된 카페입니다\.$/);
  });

void test('going back while a report is being sent closes the loading sign, and the late answer changes nothing', async () => {
  const { page } = await openApp(POST, MEMBER);
  await button(page, /장모님이/).click();
  await heading(page, /^장모님이/).waitFor();
  let release = () => undefined as void;
  const answer = new Promise<void>((resolve) => (release = resolve));
  // Holds the report back but lets it through in the end, so the service really accepts it.
  await page.route(/\/report$/, (route) => answer.then(() => route.continue()));
  await press(page, '게시글 메뉴', '콘텐츠 신고', '신고하기');
  await page.getByLabel('불러오는 중').waitFor();
  await press(page, '뒤로 가기');
  await heading(page, /^장모님이/).waitFor({ state: 'detached' });
  assert.equal(await page.getByLabel('불러오는 중').count(), 0);
  release();
  await see(page, '신고 되었습니다.');
  await whenIdle(page);
  // A report that is answered in time leads to the list of the topic, as in the next test. The
  // late answer must not navigate: the reader has already gone back to the first post and stays
  // there.
  await heading(page, TITLE).waitFor();
});

void test('a guest who votes gets the login, returns to the post, and can vote, like and report', async () => {
  const { page, service } = await openApp('/community/12/1016', VISITOR);
  const sent = (ending: string) =>
    service.waitFor(({ url, method }) => method === 'POST' && url.pathname.endsWith(ending));
  await button(page, /투표하기/).click();
  await submitLogin(page);
  await field(page, '댓글 입력').waitFor();
  await button(page, '게시글 메뉴').waitFor();
  // The press before the login has only led to the login. The vote has to be cast again.
  await button(page, /투표하기/).click();
  await button(page, /투표 완료/).waitFor();
  assert.equal((await sent('1016/vs_vote')).status, 200);

  await button(page, /^게시글 좋아요/).click();
  assert.equal((await sent('1016/like')).status, 200);

  await button(page, '게시글 메뉴').click();
  await button(page, '콘텐츠 신고').click();
  await button(page, '신고하기').click();
  assert.equal((await sent('1016/report')).status, 200);
  await page.waitForURL(/community\/topic\/buyConsideration/);
});

void test("the browser's back button leads from a HOT post to the previous post, and restores the title of the page", async () => {
  const { page } = await openApp(POST, VISITOR);
  await button(page, /장모님이/).click();
  await heading(page, /^장모님이/).waitFor();
  await page.goBack();
  await heading(page, TITLE).waitFor();
  // The title must belong to the first post again, although the second one set its own in between.
  await page.waitForFunction(() => /^자유주제 - 전기차 충전 예절.* \| 카브린 커뮤니티$/.test(document.title));

  await button(page, '댓글 알림 켜기').click();
  await page.getByText('카브린 앱을 통해 이 글의 댓글 알림을 받아 볼 수 있습니다.').waitFor();
});

void test('a review without a title opens, and its topic is the title of the page', async () => {
  const review = { id_contents: 1038, type: 41, type_name: '시승후기', title: null, price: 55_520_000 };
  // Replaces the answer for this one post, with `null` as its title. The title of the page then
  // begins with `type_name` instead.
  const answer = createRoute('main', 'GET', 'v7/community/41/1038', () => answerWithData(review));
  const { page } = await openApp('/community/41/1038', { ...VISITOR, overrides: [answer] });
  await see(page, '55,520,000');
  await page.waitForFunction(() => document.title === '시승후기 | 카브린 커뮤니티');
});

void test('a like on the last of many comments keeps the scroll position, and a new comment is scrolled into view', async () => {
  const { page, service } = await openApp('/home', MEMBER);
  // The service exists only once the app is open, so the app starts at `/home`, and the post is
  // loaded after its comments have been replaced.
  replaceCommentsWithMany(service, 1132, 1000, 10);
  await page.goto(new URL(POST, page.url()).href);
  await see(page, /^1번째 댓글/);
  const view = await findScroller(page);
  // Runs again and again: the comments arrive in portions, and each one moves the bottom further
  // down. It ends when the text of the 1000th comment is in the page.
  await page.waitForFunction((scroller) => {
    scroller.scrollTop = scroller.scrollHeight;
    return scroller.textContent.includes('1000번째 댓글');
  }, view);

  const last = page.getByText(/^1000번째 댓글/);
  const place = await last.boundingBox();
  await button(page, '댓글 좋아요').click();
  await button(page, /^댓글 좋아요.*1/).waitFor();
  await service.waitFor(({ method, url }) => method === 'POST' && url.pathname.endsWith('/like'));
  await whenLoaded(page);
  // Waiting for the request and for loading to end matters here, because a list that is drawn
  // again after the like could still shift the comment.
  assert.deepEqual(await last.boundingBox(), place);

  await view.evaluate((scroller) => scroller.scrollTo(0, 0));
  await sendComment(page, '마지막에 씁니다');
  // The screen starts at the top, far from the new comment. A comment that isn't drawn has no box
  // and counts as infinitely far down, so the wait goes on until its top edge is above the lower
  // end of the screen.
  await until(
    async () =>
      ((await page.getByText('마지막에 씁니다').boundingBox())?.y ?? Infinity) < PHONE.viewport.height,
    () => 'The page has not followed the new comment.',
  );
});

void test('after a new comment, its page of the comments opens, in both orders', async () => {
  const { page, service } = await openApp('/home', MEMBER);
  // A page holds 50 comments, so 99 leave one place on the second page. Two comments from the
  // other member make 101, and the member's own is the 102nd. It belongs to the third page,
  // although the page that is open knew of two.
  replaceCommentsWithMany(service, 1132, 99, 99);
  const isOnLast = page.locator('[aria-label="3페이지"][aria-current=page]');
  await page.goto(new URL(POST, page.url()).href);
  await see(page, /^1번째 댓글/);
  // Meanwhile, another member writes comments.
  for (const comment of ['다른 기기에서', '또 하나'])
    await sendFromOtherDevice(service, 'new@example.com', 'POST', '/v7/community/13/1132/comment', {
      comment,
    });
  await sendComment(page, '첫 페이지에서 씁니다');
  await see(page, '첫 페이지에서 씁니다');
  await isOnLast.waitFor();

  await press(page, '댓글 정렬: 등록순', '좋아요순');
  await see(page, /^1번째 댓글/);
  // This is the 103rd comment, so the last page is still the third.
  await sendComment(page, '좋아요순에서 씁니다');
  await see(page, '좋아요순에서 씁니다');
  await isOnLast.waitFor();
});

void test('posts that were opened from each other keep their scroll positions and comment pages', async () => {
  const { page } = await openApp('/community/13/1130', VISITOR);
  const headings = heading(page, /^놓치기 아까운 HOT글/);
  // Posts below the current one can stay in the document. The last visible heading belongs to the
  // post on top, and its grandparent element encloses the rows.
  const hotPosts = headings.filter({ visible: true }).last().locator('../..');
  // Wait until all comments have loaded. Otherwise they could interrupt the animation of the menu.
  await whenLoaded(page);
  // Sets an order and a page that differ from the initial ones, so that the end of the test can
  // tell whether they were kept.
  await press(page, '댓글 정렬: 등록순', '좋아요순', '2페이지');
  await whenLoaded(page);

  const left = [];
  while (left.length < 8) {
    // Picks the buttons 1, 2, 3, 1, 2, 3, 1, 2 in turn and leaves out button 0, so the chain
    // doesn't keep opening the same row.
    const row = hotPosts.getByRole('button').nth(1 + (left.length % 3));
    await row.evaluate((element) => element.scrollIntoView({ block: 'center' }));
    // Measure after scrolling and before the press: this is the place that going back has to
    // restore.
    const post = { address: page.url(), place: await hotPosts.boundingBox() };
    left.push(post);
    await row.click();
    await page.waitForURL(({ href }) => href !== post.address);
    await whenLoaded(page);
  }
  // Makes sure that the way back is a real test: some posts have lost their content and must build
  // it again before they can return to their position.
  assert.ok((await headings.count()) < left.length, 'Those far below still have their content.');

  // The last post left is the first one to return to.
  for (const { address, place } of left.reverse()) {
    await page.goBack();
    await page.waitForURL(address);
    await whenLoaded(page);
    assert.deepEqual(await hotPosts.boundingBox(), place);
  }
  await button(page, '댓글 정렬: 좋아요순').waitFor();
  assert.equal(await button(page, '2페이지').getAttribute('aria-current'), 'page');
});
