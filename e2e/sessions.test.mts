import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Frame, Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { waitForHostedPage } from './hostedPage.mts';
import { expireSessionAndPress, signInAgain, submitLogin } from './signIn.mts';
import {
  buttonWith,
  chooseInSheet,
  confirm,
  consultationForm,
  field,
  logOut,
  lookUpPlate,
  enterCafeName,
  openAccountEdit,
  press,
  see,
  selectTab,
  submitPost,
} from './steps.mts';
import { endSessions } from '../service/members';

/**
 * Spread into the login helpers as e-mail address and password. Without these arguments the
 * helpers sign in the member that the texts call 길동.
 */
const SECOND = ['member02@example.com', 'drive123!'] as const;

/**
 * Stops before the last tap, so that the caller decides when the form is sent.
 */
async function fillNewCafe(page: Page): Promise<void> {
  await press(page, '카페 만들기');
  await confirm(page, '카페 만들기');
  await enterCafeName(page, '새벽 세차단');
  await field(page, '카페 소개').fill('쓴 글');
}

/** Screens on which the user writes something: the address, the steps, and what is visible after sending. */
const WRITINGS: [
  name: string,
  address: string,
  write: (page: Page) => Promise<unknown>,
  send: string,
  done: string,
][] = [
  [
    'a comment',
    '/community/13/1132',
    (page) => field(page, '댓글 입력').fill('쓴 글'),
    '댓글 등록',
    '댓글이 작성되었습니다.',
  ],
  [
    'a reply',
    '/community/13/1132',
    async (page) => {
      await press(page, /댓글 달기$/);
      await field(page, '댓글 입력').fill('쓴 글');
    },
    '댓글 등록',
    '댓글이 작성되었습니다.',
  ],
  ['a new cafe', '/community/cafe', fillNewCafe, '카페 만들기', '카페가 만들어졌습니다.'],
  [
    'a changed cafe',
    '/community/cafe',
    async (page) => {
      // Only an existing cafe can be changed, so this row first founds one. The form for changes
      // then stays open and unsent, as in the other rows.
      await fillNewCafe(page);
      await press(page, '카페 만들기');
      await see(page, '활동점수');
      await press(page, '더보기', '수정하기');
      await field(page, '카페 소개').fill('고쳐 쓴 글');
    },
    '수정하기',
    '카페 정보가 수정되었습니다.',
  ],
  [
    'the profile',
    '/mypage',
    async (page) => {
      await openAccountEdit(page);
      await chooseInSheet(page, /거주지역/, '광주');
      await field(page, '이름').fill('쓴 글');
    },
    '수정하기',
    '회원정보가 수정되었습니다.',
  ],
];

for (const [name, address, write, send, done] of WRITINGS) {
  test(`the text of ${name} is still there after the session has expired and a new login`, async () => {
    // The session has to belong to the account that signs in again below. With a different member
    // the app would drop the texts.
    const { page, service } = await openApp(address, { ...MEMBER, member: SECOND[0] });
    await write(page);
    // Reads the values of the visible fields in document order. Comparing the whole list also
    // catches a text that comes back in the wrong field.
    const texts = () =>
      page
        .locator('input:visible, textarea:visible')
        .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));
    const written = await texts();
    // This first attempt is refused and brings up the login. The same button is pressed again
    // after the login, and only then may the message of success appear.
    await expireSessionAndPress(page, service, send);
    await signInAgain(page, ...SECOND);
    assert.deepEqual(await texts(), written);
    await press(page, send);
    await see(page, done);
  });
}

/** Screens on which the user reads: the address, how to scroll down, and the request that the server then refuses. */
const READINGS: [
  name: string,
  address: string,
  goDown: (page: Page) => Promise<Frame | void>,
  meetRefusal: (page: Page) => Promise<unknown>,
  comeBack?: (page: Page) => Promise<unknown>,
][] = [
  [
    'the home',
    '/home',
    (page) => page.getByText('세단 인기 차량 더보기').scrollIntoViewIfNeeded(),
    (page) => selectTab(page, '마이페이지'),
    (page) => selectTab(page, '홈'),
  ],
  [
    'a long list',
    '/myPoint',
    (page) => page.getByText('카브린런 룰렛').last().scrollIntoViewIfNeeded(),
    // When the user returns to the browser tab, the app reloads the points.
    (page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))),
  ],
  [
    'a long post',
    '/community/13/1130',
    (page) => page.getByText('무쏘. 기름 냄새까지 사랑했습니다').scrollIntoViewIfNeeded(),
    async (page) => {
      await field(page, '댓글 입력').fill('저도요');
      await press(page, '댓글 등록');
    },
  ],
  [
    'the editor',
    '/community/write/1/13',
    async (page) => {
      await field(page, '제목').fill('긴 글');
      await field(page, '내용').fill('한 줄\n'.repeat(80));
      // The keys go to the field that was filled last. Typing at the end of 80 lines makes the
      // browser scroll to the cursor, which gives the editor a position to keep.
      await page.keyboard.type('끝');
    },
    (page) => submitPost(page),
  ],
  [
    'a hosted page',
    '/community/topic/all',
    async (page) => {
      const feed = await waitForHostedPage(page, '/new-community/all');
      await feed.locator('.post').nth(9).scrollIntoViewIfNeeded();
      // The feed scrolls inside its own frame, so the test has to measure there and not in the
      // page around it.
      return feed;
    },
    (page) => selectTab(page, '마이페이지'),
    (page) => selectTab(page, '커뮤니티'),
  ],
];

for (const [name, address, goDown, meetRefusal, comeBack] of READINGS) {
  test(`after a login above ${name}, the scroll position is the same`, async () => {
    const { page, service } = await openApp(address, MEMBER);
    const scrolled = (await goDown(page)) ?? page;
    // Finds the element that is scrolled furthest, whichever one the screen uses for scrolling.
    // The handle keeps pointing to this very element, so a rebuilt screen can't pass with a new
    // one at the same position.
    const view = await scrolled.evaluateHandle(() =>
      [...document.querySelectorAll('*')].reduce((one, other) =>
        other.scrollTop > one.scrollTop ? other : one,
      ),
    );
    // Gives `false` instead of a number if the element has left the document, which never equals
    // the position noted before.
    const readPlace = () => view.evaluate(({ isConnected, scrollTop }) => isConnected && scrollTop);
    const place = await readPlace();
    // Position 0 fails here. A screen that hasn't moved would pass the comparison below without
    // proving anything.
    assert.ok(place, 'scrolled');
    endSessions(service);
    await meetRefusal(page);
    await signInAgain(page);
    // Only rows whose refused request came from switching to another tab of the app have to switch
    // back.
    await comeBack?.(page);
    await whenIdle(page);
    assert.equal(await readPlace(), place);
  });
}

test('the consultation form keeps its choices after a login, and after the session has expired', async () => {
  const { page, service } = await openApp('/car/1029', VISITOR);
  await press(page.frameLocator('iframe[title="차량 상세"]'), /상담/);
  const form = consultationForm(page);
  // Reads the checked options of the first step. They are still in the document after `다음`, so
  // they can be compared while the second step is showing.
  const chosen = () =>
    form
      .locator('#conditions :checked')
      .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));
  await form.getByRole('radio', { name: '리스' }).check();
  await see(form, '보증금');
  await form.locator('[name="colors"]').first().check();
  await press(form, '다음');
  await form.getByLabel('지역').selectOption('부산');
  const choices = await chosen();

  await press(form, '로그인');
  await submitLogin(page);
  await form.getByText('길동님').waitFor();
  // The two steps of the form are checked together: the options of the first, and the region
  // chosen in the second.
  assert.deepEqual([await chosen(), await form.getByLabel('지역').inputValue()], [choices, '부산']);

  await form.getByLabel('이름').fill('홍길순');
  // Ends the session after the form is complete but before it is sent, so the refusal hits the
  // request that carries all the data.
  endSessions(service);
  await form.getByRole('checkbox', { name: /동의합니다/ }).check();
  await press(form, '상담 신청하기');
  await submitLogin(page);
  // After the login, the page sends exactly the same request again.
  await press(form, '견적함 보기');
  // The log is in the order of arrival: first the request that was refused, then the one sent
  // after the login.
  const [refused, taken] = service.requests
    .filter(({ url }) => url.pathname === '/consulting/requests')
    .map(({ body }) => body);
  // Without a second request this is undefined. If neither had arrived, both would be undefined
  // and the comparison below would pass.
  assert.ok(taken);
  assert.deepEqual(taken, refused);
  await see(page, '견적함');
});

test('a consultation that was begun as a guest after a logout keeps its choices when another member logs in', async () => {
  const { page } = await openApp('/mypage', MEMBER);
  const form = consultationForm(page);
  await logOut(page);
  await press(page, '구매상담');
  // The anchors keep a brand or model from matching a longer label that merely contains it, and
  // `first` settles what is still ambiguous.
  for (const car of [/^기아$/, /^EV6/, /^롱레인지 에어/]) await buttonWith(form, car).first().click();
  await press(form, '다음');
  await form.getByLabel('지역').selectOption('부산');
  await press(form, '로그인');
  await submitLogin(page, ...SECOND);
  await form.getByText('두아이아빠님').waitFor();
  assert.equal(await form.getByLabel('지역').inputValue(), '부산');
});

const HONG = '길동';

/** Signs in as another member in a second browser tab, without signing out first. */
async function signInElsewhere(page: Page, ...account: [email?: string, password?: string]): Promise<void> {
  // A page of the same context shares cookies and local storage with the first one, as two tabs of
  // a browser do. A new context would be a separate browser.
  const other = await page.context().newPage();
  await other.goto(new URL('/emailLogin', page.url()).href);
  await submitLogin(other, ...account);
  // Closing the tab earlier could cut off the login before it is stored.
  await see(other, '로그인에 성공하였습니다.');
  await other.close();
}

test('a member sees no unsent texts of the previous member', async () => {
  const { page, service } = await openApp('/community/13/1132', MEMBER);
  await field(page, '댓글 입력').fill('길동의 댓글');
  await expireSessionAndPress(page, service, '댓글 등록');
  await submitLogin(page, ...SECOND);
  await see(page, /전기차 충전 예절, 이것만 지키면/);
  assert.equal(await field(page, '댓글 입력').inputValue(), '');

  // Now the roles change: the second member writes, and the first one signs in elsewhere. The open
  // editor has to go, not just its text.
  await page.goto(new URL('/community/write/1/13', page.url()).href);
  await field(page, '제목').fill('두아이아빠의 글');
  await signInElsewhere(page);
  await field(page, '제목').waitFor({ state: 'detached' });
});

test('the back and forward buttons show no data of the previous member', async () => {
  const { page, service } = await openApp('/emailLogin?routeName=CarPlateForm', VISITOR);
  await submitLogin(page);
  await lookUpPlate(page, '34나5678');
  await page.goBack();
  await see(page, /^길동님의/);
  await signInElsewhere(page, ...SECOND);
  await see(page, /^두아이아빠님의/);
  // Forward leads to the result for the plate that the first member looked up. The greeting must
  // still be that of the second member afterwards.
  await page.goForward();
  await whenIdle(page);
  await see(page, /^두아이아빠님의/);
  const asked = service.requests.filter(({ query }) => query.has('licensePlate'));
  // A set, because the first member may ask more than once. A lookup with the second member's
  // token would add an entry, and no lookup at all would leave the set empty, so both fail.
  assert.deepEqual(
    new Set(asked.map(({ headers }) => headers.authorization)),
    new Set(['Bearer kavrin-member-1']),
  );
});

test('a member sees no recent searches of the previous member, also after a reload', async () => {
  const { page } = await openApp('/keywordSearch', MEMBER);
  const open = (address: string) => page.goto(new URL(address, page.url()).href);
  const recent = page.getByText('최근 검색 모델');
  await page.locator('input:focus').fill('쏘렌토');
  await press(page, /쏘렌토/);
  await open('/keywordSearch');
  await recent.waitFor();
  await open('/mypage');
  await logOut(page);
  // Clears what the app holds in memory. Searches that still appear after this could only come
  // from storage.
  await page.reload();
  await press(page, '로그인');
  await submitLogin(page, ...SECOND);
  await page.waitForURL('**/home**');
  await open('/keywordSearch');
  // `count` doesn't wait, and a screen that is still loading has no recent searches either. So
  // wait for the input and for quiet before counting.
  await page.locator('input:focus').waitFor();
  await whenIdle(page);
  assert.equal(await recent.count(), 0);
});

for (const [address, own] of [
  ['/estimates', '매칭 3건'],
  ['/myCarPrice', '42,000km'],
  ['/myPoint', 'HOT글 선정'],
  ['/mypage', HONG],
] as const) {
  test(`${address} loses the data of the previous member when another member logs in in another browser tab`, async () => {
    const { page } = await openApp(address, MEMBER);
    await see(page, own);
    await signInElsewhere(page, ...SECOND);
    // The other member signs in elsewhere and nobody touches this tab, so it has to drop the data
    // by itself.
    await page.getByText(own, { exact: true }).waitFor({ state: 'detached' });
  });
}

test('after the session has expired, a public post can still be read without a new login', async () => {
  const { page } = await openApp('/community/13/1132', {
    ...MEMBER,
    prepare: async (opened) => {
      // Refuses community requests that carry a token and lets those without one through. The post
      // can therefore appear only if the app asks again as a guest.
      await opened.route(/\/v7\/community\//, (route) =>
        route.request().headers().authorization ? route.fulfill({ status: 401 }) : route.continue(),
      );
    },
  });
  await field(page, '이메일을 입력해주세요.').waitFor();
  await press(page, '뒤로 가기');
  await see(page, /전기차 충전 예절, 이것만 지키면/);
});

for (const address of ['/home', '/mypage', '/kavrinRun']) {
  test(`after the session has expired, a login that was closed above ${address} does not open again`, async () => {
    const { page, service } = await openApp(address, MEMBER);
    const opened = page.url();
    // The app is closed when the session expires, so it learns of that only at its next start.
    await page.goto('about:blank');
    endSessions(service);
    await page.goto(opened);
    const email = field(page, '이메일을 입력해주세요.');
    await email.waitFor();
    await press(page, '뒤로 가기');
    // First the login has to be gone, then the screen has to finish loading. A request during that
    // loading could open the login again, which is what the count looks for.
    await email.waitFor({ state: 'detached' });
    await whenLoaded(page);
    assert.equal(await email.count(), 0);
  });
}

test('after a logout in another browser tab, an open cafe stays open without a login', async () => {
  const { page } = await openApp('/forum/bookmark-list', MEMBER);
  await press(page, /^세차하는 사람들/);
  await see(page, '가입완료');
  const other = await page.context().newPage();
  await other.goto(new URL('/home', page.url()).href);
  await logOut(other);
  // The button changes from joined to join, which shows that this tab has learned of the logout.
  // Only then does the missing login mean something.
  await see(page, '가입하기');
  await whenLoaded(page);
  assert.equal(await field(page, '이메일을 입력해주세요.').count(), 0);
});

test('a link with a token has no effect while a member is logged in', async () => {
  // The token in the address stands for a different login than the session. The name on the last
  // screen tells which of them won.
  const { page } = await openApp('/login?token=kakao-member', MEMBER);
  await page.waitForURL('**/home**');
  await selectTab(page, '마이페이지');
  await see(page, HONG);
});
