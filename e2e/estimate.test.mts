/*
 * Tests the price calculator, the consultation form that follows it, and the list of estimates
 * where a request ends up. Members and guests take the same path up to the form, but guests must
 * also verify a phone number, and open their list with that number and a password. Helpers open
 * the calculator, fill in the form or log a guest in, and each waits for a text that shows that
 * its step has worked. The last tests follow a guest's session through reloads, browser tabs and
 * the history.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, VISITOR, whenLoaded } from './appPage.mts';
import { finishConsultationAsGuest } from './hostedPage.mts';
import {
  buttonWith,
  carPage,
  consultationForm,
  field,
  press,
  calculateForSixtyMonths,
  verifyGuestPhone,
  see,
  sendConsultation,
  selectTab,
} from './steps.mts';

const { stored } = VISITOR;

/**
 * Without a member, the app opens for a guest. The text awaited at the end belongs to the
 * calculator, so callers can use its tabs at once.
 */
async function openCalculatorFromCarPage(gradeId: number, member?: string) {
  const app = await openApp(`/car/${gradeId}`, { member, stored });
  await press(carPage(app.page), '견적 계산');
  await see(app.page, '신한카드 할부');
  return app;
}

test('a member calculates an imported car on every tab, and requests a consultation about its lease', async () => {
  const { page } = await openCalculatorFromCarPage(1361, 'hong@example.com');
  await calculateForSixtyMonths(page, '할부', '904,880원');
  await calculateForSixtyMonths(page, '렌트', '995,880원');
  await selectTab(page, '일시불');
  await see(page, '+4,664,540원');
  // The lease comes last because the form takes over the conditions of the current tab. Its price
  // of 954,210 won must appear there again.
  await calculateForSixtyMonths(page, '리스', '954,210원');
  await press(page, '입력한 조건으로 구매 상담 신청하기');

  const form = consultationForm(page);
  await see(form, '954,210원');
  await press(form, '다음');
  await sendConsultation(page);
  await see(page, '리스 (60개월 / 보증금 30%)');
  await see(page, / \| BMW /);

  await press(page, '뒤로 가기');
  await see(page, '견적 계산기');
});

/** Waits until the price calculator has scrolled this far. Returns the position at which its visible part begins. */
const scrollPast = async (page: Page, distance: number) =>
  (
    await page.waitForFunction((wanted) => {
      const bar = [...document.querySelectorAll('[role="tab"]')].find(
        (tab) => tab.textContent === '카드 할부',
      )!;
      let view = bar.parentElement!;
      // Climbs from the tab bar to the nearest ancestor that can scroll vertically. Its upper edge
      // is where the visible part begins.
      while (!/auto|scroll/.test(getComputedStyle(view).overflowY)) view = view.parentElement!;
      const { top } = view.getBoundingClientRect();
      // The distance is how far the bar has moved above that edge. If the edge is at 50 and the
      // bar at -540, it is 590, and 50 is returned. Until the distance is right within one point,
      // the result is false and the waiting goes on.
      return Math.abs(top - bar.getBoundingClientRect().top - wanted) < 1 && top;
    }, distance)
  ).jsonValue();

test('the price calculator scrolls to a new result, including the tabs above it', async () => {
  const { page } = await openApp('/estimate-calculator/1361', { stored });
  await see(page, '견적 계산 결과');
  for (const [tab, distance, result] of [
    ['할부', 590, page.getByRole('tab', { name: '최저 금리' })],
    ['리스', 474, page.getByRole('heading', { name: '견적 계산 결과' })],
  ] as const) {
    await selectTab(page, tab);
    await press(page, `${tab} 견적 계산하기`);
    const top = await scrollPast(page, distance);
    // Other tabs may hold hidden elements with the same name, so only visible ones count.
    const place = await result.filter({ visible: true }).last().boundingBox();
    // The result must begin at or below the upper edge, or the calculator has scrolled too far.
    assert.ok(place!.y >= Number(top), `${tab}: ${place!.y}`);
  }
});

test('a guest calculates a domestic car on every tab, verifies a phone number, and finds the request in the list of estimates', async () => {
  const { page, service } = await openCalculatorFromCarPage(1029);
  await selectTab(page, '할부');
  await press(page, '할부 혜택 계산하기');
  await see(page, '총 대출 이자');
  await selectTab(page, '일시불');
  await see(page, '627,810 원');
  await calculateForSixtyMonths(page, '리스', '514,580원');
  await calculateForSixtyMonths(page, '렌트', '539,010원');
  await page.getByText('파노라마 선루프').click();
  await press(page, '입력한 조건으로 구매 상담 신청하기');

  const form = consultationForm(page);
  await form.getByRole('checkbox', { name: '크리미 화이트 펄' }).check();
  await press(form, '다음');
  await form.getByLabel('지역').selectOption('부산');
  await form.getByLabel('이름').fill('김손님');
  await form.getByLabel('휴대전화 번호').fill('010-1234-5678');
  // The first attempt must be refused, because the number is not verified yet. The form is sent
  // again after the verification.
  await press(form, '상담 신청하기');
  await see(form, '휴대전화 번호를 인증해 주세요.');
  await verifyGuestPhone(page, service);
  await sendConsultation(page);

  for (const text of ['비회원 견적함', '크리미 화이트 펄', '파노라마 선루프 (1,190,000원)', / \| 현대 /])
    await see(page, text);
  await page.waitForURL(/\/estimates\/true/);
  // The guest's access must not remain in the address, where it would be shared along with a
  // copied link.
  assert.doesNotMatch(page.url(), /token|guest-/i);
  // Phones reload a browser tab if they needed its memory meanwhile. The selection must still be there.
  await page.reload();
  await see(page, '크리미 화이트 펄');
});

/** Starts a consultation from the list of estimates, and fills in its form up to the last step. */
async function askForEv6(page: Page): Promise<void> {
  const form = consultationForm(page);
  await press(page, '신차 구매 상담 신청');
  // Brand, model and grade are chosen in this order, as each choice leads to the next list.
  for (const name of [/^기아$/, /^EV6/, /^롱레인지 에어/]) await buttonWith(form, name).first().click();
  await see(form, '773,600원');
  await form.getByRole('radio', { name: '리스' }).check();
  // The price falls from 773,600 to 757,000 won, which shows that the form has switched to the
  // lease.
  await see(form, '757,000원');
  await press(form, '다음');
  await form.getByLabel('지역').selectOption('서울');
  await form.getByLabel('이름').fill('새내기');
}

/**
 * The same number opens the guest's list and verifies the new request, so that the request lands
 * in the list that is already open.
 */
const EARLIER_GUEST = '01000009001';

async function openGuestBox(page: Page): Promise<void> {
  await field(page, '휴대전화 번호를 입력해주세요.').fill(EARLIER_GUEST);
  await field(page, '비밀번호를 입력해주세요.').fill('1234');
  await press(page, '견적함 보기');
  await see(page, '기아 스포티지 24년식');
}

const NO_REQUESTS = '아직 견적 신청 이력이 없습니다.';

test('a consultation that was opened from the list of estimates asks for the car, and returns to the list', async () => {
  const { page } = await openApp('/estimates', { member: 'new@example.com', stored });
  await see(page, NO_REQUESTS);
  await press(page, '신차 구매 상담 신청');
  await press(consultationForm(page), '닫기');
  // The closed form must be gone, or the next step could find the old frame instead of a new one.
  await page.locator('iframe').waitFor({ state: 'detached' });

  await askForEv6(page);
  await sendConsultation(page);
  await see(page, '매칭 딜러 (3)');
  await page.locator('iframe').waitFor({ state: 'detached' });
});

for (const member of ['new@example.com', undefined])
  test(`after a submitted consultation form was closed, the list of estimates shows the request (${member ?? 'a guest'})`, async () => {
    const { page, service } = await openApp(member ? '/estimates' : '/estimates/true', { member, stored });
    const form = consultationForm(page);
    if (member) await see(page, NO_REQUESTS);
    else await openGuestBox(page);
    await askForEv6(page);
    if (!member) {
      await form.getByLabel('휴대전화 번호').fill(EARLIER_GUEST);
      await verifyGuestPhone(page, service, EARLIER_GUEST);
    }
    await form.getByRole('checkbox', { name: /동의합니다/ }).check();
    await press(form, '상담 신청하기');
    await see(form, '상담 신청이 완료됐어요');

    let answer = () => {};
    // Despite its name, this promise is fulfilled when the hold ends. Requests for the list wait
    // for it until answer is called.
    const isHeld = new Promise<void>((resolve) => (answer = resolve));
    await page.route('**/user/car/request/**', (route) => isHeld.then(() => route.continue()));
    await press(form, '닫기');
    await page.getByLabel('불러오는 중').waitFor();
    // The member's list was empty before. While the new one loads, the app must not claim that
    // there are still no requests.
    assert.equal(await page.getByText(NO_REQUESTS).count(), 0);
    answer();
    await see(page, '기아 EV6 24년식');
  });

test('the token of a guest in a link does not open the list of estimates', async () => {
  const { page, service } = await openApp('/estimates/true?tokenFromWebview=kavrin-guest-9002', { stored });
  await see(page, '비회원 상담 신청 확인');
  assert.doesNotMatch(page.url(), /token/i);
  // The token must not merely vanish from the address: no request may have used it either.
  assert.ok(!service.requests.some(({ headers }) => headers.authorization?.includes('guest')));
});

test('the session of a guest lasts until the list of estimates is closed, in all browser tabs', async () => {
  const { page } = await openApp('/estimates/true', { stored });
  // The second browser tab has no address of its own yet, so it needs a complete one.
  const box = new URL('/estimates/true', page.url()).href;
  await openGuestBox(page);
  await press(page, '뒤로 가기');
  await selectTab(page, '마이페이지');
  await press(page, '비회원 견적함');
  // Going back has closed the list and ended the session, so the number and password are needed
  // again. The reload below must not ask for them.
  await openGuestBox(page);
  await page.reload();
  await see(page, '기아 스포티지 24년식');

  const next = await page.context().newPage();
  await next.goto(box);
  await see(next, '기아 스포티지 24년식');
  await press(next, '뒤로 가기');
  await next.waitForURL('**/home*');
  await next.goto(box);
  await see(next, '비회원 상담 신청 확인');
  // The session was ended in the other browser tab. The reload shows that this one has lost it
  // too.
  await page.reload();
  await see(page, '비회원 상담 신청 확인');
});

test('a guest can go back from one list of estimates to another, but not forward to a closed one', async () => {
  const { page } = await openApp('/new-car-consulting-landing', { stored });
  await finishConsultationAsGuest(page, 'kavrin-guest-9002');
  await see(page, '회원가입 후, 해당 견적을 다시 볼 수 있습니다.');
  await finishConsultationAsGuest(page, 'kavrin-guest-9001');
  await see(page, '기아 스포티지 24년식');
  await page.goBack();
  await whenLoaded(page);
  // This is the entry of the first consultation, but it shows the list of the second guest, whose
  // session has replaced the first.
  await see(page, '기아 스포티지 24년식');
  await page.goBack();
  await see(page, /자동차 중개 서비스$/);
  await page.goForward();
  // Going back past both lists has ended the session, so going forward leads to the login.
  await see(page, '비회원 상담 신청 확인');
});
