/*
 * Walks through whole journeys in which several features depend on each other: from the search for
 * a car to a consultation, from a review to its replies, from a new cafe to its first post, and
 * from the roulette to the logout. Each journey stays in one page, so a change of member goes
 * through the logout and a new login. What an earlier step creates, such as an estimate, a comment
 * or a number of points, is looked up by a later one. The steps therefore can't be reordered
 * freely.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp } from './appPage.mts';
import { socialLoginOn, submitLogin } from './signIn.mts';
import {
  button,
  carPage,
  chooseInSheet,
  confirm,
  consultationForm,
  field,
  fillLongReview,
  GUEST,
  logOut,
  LONG_TEXT,
  enterCafeName,
  NEWCOMER,
  press,
  calculateForSixtyMonths,
  verifyGuestPhone,
  see,
  sendComment,
  sendConsultation,
  selectTab,
  signUp,
  spinRoulette,
  submitPost,
} from './steps.mts';
import { stored } from './tour.mts';

const BACK = '뒤로 가기';
const HONG = ['hong@example.com', 'abcd123!'] as const;
const NEW = ['new@example.com', 'drive123!'] as const;

/**
 * Starts from a screen that shows the tabs, with nobody signed in, and returns when the home has
 * opened. The callers can select a tab right after it.
 */
async function logIn(page: Page, [email, password]: readonly [string, string]): Promise<void> {
  await selectTab(page, '마이페이지');
  await press(page, '로그인');
  await submitLogin(page, email, password);
  await page.waitForURL('**/home**');
}

/**
 * Finds an SUV, compares it, and calculates its lease. Ends at the second page of the consultation. Returns the monthly
 * payment.
 */
async function findCompareAndPrice(page: Page): Promise<string> {
  await selectTab(page, '탐색');
  await selectTab(page, '조건별 검색');
  await press(page, 'SUV', /모델보기/);
  await page
    .getByRole('button', { name: /\d만원.*%/ })
    .first()
    .click();
  // Keeps the name of the car, because the comparison must lead back to this same car further
  // down.
  const car = await carPage(page).getByRole('heading', { level: 1 }).innerText();
  await press(carPage(page), BACK);

  await selectTab(page, '홈');
  await button(page, '관심 차량').waitFor();
  await press(page.getByRole('listitem'), '차량비교');
  const sheet = page.getByRole('dialog');
  // Each choice in the sheet leads to the next list: the maker, the model, the year and the trim.
  // The year is a pattern because its row has more text after "2024".
  for (const row of ['현대', 'CASPER', /^2024/, '스마트'])
    await sheet.getByText(row, { exact: true }).first().click();
  // The first number depends on which car the search listed first, so any number will do. The
  // second one belongs to the car that was picked in the sheet.
  await page.waitForURL(/\/car-match\/\d+\/1051/);
  await page.getByRole('button', { name: /년식/ }).first().click();
  await carPage(page).getByRole('heading', { level: 1, name: car }).waitFor();

  await press(carPage(page), '견적 계산');
  await calculateForSixtyMonths(page, '리스', /^[\d,]+원$/);
  await press(page, '입력한 조건으로 구매 상담 신청하기');
  await press(consultationForm(page), '다음');
  return car;
}

/**
 * Expects the lease for 60 months that `findCompareAndPrice` calculated. If that calculation
 * changes, this text has to change too.
 */
async function seeDealers(page: Page): Promise<void> {
  await see(page, '리스 (60개월 / 보증금 30%)');
  await see(page, '매칭 딜러 (2)');
  await page
    .getByText(/ \| 아우디 /)
    .filter({ visible: true })
    .first()
    .waitFor();
}

test('a guest finds, compares and calculates a car, signs up, and requests a consultation', async () => {
  const { page, service } = await openApp('/', { stored, overrides: [socialLoginOn] });
  const form = consultationForm(page);
  await findCompareAndPrice(page);
  // The login starts in the middle of the form, and the guest has no account yet. After the
  // sign-up and the login, the same form must be there again.
  await press(form, '로그인');
  await press(page, '이메일로 가입');
  await signUp(page, service);
  await submitLogin(page, NEWCOMER.email, NEWCOMER.password);

  // The form takes the name and phone number from the new account, so only the region is left to
  // choose.
  await form.getByText('미나님, 010-1234-5678 번호로 연락드려요.').waitFor();
  await form.getByLabel('지역').selectOption('서울');
  await sendConsultation(page);
  await seeDealers(page);
  // Loads the app anew, so the list of estimates can't come from the memory of the running page.
  await page.goto(new URL('/mypage', page.url()).href);
  await press(page, /견적함/);
  await seeDealers(page);
});

test('a guest requests a consultation without an account, and finds it again after the guest login', async () => {
  const { page, service } = await openApp('/', { stored });
  const form = consultationForm(page);
  await findCompareAndPrice(page);
  await form.getByLabel('지역').selectOption('부산');
  await form.getByLabel('이름').fill('김손님');
  // The guest login below looks up the request by this number, so both must use `GUEST.phone`.
  await form.getByLabel('휴대전화 번호').fill(GUEST.phone);
  await verifyGuestPhone(page, service);
  await sendConsultation(page);
  await seeDealers(page);

  // Open a file instead of the app before clearing the storage. The running app would store its session again.
  await page.goto(new URL('/favicon.png', page.url()).href);
  // The picture has the same origin as the app, so this empties the app's own storage. The guest
  // then has nothing but the phone number and password.
  await page.evaluate(() => localStorage.clear());
  await page.goto(new URL('/', page.url()).href);
  await selectTab(page, '마이페이지');
  await press(page, '비회원 견적함');
  await field(page, '휴대전화 번호를 입력해주세요.').fill(GUEST.phone);
  await field(page, '비밀번호를 입력해주세요.').fill(GUEST.password);
  await press(page, '견적함 보기');
  await seeDealers(page);
  await press(page, BACK);
  await page.waitForURL('**/mypage');
});

test('the author of a review finds the notification about a comment, and replies', async () => {
  const { page } = await openApp('/', { stored });
  await logIn(page, NEW);
  await selectTab(page, '커뮤니티');
  await chooseInSheet(page, '글쓰기', /오너/);
  await fillLongReview(page, '가격', '유지관리');
  // The review is found again by the start of this text after the other member has logged in.
  await field(page, '총평').fill(`다시 사도 이 차 ${LONG_TEXT}`);
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();
  await press(page, BACK);
  await logOut(page);

  await logIn(page, HONG);
  await press(page, '오너들의 리뷰!');
  // The list of reviews is a hosted page in a frame, so locators on the page itself don't reach
  // its posts.
  await page.frameLocator('iframe').locator('.post', { hasText: 'K5' }).first().click();
  await see(page, /^다시 사도 이 차/);
  await sendComment(page, '연비는 어떤가요?');
  await press(page, BACK);
  await logOut(page);

  await logIn(page, NEW);
  await selectTab(page, '마이페이지');
  // The notification names the author of the comment, so the comment must come from `HONG`.
  await press(page, /길동님이 댓글을 남겼습니다/);
  await page.getByText('연비는 어떤가요?').click();
  await see(page, '대댓글 작성');
  await sendComment(page, '리터당 13km쯤 나와요');
  // The first step back returns to the post, which must already contain the reply. The second one
  // returns to the page where the notification was.
  await press(page, BACK);
  await see(page, '리터당 13km쯤 나와요');
  await press(page, BACK);
  await page.waitForURL('**/mypage**');
});

test('a member creates a cafe, and another member finds it, joins it and writes a post', async () => {
  const { page } = await openApp('/', { stored });
  await logIn(page, NEW);
  await selectTab(page, '커뮤니티');
  await press(page, '카페', '카페 만들기');
  await confirm(page, '카페 만들기');
  await enterCafeName(page, '새벽 세차단');
  await field(page, '카페 소개').fill('해 뜨기 전에 모여요');
  await press(page, '카페 만들기');
  // An empty list of posts shows that the new cafe has opened.
  await see(page, '게시글이 없습니다.');
  await press(page, BACK);
  await logOut(page);

  await logIn(page, HONG);
  await selectTab(page, '커뮤니티');
  await press(page, '카페', '검색');
  // Relies on the search screen to focus its field by itself. The word is the start of the cafe's
  // name above.
  await page.locator('input:focus').fill('새벽');
  await page.keyboard.press('Enter');
  // The order matters: the member opens the cafe, joins it, and then writes.
  await press(page, /새벽 세차단/, /가입/, '글쓰기');
  await field(page, '제목').fill('가입 인사');
  await field(page, '내용').fill('토요일에 뵐게요');
  await submitPost(page);
  await button(page, '게시글 메뉴').waitFor();
  await see(page, '토요일에 뵐게요');
  await press(page, BACK);
  await button(page, /가입 인사/).waitFor();
  await press(page, '더보기');
  // The button for leaving the cafe shows that the member has joined it.
  await button(page, '탈퇴하기').waitFor();
});

test("a member plays the roulette, sees the points, looks up the own car's price and logs out", async () => {
  const { page } = await openApp('/', { stored });
  await press(page, /^카브린런/, '룰렛 돌리기');
  await confirm(page, '로그인하기');
  await submitLogin(page);
  await see(page, '18,850');
  // The points won are added to the balance before the spin, and formatted as the app shows them:
  // a win of 100 would give "18,950".
  const balance = (18_850 + (await spinRoulette(page))).toLocaleString('en-US');
  await press(page, '확인');
  // The user can't leave the screen while the wheel is turning.
  await page.getByRole('button', { name: '룰렛 돌리기', disabled: false }).waitFor();
  await press(page, BACK);
  await selectTab(page, '마이페이지');
  await press(page, new RegExp(`나의 포인트 ${balance}`));
  await see(page, `${balance}P`);
  await see(page, '카브린런 룰렛');

  // Only phones have a button for this screen. In browsers it opens by its link.
  await page.goto(new URL('/myCarPrice', page.url()).href);
  await see(page, '42,000km');
  await page.getByTestId('price-chart').waitFor();
  await press(page, BACK);

  await logOut(page);
  // After the reload, the app can rely only on what it has stored. It must come up for a guest,
  // and the storage must hold no trace of the member.
  await page.reload();
  await button(page, '비회원 견적함').waitFor();
  assert.doesNotMatch(await page.evaluate(() => JSON.stringify(localStorage)), /kavrin-member/);
});
