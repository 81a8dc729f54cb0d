/*
 * Checks that what a user has entered on a hosted page survives a login, both for guests and for
 * members whose session has expired. The rows of `FORMS` and `PAGES` say how to open a page, fill
 * it, send it and recognise success, and three loops turn them into tests. The state of the page
 * is read with `readPage` before the login and compared after it. The tests at the end cover the
 * consultation form of the app itself, a login that is closed, and a login as someone else.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Frame, Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { waitForHostedPage, openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { signInAgain, submitLogin } from './signIn.mts';
import { buttonWith, consultationForm, field, press, see } from './steps.mts';
import { endSessions } from '../service/members';

type Opened = { page: Page; frame: Frame; service: Parameters<typeof endSessions>[0] };
type Visitor = typeof MEMBER | typeof VISITOR;

/**
 * Returns a function, so that a row of the table can name a page without opening it. It is opened
 * when the test runs and passes the visitor.
 */
const at = (address: string, place: string) => async (visitor: Visitor) => {
  const opened = await openApp(address, visitor);
  return { ...opened, frame: await waitForHostedPage(opened.page, place) };
};

/**
 * Like `at`, but for screens that are opened from a hosted page. The event page only serves as the
 * place to start from.
 */
const onRoute = (route: string, params: object, place: string) => async (visitor: Visitor) => {
  const opened = await openHostedPage('/event', visitor);
  await openScreenFromPage(opened.page, route, params);
  return { ...opened, frame: await waitForHostedPage(opened.page, place) };
};

async function openWinterCheck(visitor: Visitor): Promise<Opened> {
  const { page, service } = await openApp('/home', visitor);
  await page
    .getByText(/^겨울 맞이 셀프 점검표/)
    .first()
    .click();
  return { page, service, frame: await waitForHostedPage(page, 'winter-check') };
}

/**
 * The form is on the second page, behind the button on the page of car 7. So the frame returned is
 * that of the consultation.
 */
async function openUsedCar(visitor: Visitor): Promise<Opened> {
  const { page, service, frame } = await onRoute('NonUsedAudiDetail', { id: 7 }, 'detail/7')(visitor);
  await press(frame, '구매 상담 신청하기');
  return { page, service, frame: await waitForHostedPage(page, 'non-used-audi/consulting/7') };
}

async function openFloodPage(visitor: Visitor): Promise<Opened> {
  const { page, service } = await openHostedPage('/ads/flood-car-request', visitor);
  return { page, service, frame: await waitForHostedPage(page, 'flood-car-request') };
}

/**
 * `all` doesn't wait, and returns no boxes if the page hasn't shown them yet. Call this only with
 * a page that has loaded.
 */
const tickAll = async (frame: Frame) => {
  for (const box of await frame.getByRole('checkbox').all()) await box.check();
};

/**
 * A row of the tables below. The loops take it apart by position, so the order matters.
 */
type Form = [
  name: string,
  open: (visitor: Visitor) => Promise<Opened>,
  fill: (frame: Frame) => Promise<unknown>,
  send: string,
  /** Waits until the page or the app confirms that the form was sent. */
  done: (opened: Opened) => Promise<unknown>,
  /** The buttons that lead a guest from the page to the login form. */
  ...goToLogin: string[],
];

/** Forms on pages that look the same to guests and members. */
const FORMS: Form[] = [
  [
    'an event',
    openWinterCheck,
    tickAll,
    '점검 마치고 응모하기',
    ({ page }) => see(page, '응모되었어요. 안전한 겨울 보내세요!'),
    '로그인',
  ],
  [
    'the page on flooded cars',
    openFloodPage,
    (frame) => frame.evaluate(() => scrollTo(0, 40)),
    '지원금 신청하기',
    ({ page }) => see(page, '상담 신청 완료'),
    '로그인',
  ],
  [
    'the cashback',
    onRoute('AutoCashbackConsulting', {}, 'auto-cashback/consulting'),
    (frame) => frame.getByLabel('카드 할부로 낼게요').check(),
    '상담 신청하기',
    ({ page }) => page.getByRole('dialog', { name: '오토캐시백 상담 신청 완료' }).waitFor(),
    '로그인',
  ],
  [
    'a used car',
    openUsedCar,
    (frame) => frame.getByLabel('저녁에 전화 주세요').check(),
    '상담 신청하기',
    ({ page }) => see(page, '신청되었습니다. 곧 연락드릴게요.'),
    '이메일로 로그인',
  ],
];

/**
 * The rows of `FORMS` must come first, because the last loop skips them by their number. The pages
 * added here change for a member, so they are loaded again after a guest's login.
 */
const PAGES: Form[] = [
  ...FORMS,
  [
    'a draw',
    at('/event?eventId=911', 'ads/benefit'),
    (frame) => frame.getByText('경품은 회원 정보의').scrollIntoViewIfNeeded(),
    '응모하기',
    ({ page }) => see(page, '응모가 완료되었어요. 행운을 빌어요!'),
  ],
  [
    "a car's page",
    at('/car/1089', 'car-detail'),
    (frame) => frame.getByText('가격과 할인은 판매 조건에 따라').scrollIntoViewIfNeeded(),
    '관심 차량 담기',
    ({ frame }) => see(frame, '관심 차량에 담았어요.'),
  ],
];

/** Returns the scroll position and the checkboxes of a page. The page would lose both if it were reloaded. */
const readPage = (frame: Frame) =>
  frame.evaluate(() => [scrollY, ...[...document.querySelectorAll('input')].map(({ checked }) => checked)]);

/** Lets the session expire, sends the form, and signs in at the login. After that the page must be as it was before. */
async function goOnAfterEnd({ page, frame, service }: Opened, send: string): Promise<void> {
  // Let the page finish first. If it still moved while loading, the scroll position would differ
  // for another reason than the login.
  await whenLoaded(page);
  const before = await readPage(frame);
  endSessions(service);
  await press(frame, send);
  await signInAgain(page);
  assert.deepEqual(await readPage(frame), before);
  // The first attempt only led to the login, so the form has to be sent again.
  await press(frame, send);
}

for (const [name, open, fill, send, done] of PAGES) {
  test(`after the session has expired on ${name} and a new login, the page is unchanged`, async () => {
    const opened = await open(MEMBER);
    await fill(opened.frame);
    await goOnAfterEnd(opened, send);
    await done(opened);
  });
}

for (const [name, open, fill, send, done, ...goToLogin] of FORMS) {
  test(`a guest who logs in from ${name} finds the page unchanged, also after that session has expired`, async () => {
    const opened = await open(VISITOR);
    const { page, frame } = opened;
    await fill(frame);
    const before = await readPage(frame);
    await press(frame, send);
    await press(page, ...goToLogin);
    await submitLogin(page);
    await see(page, '로그인에 성공하였습니다.');
    assert.deepEqual(await readPage(frame), before);
    // The session from this login ends too, and the same page has to survive a second login.
    await goOnAfterEnd(opened, send);
    await done(opened);
  });
}

for (const [name, open, fill] of PAGES.slice(FORMS.length)) {
  test(`a guest who logs in from ${name} returns to the same scroll position, as a member`, async () => {
    const { page, frame } = await open(VISITOR);
    await fill(frame);
    const [place] = await readPage(frame);
    // At position 0 the comparison below would also succeed on a page that was never scrolled
    // back.
    assert.ok(place, 'scrolled');
    // The first name is on the draw's button for guests, the second on the button of the car's
    // page.
    await press(frame, /로그인하고 응모하기|관심 차량 담기/);
    await submitLogin(page);
    const next = await waitForHostedPage(page, /token=kavrin-member-1/);
    // This is a new frame, which starts at the top. So wait until the app or the page has scrolled
    // it.
    await next.waitForFunction((before) => scrollY === before, place);
  });
}

test('a guest who logs in at the second step of a consultation can go back to the first', async () => {
  const { page } = await openApp('/home', VISITOR);
  await press(page, '구매상담');
  const form = consultationForm(page);
  for (const name of [/^기아$/, /^EV6/, /^롱레인지 에어/]) await buttonWith(form, name).first().click();
  await press(form, '다음', '로그인');
  await submitLogin(page);
  await see(page, '로그인에 성공하였습니다.');
  // The login must not send the guest back to the first step, nor lose the choices made there.
  await see(form, '2 / 2');
  await press(form, '뒤로 가기');
  await see(form, '1 / 2');
});

test('a login from a consultation closes a sign-up that was begun below', async () => {
  const { page } = await openApp('/mypage', VISITOR);
  await press(page, '로그인', '이메일로 가입');
  await field(page, '이메일').fill('mina@example.com');
  await press(page, '구매상담');
  const form = consultationForm(page);
  for (const name of [/^기아$/, /^EV6/, /^롱레인지 에어/]) await buttonWith(form, name).first().click();
  await press(form, '다음', '로그인');
  // The fields of the sign-up below may still be in the document, so only look at visible ones.
  const inFront = (name: string) => page.getByLabel(name).filter({ visible: true });
  await inFront('이메일을 입력해주세요.').fill(MEMBER.member);
  await inFront('비밀번호를 입력해주세요.').fill('abcd123!');
  await page.keyboard.press('Enter');
  await see(page, '로그인에 성공하였습니다.');
  await see(form, '2 / 2');
  // The sign-up has no use after the login. Its field must be gone from the document, not just
  // covered.
  await page.getByLabel('이메일', { exact: true }).waitFor({ state: 'detached' });
});

test('closing the login keeps the form of a hosted page, but a login as another member closes the page', async () => {
  const { page, frame, service } = await openWinterCheck(MEMBER);
  await tickAll(frame);
  await whenLoaded(page);
  const before = await readPage(frame);
  endSessions(service);
  await press(frame, '점검 마치고 응모하기');
  await page.getByLabel('이메일을 입력해주세요.').waitFor();
  await press(page, '뒤로 가기');
  // After the login was closed, the user counts as a guest. So the same button now leads to the
  // notice for guests.
  await press(frame, '점검 마치고 응모하기');
  await see(page, /카브린 회원에게/);
  assert.deepEqual(await readPage(frame), before);

  await press(page, '로그인');
  await submitLogin(page, 'member02@example.com', 'drive123!');
  // What the first member has entered must not be passed on to the second, so the whole page has
  // to go.
  await page.locator('iframe').waitFor({ state: 'detached' });
});
