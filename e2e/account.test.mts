import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR, whenIdle } from './appPage.mts';
import { openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { expireSessionAndPress } from './signIn.mts';
import { button, field, press, see } from './steps.mts';
import { holdFirstAnswer } from './troubles';
import { createRoute, refuse, type Route } from '../service/http';
import type { Service } from '../service/server';
import { codeSentTo, lastSmsTo } from '../service/sms';

const MEMBER = 'member02@example.com';
const PHONE = '01000000002';
const GUEST_PHONE = '01000009001';

/**
 * Returns the bodies in the order in which the requests arrived. The path must match exactly and
 * starts with a slash, unlike the paths given to `createRoute`. An empty list means that the app
 * sent no such request.
 */
const bodiesOf = (service: Service, method: string, path: string) =>
  service.requests
    .filter((request) => request.method === method && request.url.pathname === path)
    .map(({ body }) => body);

/**
 * Opens a screen of the app from the hosted page `/event`. That page stays behind the screen,
 * which is why tests that leave the screen wait for an address with `/web/`. Without `member` the
 * visitor is a guest.
 */
async function openScreen(
  stack: string,
  screen: string,
  options: { member?: string; overrides?: Route[] } = {},
) {
  const app = await openHostedPage('/event', options);
  await openScreenFromPage(app.page, stack, { screen });
  return app;
}

async function openAccountEdit(member: string, overrides?: Route[]) {
  const app = await openScreen('User', 'AccountModify', { member, overrides });
  // The label has four digits only when the form shows a year of birth, such as "출생 연도, 1982".
  // Waiting for it keeps tests from typing into a form that has no data yet. A member used here
  // therefore needs a year of birth.
  await app.page.getByRole('button', { name: /^출생 연도, \d{4}/ }).waitFor();
  return app;
}

async function verifyPhone(page: Page, service: Service, phone: string): Promise<void> {
  await field(page, '휴대전화 번호').fill(phone);
  await button(page, '인증번호 전송').click();
  // The countdown, for example "2:59", shows that the code has been requested. Without this wait,
  // `codeSentTo` could look for the message before the service has sent it.
  await see(page, /^[23]:\d\d$/);
  await field(page, '인증번호를 입력해주세요.').fill(codeSentTo(service, phone));
  await button(page, '인증하기').click();
}

async function logIn(page: Page, password: string): Promise<void> {
  await field(page, '이메일을 입력해주세요.').fill(MEMBER);
  await field(page, '비밀번호를 입력해주세요.').fill(password);
  await button(page, '로그인').click();
}

/**
 * Takes the characters after "비밀번호는 " up to the next space from the last message to this number.
 * It throws if there is no message or if its wording differs, so call it after the app has
 * reported that the message was sent.
 */
const temporaryPasswordOf = (service: Service, phone: string) =>
  lastSmsTo(service, phone)!.match(/비밀번호는 (\S+)/)![1]!;

test('a member changes every part of the profile, and logs out', async () => {
  const { page, service } = await openAccountEdit(MEMBER);
  assert.equal(await field(page, '휴대전화 번호').inputValue(), PHONE);

  const ownNickname = await field(page, '닉네임').inputValue();
  for (const [nickname, answer] of [
    ['세아이아빠', '사용 가능한 닉네임입니다.'],
    ['운영자', '사용할 수 없는 단어가 포함되어 있습니다.'],
    ['길동', '이미 사용 중인 닉네임입니다.'],
  ] as const) {
    // The member's own nickname would count as taken, so the app must not check it.
    await field(page, '닉네임').fill(ownNickname);
    // The next two checks expect something to be absent or disabled, and could pass before the app
    // has reacted to the new text. The pattern matches each of the three answers, so one left over
    // from the previous round fails the test.
    await whenIdle(page);
    assert.ok(await button(page, '중복 확인').isDisabled());
    assert.equal(await page.getByText(/닉네임입니다|사용할 수 없는/).count(), 0);
    await field(page, '닉네임').fill(nickname);
    await button(page, '중복 확인').click();
    await see(page, answer);
  }
  await field(page, '닉네임').fill('세아이아빠');
  // Three nicknames were tried, but two requests are expected: the app rejects "운영자" for its
  // forbidden word without asking the service. The member's own nickname causes no request either.
  assert.deepEqual(bodiesOf(service, 'POST', '/v7/app/auth/check-duplicate'), [
    { nickname: '세아이아빠' },
    { nickname: '길동' },
  ]);
  assert.equal(await field(page, '이메일').inputValue(), MEMBER);

  await field(page, '이름').fill('이지수');
  for (const [row, choice] of [
    ['출생 연도, 1982', '1983'],
    ['거주지역, 경기', '광주'],
    ['차량 구매 경험, 1번', '없음'],
  ] as const) {
    // The label contains the present value, so this step also checks what the form loaded. The
    // dialog must be gone before the next round, or the search for a dialog could find the old
    // one.
    await button(page, row).click();
    await page.getByRole('dialog').getByText(choice, { exact: true }).click();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  }
  await page.getByText('여성', { exact: true }).click();
  await verifyPhone(page, service, '01012345678');
  await see(page, '인증이 완료되었습니다.');
  await button(page, '수정하기').click();
  await see(page, '회원정보가 수정되었습니다.');
  // The choices are sent in another form than they are shown: "광주" becomes "광주광역시", and "없음"
  // becomes -1. The comparison is exact, so a second save or an extra field, such as the e-mail
  // address, would fail.
  assert.deepEqual(bodiesOf(service, 'PUT', '/v7/app/user/info'), [
    {
      phone: '01012345678',
      name: '이지수',
      nickname: '세아이아빠',
      birth_date: '1983',
      location: '광주광역시',
      buy_count: -1,
      gender: 'female',
    },
  ]);

  await button(page, '로그아웃').click();
  await page.waitForURL('**/mypage**');
  await button(page, '수정하기').waitFor({ state: 'detached' });
  await see(page, '로그아웃 되었습니다.');
  // Logging out must also sign out the device, with a request of its own. The test waits for it
  // because it may arrive after the message is shown.
  await service.waitFor(({ url }) => url.pathname.endsWith('/device/sign-out'));
});

test('leaving the profile with a verified but unsaved phone number asks for confirmation', async () => {
  const { page, service } = await openAccountEdit(MEMBER);
  await verifyPhone(page, service, '01012345678');
  await see(page, '인증이 완료되었습니다.');
  await button(page, '뒤로 가기').click();
  await see(page, '입력하신 내용이 삭제됩니다.');
});

test('after a failed password change, leaving the unchanged profile asks for no confirmation', async () => {
  // Refuses the new password, so the member comes back to an unchanged profile although the
  // password fields were filled in.
  const refusal = createRoute('main', 'PUT', 'v7/app/user/info/modify/password', () =>
    refuse(400, '바꿀 수 없습니다.'),
  );
  const { page } = await openApp('/mypage', {
    stored: RETURNING_VISITOR,
    member: MEMBER,
    overrides: [refusal],
  });
  await press(page, '설정', '비밀번호 변경');
  await field(page, '기존 비밀번호').fill('drive123!');
  await field(page, '새 비밀번호').fill('fresh456!');
  await field(page, '새 비밀번호 확인').fill('fresh456!');
  await press(page, '비밀번호 재설정 하기');
  await see(page, '바꿀 수 없습니다.');
  await press(page, '뒤로 가기', '회원 정보 수정');
  await page.getByRole('button', { name: /^출생 연도, \d{4}/ }).waitFor();
  await press(page, '뒤로 가기');
  // A question about unsaved changes would keep the form open, and this wait would then run out of
  // time.
  await button(page, '수정하기').waitFor({ state: 'detached' });
});

test('what a member types while the profile is being saved is not lost', async () => {
  const { override, asked, release } = holdFirstAnswer('PUT v7/app/user/info');
  const { page } = await openAccountEdit(MEMBER, [override]);
  await field(page, '닉네임').fill('새이름');
  await button(page, '수정하기').click();
  // The name may be typed only after the request with the nickname has reached the service.
  // Otherwise the name could be saved with it, and the test would prove nothing.
  await asked;
  await field(page, '이름').fill('이지수');
  await press(page, '뒤로 가기', '취소');
  release();
  await see(page, '회원정보가 수정되었습니다.');
  // The answer confirms the nickname alone. The newer name must stay in the field and still count
  // as unsaved, so going back asks for confirmation again.
  assert.equal(await field(page, '이름').inputValue(), '이지수');
  await press(page, '뒤로 가기');
  await see(page, '입력하신 내용이 삭제됩니다.');
});

test('if a profile cannot be saved, the app shows the reason from the server', async () => {
  const { page } = await openAccountEdit(MEMBER);
  // Saves without pressing the button that checks for duplicates, so the refusal comes from the
  // service.
  await field(page, '닉네임').fill('길동');
  await button(page, '수정하기').click();
  await see(page, '이미 사용 중인 닉네임입니다.');
});

test('a logout works without a valid session, and closing the login after an expired session shows no error', async () => {
  const first = await openAccountEdit(MEMBER);
  await expireSessionAndPress(first.page, first.service, '로그아웃');
  await see(first.page, '로그아웃 되었습니다.');
  await first.page.waitForURL('**/mypage**');

  const { page, service } = await openAccountEdit(MEMBER);
  await expireSessionAndPress(page, service, '수정하기');
  await field(page, '이메일을 입력해주세요.').waitFor();
  await button(page, '뒤로 가기').click();
  await page.waitForURL('**/web/**');
  // Gives a late error message time to appear. Counting right after the change of address could
  // miss it.
  await whenIdle(page);
  assert.equal(await page.getByText('오류가 발생하였습니다.').count(), 0);
});

test('the owner of a cafe cannot delete the account, and a logout fails if the server does', async () => {
  const failing = createRoute('main', 'POST', 'v7/app/auth/logout', () => refuse(500, 'down'));
  const { page } = await openAccountEdit('cafe@example.com', [failing]);
  await button(page, '회원탈퇴').click();
  await see(page, /운영중인 카페를 먼저 폐쇄해주세요\./);
  assert.equal(await button(page, '탈퇴하기').count(), 0);
  await button(page, '확인').click();

  await button(page, '로그아웃').click();
  await see(page, '500 서버 오류');
  // The form still shows the member's data, so the failed logout has not signed the member out in
  // the app.
  assert.equal(await field(page, '닉네임').inputValue(), '카페다섯개');
});

test('a logout opens my page, also if the account form was opened from the home', async () => {
  const { page } = await openApp('/home', { member: MEMBER, stored: RETURNING_VISITOR });
  await button(page, '내차팔기').click();
  // The form now lies above the page for selling a car, and my page has not been visited. The
  // logout must open my page itself instead of just going back.
  await openScreenFromPage(page, 'User', { screen: 'AccountModify' }, '/sell-my-car');
  await button(page, '로그아웃').click();
  await see(page, '로그아웃 되었습니다.');
  await page.waitForURL('**/mypage**');
});

test('deleting the account opens my page', async () => {
  const { page, service } = await openAccountEdit(MEMBER);
  await button(page, '회원탈퇴').click();
  await button(page, '취소하기').click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // Cancelling must not delete anything. The dialog is closed by now, and no request to delete the
  // account may have been sent.
  assert.equal(bodiesOf(service, 'DELETE', '/v7/app/user/info').length, 0);

  await button(page, '회원탈퇴').click();
  await button(page, '탈퇴하기').click();
  await page.waitForURL('**/mypage**');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await see(page, '회원 탈퇴가 완료되었습니다.');
  await button(page, '수정하기').waitFor({ state: 'detached' });
});

test('the account form shows an error to a guest, and opens the login if the session has expired', async () => {
  const visitor = await openScreen('User', 'AccountModify');
  await see(visitor.page, '오류가 발생하였습니다.');
  await visitor.page.waitForURL('**/web/**');

  // The service refuses to return the profile with status 401, as it would for an expired session.
  // Unlike the guest above, who sees a general error, this member is asked to log in.
  const expired = createRoute('main', 'GET', 'v7/app/user/info', () => refuse(401, 'expired'));
  const { page } = await openScreen('User', 'AccountModify', { member: MEMBER, overrides: [expired] });
  await button(page, '로그인').waitFor();
  await see(page, '로그인을 해 주세요.');
});

test('a member finds a forgotten ID, gets a temporary password, and sets a new one', async () => {
  const { page, service } = await openApp('/emailLogin', { stored: RETURNING_VISITOR });
  // Collects the addresses from here on for the check at the end, which looks for passwords in
  // them. They are decoded so that escaped characters can't hide one.
  const addresses: string[] = [];
  page.on('framenavigated', (frame) => addresses.push(decodeURIComponent(frame.url())));

  await button(page, '아이디 찾기').click();
  await verifyPhone(page, service, PHONE);
  await see(page, /가입일 : \d{4}\.\d\d\.\d\d/);
  await button(page, '비밀번호 찾기').click();
  assert.equal(await field(page, '이메일').inputValue(), MEMBER);
  assert.equal(await field(page, '휴대전화 번호').isEditable(), false);
  for (const [email, answer] of [
    ['nobody@', '이메일 형식을 확인해주세요.'],
    ['nobody@example.com', '가입되지 않은 이메일입니다.'],
  ] as const) {
    await field(page, '이메일').fill(email);
    await field(page, '이메일').blur();
    await see(page, answer);
  }
  await field(page, '이메일').fill(MEMBER);
  await field(page, '이메일').press('Enter');
  // This enters the phone number again, although the field was locked while it belonged to the
  // account found before. Playwright waits until a field can be edited, so the new address must
  // have unlocked it.
  await verifyPhone(page, service, PHONE);
  await see(page, /임시 비밀번호가 SMS 문자로 발송되었습니다\./);
  await page.waitForURL('**/emailLogin?from=find_password');
  await page.locator('[aria-label="이메일을 입력해주세요."]:focus').waitFor();
  assert.equal(bodiesOf(service, 'POST', '/v7/app/user/info/find/email').length, 1);

  const temporary = temporaryPasswordOf(service, PHONE);
  await logIn(page, temporary);
  await button(page, '변경하기').click();
  // Each row breaks one rule. The temporary password has replaced "drive123!", "short" is too
  // short, and "fresh456!" differs from "short". The confirmation keeps its text after the loop,
  // so below only the other two fields are corrected.
  for (const [name, text, answer] of [
    ['기존 비밀번호', 'drive123!', '현재 비밀번호와 일치하지 않습니다.'],
    ['새 비밀번호', 'short', '영어, 숫자, 특수문자를 조합해 8자리 이상으로 설정해주세요.'],
    ['새 비밀번호 확인', 'fresh456!', /^비밀번호가 일치하지 않습니다/],
  ] as const) {
    await field(page, name).fill(text);
    await field(page, name).press('Enter');
    await see(page, answer);
  }
  await field(page, '기존 비밀번호').fill(temporary);
  await field(page, '새 비밀번호').clear();
  // The password field ignores spaces.
  await field(page, '새 비밀번호').pressSequentially('fresh 456!');
  await button(page, '비밀번호 재설정 하기').click();
  await see(page, /비밀번호가 변경되었습니다\./);
  await page.waitForURL('**/emailLogin');
  await logIn(page, 'fresh456!');
  await see(page, '로그인에 성공하였습니다.');

  // The main service has to receive the passwords, so its requests are left out. Neither password
  // may appear in requests to the other services, in addresses or in the browser's local storage.
  const reports = service.requests.filter(({ role }) => role !== 'main').map(({ body }) => body);
  const told = JSON.stringify([addresses, reports, await page.evaluate(() => ({ ...localStorage }))]);
  for (const secret of [temporary, 'fresh456!']) assert.equal(told.includes(secret), false);
});

for (const [phone, rows, offered] of [
  ['01000000043', 3, ['로그인 하기']],
  ['01000000052', 1, ['카카오톡으로 계속하기']],
] as const) {
  test(`looking up the accounts of ${phone} only offers ${offered}`, async () => {
    const { page, service } = await openApp('/emailLogin', { stored: RETURNING_VISITOR });
    await button(page, '아이디 찾기').click();
    await verifyPhone(page, service, phone);
    await see(page, '카카오 소셜 가입');
    assert.equal(await page.getByRole('listitem').count(), rows);
    // The pattern covers the three kinds of buttons that can be offered, so one button too many
    // fails the comparison as well as a missing one.
    const ways = page.getByRole('button', { name: /로그인 하기|비밀번호 찾기|계속하기/ });
    assert.deepEqual(await ways.allInnerTexts(), offered);
    // The single account was created through Kakao and offers no login by e-mail, so the remaining
    // steps apply to the other number.
    if (rows === 1) return;
    await button(page, '로그인 하기').click();
    assert.equal(await field(page, '이메일을 입력해주세요.').inputValue(), 'linked@example.com');
  });
}

test('a guest who has forgotten the password gets a temporary one and opens the list of estimates', async () => {
  const { page, service } = await openScreen('Guest', 'GuestLogin');
  const password = field(page, '비밀번호를 입력해주세요.');
  await field(page, '휴대전화 번호를 입력해주세요.').fill(GUEST_PHONE);
  await password.pressSequentially('wr ong');
  assert.equal(await password.inputValue(), 'wrong');
  await password.press('Enter');
  await see(page, '비밀번호가 일치하지 않습니다.');
  assert.equal(await button(page, '견적함 보기').isDisabled(), true);

  await button(page, '비밀번호 찾기').click();
  await verifyPhone(page, service, GUEST_PHONE);
  await see(page, /임시 비밀번호가 SMS 문자로 발송되었습니다\./);
  // A guest has no e-mail address to enter: the verified phone number alone is sent, and the
  // temporary password follows.
  assert.deepEqual(bodiesOf(service, 'POST', '/v7/app/auth/reset/password'), [{ phone: GUEST_PHONE }]);
  assert.equal(await page.evaluate(() => localStorage.getItem('isTemporaryPassword')), null);

  await password.fill(temporaryPasswordOf(service, GUEST_PHONE));
  await button(page, '견적함 보기').click();
  await see(page, '비회원 견적함');
  await page.waitForURL('**/estimates/true?from=login_guest');
  await button(page, '뒤로 가기').click();
  // Going back from the estimates must lead to the hosted page where the test began, and not to
  // the guest login again.
  await page.waitForURL('**/web/**');
});

// The code is verified normally, and only the reset after it is refused. The text of the refusal
// must reach the guest unchanged.
test("if a guest's password cannot be reset, the app shows the reason from the server", async () => {
  const refused = createRoute('main', 'POST', 'v7/app/auth/reset/password', () =>
    refuse(404, '내역이 없습니다.'),
  );
  const { page, service } = await openScreen('Guest', 'GuestFindPassword', { overrides: [refused] });
  await verifyPhone(page, service, GUEST_PHONE);
  await see(page, '내역이 없습니다.');
});
