/*
 * Walks through the two pages of the sign-up as a guest would, with an e-mail address or with a
 * Kakao account, and checks messages, submitted data and events. A common opener starts the app
 * and returns helpers bound to that page and its service, so no test shares state with another.
 * The SMS code is read from the service after it was requested, which fixes the order: send, wait
 * for the timer, type. Certain phone numbers make the service answer in a special way, such as for
 * a deleted account or an earlier guest.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, VISITOR, whenIdle } from './appPage.mts';
import { openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { codeSentTo } from '../service/sms';

/**
 * Distinctive enough to be searched for in all logged requests, where it may appear only in the
 * sign-up and the login.
 */
const PASSWORD = 'secret123!';

/** What Kakao's login returns for a new account. The app gets these data only from that login, never from a link. */
const KAKAO_ACCOUNT = { platform: 'KAKAO', email: 'first.kakao@example.com' };

/**
 * Without an account the app opens at the address itself. With one, the address is that of a
 * hosted page, which then opens the sign-up and passes the account on. That also puts the hosted
 * page below the sign-up in the history.
 */
async function openSignUp(address: string, account?: typeof KAKAO_ACCOUNT) {
  const { page, service } = await (account ? openHostedPage(address, VISITOR) : openApp(address, VISITOR));
  if (account) await openScreenFromPage(page, 'Auth', { screen: 'SignUpFirst', params: account });
  // The option exact applies to names given as strings. A regular expression ignores it, which is
  // why some callers pass one for buttons whose names change with the chosen answer.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  const see = (text: string) => page.getByText(text).waitFor();

  async function sendCode(phone: string): Promise<void> {
    await field('휴대전화 번호').fill(phone);
    await button('인증번호 전송').tap();
  }

  async function verify(phone: string): Promise<void> {
    await sendCode(phone);
    // The timer shows that the code has been sent. Before that, the service might have no code for
    // this number, and the focus would still be elsewhere.
    await page.getByRole('timer').waitFor();
    // The app has moved the focus to the field for the code.
    await page.keyboard.type(codeSentTo(service, phone));
    await page.keyboard.press('Enter');
    await see('인증이 완료되었습니다.');
  }

  async function checkNickname(nickname: string): Promise<void> {
    await field('닉네임').fill(nickname);
    await button('중복 확인').tap();
  }

  async function choose(question: RegExp, answer: string): Promise<void> {
    await button(question).tap();
    await page.getByRole('radio', { name: answer }).tap();
    // The sheet has to be gone before the next step, since it would catch a tap meant for the
    // form.
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  }

  /** Fills in both pages of the sign-up in the shorter form for users of Kakao. */
  async function finishShortForm(phone: string): Promise<void> {
    // This form asks for neither e-mail address, password, name nor year of birth. It ends with
    // the tap on '완료'; what follows depends on the number, so each caller waits for its own
    // outcome.
    await verify(phone);
    await page.getByRole('checkbox', { name: '약관 전체 동의' }).tap();
    await button('다음').tap();
    await checkNickname('카카오친구');
    await choose(/차량 구매 경험/, '2번');
    await button('완료').tap();
  }

  // Waits for the request instead of searching the log once, so it can be called right after the
  // tap that sends it.
  const submitted = async () => (await service.waitFor(({ url }) => url.pathname.endsWith('/sign-up'))).body;

  return {
    page,
    service,
    button,
    field,
    see,
    sendCode,
    verify,
    checkNickname,
    choose,
    finishShortForm,
    submitted,
  };
}

test('a guest signs up, logs in, and reaches the screen that had asked for the login', async () => {
  const { page, service, button, field, see, verify, checkNickname, choose } = await openSignUp(
    '/login?routeName=RewardViewMore',
  );
  await button('이메일로 가입').tap();

  await field('이메일').fill('mina@na');
  await button('mina@naver.com').tap();
  await see('사용 가능한 이메일입니다.');
  await field('비밀번호').fill(PASSWORD);
  await field('비밀번호 확인').fill(PASSWORD);
  await verify('01012345678');
  // Each text is opened and agreed to on its own, instead of with the box for all terms, which
  // other tests use.
  for (const [title, words] of [
    ['서비스 이용 약관', '제1조 (목적)'],
    ['제 3자 제공동의', '개인정보 제3자 제공에 대한 별도 동의'],
  ] as const) {
    await button(`${title} 보기`).tap();
    await see(words);
    await button('동의').tap();
  }
  await button('개인정보의 수집·이용 약관 보기').tap();
  await page.frameLocator('iframe').getByRole('cell', { name: '재가입 제한' }).waitFor();
  await button('동의').tap();
  await button('다음').tap();

  await field('이름').fill('김민아');
  await checkNickname('미나');
  await choose(/출생 연도/, '1994');
  await choose(/차량 구매 경험/, '없음');
  await page.getByText('여성', { exact: true }).tap();
  await button('완료').tap();
  await see('가입이 완료되었습니다.');

  await field('이메일을 입력해주세요.').fill('mina@naver.com');
  await field('비밀번호를 입력해주세요.').fill(PASSWORD);
  await button('로그인').tap();
  // The routeName in the first address is remembered through both the sign-up and the login, and
  // leads here.
  await page.waitForURL('**/reward');

  await service.waitFor(
    ({ role, body }) => role === 'device' && /login_user_click/.test(JSON.stringify(body)),
  );
  // Address and body are searched together, so the password would also be found in a query. The
  // exact list allows one request to sign up and one to log in, and none to the services for
  // events.
  const told = service.requests.filter(({ url, body }) => JSON.stringify([url, body]).includes(PASSWORD));
  assert.deepEqual(
    told.map(({ url }) => url.pathname),
    ['/v7/app/auth/sign-up', '/v7/app/auth/login'],
  );
  // Keeps names with 'signup' or 'sign_up', and leaves out those that also contain 'login'.
  // Entries without a name are dropped before the pattern is applied.
  const events = service.requests
    .filter(({ role }) => role === 'attribution')
    .map(({ body }) => (body as { name?: string } | undefined)?.name)
    .filter((name) => name && /sign_?up/.test(name) && !name.includes('login'));
  // Sorted, because events may arrive in any order. Nothing is removed from the list, so an event
  // sent twice would fail here.
  assert.deepEqual(events.toSorted(), [
    'airbridge.user.signup',
    'mypage_view_signup',
    'sign_up',
    'signup_page1_code_click',
    'signup_page1_next_click',
    'signup_page1_phone_click',
    'signup_page2_birthdate_click',
    'signup_page2_buyexperience_click',
    'signup_page2_gender_click',
    'signup_page2_next_click',
    'signup_page2_nickname_click',
  ]);
});

test('the first page of the sign-up shows errors for the e-mail address, the password and the phone number', async () => {
  const { page, button, field, see, sendCode } = await openSignUp('/signupFirst');
  // The field ignores spaces, but keeps all other letters.
  await field('이메일').pressSequentially('ho ng@example.com');
  assert.equal(await field('이메일').inputValue(), 'hong@example.com');
  // Phones add a space after a suggested word. Browsers hide a space at the end of an e-mail address from the app.
  await field('이메일').clear();
  // Inserts the text at once, as a phone's keyboard does with a suggested word, instead of key by
  // key. The space therefore passes any handling of single keys.
  await page.keyboard.insertText('hong ');
  await page.keyboard.type('@example.com');
  assert.equal(await field('이메일').inputValue(), 'hong@example.com');
  await button('중복 확인').tap();
  await see('이미 사용 중인 이메일입니다.');
  await field('이메일').fill('hong@');
  await field('비밀번호').fill('short');
  await see('이메일 형식을 확인해주세요.');
  await field('비밀번호 확인').fill('other');

  // The server answers with status codes that browsers could treat as redirections.
  await sendCode('01000000052');
  // This number belongs to an existing Kakao account, so a dialog names that account, while the
  // number below only gets a message at the field.
  await page.getByRole('alertdialog', { name: '가입 안내' }).getByText('kakao@example.com').waitFor();
  await button('확인').tap();
  await sendCode('01000000001');
  await see('이미 가입된 휴대전화 번호입니다.');
  // 'short' and 'other' differ, and this message has to be visible beside the one about the phone
  // number.
  await see('비밀번호가 일치하지 않습니다.');
});

test('a new member with a Kakao account takes over the consultations of a guest', async () => {
  const { page, button, field, see, finishShortForm, submitted } = await openSignUp('/event', KAKAO_ACCOUNT);
  await finishShortForm('01000009001');
  // The number 01000009001 has consultations from a guest, so the app asks whether to link them.
  // It shows the number with its middle part masked.
  await see('기존 핸드폰 번호 : 010-****-9001');
  // If the user goes back instead of answering the question, the form is still filled in.
  await page.goBack();
  // The back button closes only the question. If it left the screen instead, the nickname below
  // would be gone.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  assert.equal(await field('닉네임').inputValue(), '카카오친구');
  await button('완료').tap();
  await button('연동하기').tap();
  await button('카카오톡으로 계속하기').waitFor();

  const { email, platform, is_new, id_user_guest } = (await submitted()) as Record<string, unknown>;
  // The guest's id is sent along and is_new is false: the sign-up continues the guest's record
  // instead of starting a new one.
  assert.deepEqual(
    [email, platform, is_new, id_user_guest],
    ['first.kakao@example.com', 'KAKAO', false, 9001],
  );
});

test('the back button does not lead into a finished sign-up', async () => {
  const { page, button, finishShortForm } = await openSignUp('/event', KAKAO_ACCOUNT);
  await finishShortForm('01012345678');
  await page.waitForURL(/\/login/);
  await page.goBack();
  // The entry before the sign-up is the hosted page from which it was opened, so going back has to
  // skip both pages of the form.
  await page.waitForURL(/\/web\//);
  await whenIdle(page);
  // Absence is checked without waiting, so the app must be idle first; a form that came back late
  // would escape the count. The pattern covers the last button of either page.
  assert.equal(await button(/^(다음|완료)$/).count(), 0);
});

test('leaving a sign-up with a verified phone number asks for confirmation', async () => {
  const { page, button, see, verify } = await openSignUp('/signupFirst');
  await verify('01012345678');
  // Goes through the question once for each answer. Waiting until it has gone keeps a second call
  // from finding the old one.
  const leave = async (answer: string) => {
    await button('뒤로 가기').tap();
    await see('입력하신 내용이 삭제됩니다.');
    await button(answer).tap();
    await page.getByRole('alertdialog').waitFor({ state: 'detached' });
  };
  // Cancelling must keep the verified number. The same question then has to appear again, and only
  // '확인' leaves for the home screen.
  await leave('취소');
  await see('인증이 완료되었습니다.');
  await leave('확인');
  await page.waitForURL('**/home**');
});

test('a tap works even if it removes an error message above, which moves the page', async () => {
  const { page, field, see } = await openSignUp('/signupFirst');
  await field('비밀번호').fill('short');
  await field('비밀번호 확인').fill('other');
  await field('비밀번호').fill(PASSWORD);
  await see('비밀번호가 일치하지 않습니다.');
  // Both passwords now agree, but the focus is still in this field. The tap below takes it away,
  // which can remove the message and shift the checkbox between touch and click.
  await field('비밀번호 확인').fill(PASSWORD);
  await page.getByRole('checkbox', { name: '약관 전체 동의' }).tap();
  // The box must be checked after a single tap. Had the shift made the tap miss, this wait would
  // time out.
  await page.getByRole('checkbox', { name: '약관 전체 동의', checked: true }).waitFor();
  await page.getByText('비밀번호가 일치하지 않습니다.').waitFor({ state: 'detached' });
});

test('the phone number of a recently deleted account is refused, and a forbidden nickname is never sent', async () => {
  const { service, button, see, checkNickname, finishShortForm } = await openSignUp('/event', KAKAO_ACCOUNT);
  await finishShortForm('01000000056');
  await see('탈퇴 이력이 있는 번호의 경우, 7일 이후 재가입이 가능합니다.');
  await button('확인').tap();

  await checkNickname('운영자');
  await see('사용할 수 없는 단어가 포함되어 있습니다.');
  // The button stays disabled, so the form cannot be submitted with this name either.
  assert.ok(await button('완료').isDisabled());
  // The body is wrapped in an array because stringify returns undefined for an undefined body, on
  // which includes would throw; wrapped, it gives '[null]'.
  assert.ok(!service.requests.some(({ body }) => JSON.stringify([body]).includes('운영자')));
});

test('after five wrong SMS codes, a new code can be requested', async () => {
  const { page, service, button, field, see, sendCode, verify } = await openSignUp('/signupFirst');
  await sendCode('01012345678');
  await page.getByRole('timer').waitFor();
  // Picks a code that is certainly wrong: '2222' if the real one happens to be '1111', and '1111'
  // otherwise. A fixed code could be right by chance.
  await field('인증번호를 입력해주세요.').fill(
    codeSentTo(service, '01012345678') === '1111' ? '2222' : '1111',
  );
  // The same wrong code is sent five times without changing the field, so repeated codes count as
  // separate attempts.
  for (let count = 0; count < 5; count += 1) await button('인증하기').tap();
  await see('5번 잘못 입력했습니다.');
  // Requests another code for the same number and enters it, which shows that the block ends with
  // a new code.
  await verify('01012345678');
});
