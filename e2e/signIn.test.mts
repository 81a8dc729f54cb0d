/*
 * Follows a login from its trigger to its effects: a hosted page, a link with a token or with
 * account data, a social account, or another browser tab. The tests act on the app's page and then
 * look at three places: the screen, the requests that the service has logged, and the state kept
 * under 'persist:root' in the local storage. Overrides replace single answers of the service for
 * one test. Storage and requests lag behind the screen, so the tests wait for them before they
 * reload, navigate or assert that something is absent.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR, whenLoaded } from './appPage.mts';
import { waitForHostedPage, openHostedPage, openScreenFromPage } from './hostedPage.mts';
import { button, socialLoginOn, submitLogin } from './signIn.mts';
import { createRoute, refuse, answerWithResult } from '../service/http';
import type { LoggedRequest } from '../service/server';

type Options = Parameters<typeof openApp>[1];

/**
 * The options are spread last, so a test can still replace the stored state of a returning visitor
 * with its own.
 */
const open = (address: string, options?: Options) =>
  openApp(address, { stored: RETURNING_VISITOR, ...options });
/** What Kakao's login returns for an account that the service knows already. */
const OFFER = {
  platform: 'KAKAO',
  email: 'driver.kakao@example.com',
  idUser: '29',
  kavrinEmail: 'member29@example.com',
  createdAt: '2023-04-05',
};
const signedIn = (page: Page) => page.getByText('로그인에 성공하였습니다.').waitFor();

// Runs the same path twice. With the override, the app shows the list of logins first, which costs
// one more press; without it, the e-mail login opens directly.
for (const isSocial of [false, true]) {
  test(`a login that a hosted page asks for leads ${isSocial ? 'through the list of logins and ' : ''}through the e-mail login back to the page`, async () => {
    const { page, service } = await open('/tos', { overrides: isSocial ? [socialLoginOn] : [] });
    const addresses: string[] = [];
    // Registered before the first navigation, so that no address of the login is missed. Frames
    // inside the page are left out: only addresses of the app itself are collected.
    page.on('framenavigated', (frame) => frame === page.mainFrame() && addresses.push(frame.url()));
    const url = `http://www.kavrin.localhost:${service.port}/ads/flood-car-request`;
    // The whole address of the hosted page has to fit into one path segment. Encoding turns its
    // slashes into %2F; unencoded, they would split it into further segments and displace the
    // title at the end.
    await page.goto(`http://localhost:${service.port}/web/${encodeURIComponent(url)}/침수차`);
    await page.frameLocator('iframe').getByRole('button', { name: '지원금 신청하기' }).click();
    await button(page, '로그인').click();
    if (isSocial) await button(page, '이메일로 로그인').click();
    await submitLogin(page);

    await signedIn(page);
    // The hosted page is not reloaded. The app only tells it who has signed in.
    const isTold = ({ role, headers }: LoggedRequest) =>
      role === 'web' && headers.authorization === 'Bearer kavrin-member-1';
    await service.waitFor(isTold);
    // A request without a body would make JSON.stringify return undefined, on which includes would
    // throw. The empty string avoids that.
    await service.waitFor(({ body }) => JSON.stringify(body ?? '').includes('airbridge.user.signin'));
    // Filtered only after both waits above, so the reports include the one about the login, which
    // is the likeliest to carry personal data.
    const reports = service.requests.filter(({ role }) => ['device', 'attribution', 'errors'].includes(role));
    // Neither the password nor the member's token may appear in an address or a report. The
    // pattern leaves out the final '!' of the password, so it also matches if that character is
    // encoded.
    assert.doesNotMatch(
      JSON.stringify([addresses, reports.map(({ body }) => body)]),
      /abcd123|kavrin-member/,
    );

    // The reload starts the app from its stored state. Without this wait it could start before the
    // token is written, and the member would be signed out again.
    await page.waitForFunction(() => localStorage.getItem('persist:root')?.includes('kavrin-member-1'));
    await page.reload();
    await waitForHostedPage(page, /flood-car-request$/);
  });
}

test("a login that a car's page asks for returns to the page, also if a link has opened that", async () => {
  const { page, service } = await open('/car/1029', { overrides: [socialLoginOn] });
  // The answer to the check-in turns the social login on. A press before that request could still
  // open the plain e-mail login, where the next button does not exist.
  await service.waitFor(({ url }) => url.pathname.endsWith('check-in'));
  await page.frameLocator('iframe').locator(`[data-message*='"login"']`).first().click();
  await button(page, '이메일로 로그인').click();
  await submitLogin(page);
  await signedIn(page);
  await page.waitForURL(/\/car\/1029/);
  await page.frameLocator('iframe').locator('[data-bookmark]').waitFor();
});

test('a login that the server refuses with the status 301 shows the usual message', async () => {
  const { page } = await open('/emailLogin');
  await submitLogin(page, 'gone@example.com', 'drive123!');
  await page.getByRole('alert').getByText('이메일 또는 비밀번호를 확인해 주세요.').waitFor();
  // Read without waiting, once the alert is visible: after the refusal the same data cannot simply
  // be sent again.
  assert.equal(await button(page, '로그인').isDisabled(), true);
});

test('a login that fails in the server is reported with the status', async () => {
  const failing = createRoute('main', 'POST', 'v7/app/auth/login', () =>
    refuse(500, 'Internal Server Error'),
  );
  const { page, service } = await open('/emailLogin', { overrides: [failing] });
  await submitLogin(page);
  await page.getByText('오류가 발생하였습니다.').waitFor();
  // The status becomes the start of the event's name, so 500 gives '500_login_user_fail'. The cast
  // is needed because a logged body has no known shape, and may be undefined.
  await service.waitFor(
    ({ body }) => (body as { name?: string } | undefined)?.name === '500_login_user_fail',
  );
});

/** Returns everything that the browser has stored during the visit. */
const readKept = (page: Page) =>
  page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie]));

test('a token in the address logs in only after a confirmation', async () => {
  const { page, service } = await open('/login?token=kakao-member');
  const question = page
    .getByRole('alertdialog')
    .getByText(/닉네임이 '노란말풍선'인 계정으로.*다른 사람의 계정일 수 있으니/s);
  await question.waitFor();
  // The token has left the address while the question is still open, so it stays neither in the
  // history entry nor in a copied link, whatever the user answers.
  assert.match(page.url(), /\/login$/);
  await button(page, '취소').click();
  await question.waitFor({ state: 'detached' });
  await whenLoaded(page);
  // Both forms are looked for: the token from the link and the one that a login would return. The
  // wait before gives late writes time to happen; otherwise their absence would prove little.
  assert.doesNotMatch(await readKept(page), /kavrin-member|kakao-member/);
  // After a refusal, not one request may have carried an authorization, not even to fetch the
  // nickname that the question shows.
  assert.ok(!service.requests.some(({ headers }) => headers.authorization));

  await page.goto(new URL('/login?token=kakao-member.2', page.url()).href);
  await question.waitFor();
  await button(page, '로그인').click();
  await signedIn(page);
  await page.waitForURL(/\/home$/);
  await page.goBack();
  // The login that the first link has opened is still there.
  await button(page, '이메일로 로그인').waitFor();
  await whenLoaded(page);
  // Going back must not ask again. A count does not wait, so the screen has to be loaded first, or
  // a question that comes late would be missed.
  assert.equal(await question.count(), 0);
  assert.doesNotMatch(page.url(), /token/);
});

test('a link with the data of an account opens the login or an empty sign-up', async () => {
  // The parameters have the same content that a hosted page may pass to this screen in a later
  // test. Coming from a link they are not accepted, even for a member: the e-mail login opens, and
  // its address no longer holds them.
  const { page } = await open(`/subscribeGuide?${new URLSearchParams(OFFER)}`, {
    member: 'hong@example.com',
  });
  await page.getByLabel('이메일을 입력해주세요.').waitFor();
  await page.waitForURL(/\/emailLogin$/);

  await page.goto(new URL('/signupFirst?platform=KAKAO&email=first.kakao@example.com', page.url()).href);
  const email = page.getByRole('textbox', { name: '이메일', exact: true });
  await email.waitFor();
  // The address from the link must not be filled in, and the field must stay editable. A sign-up
  // with a social account would take the e-mail address from that account.
  assert.equal(await email.inputValue(), '');
  assert.ok(await email.isEditable());
});

test('a refused token disappears from the address, and the social buttons only send events', async () => {
  const { page, service } = await open('/login?token=stale');
  // The token is sent as the query parameter 'nonce'. Waiting for that request makes sure that the
  // address is checked after the token was really tried.
  await service.waitFor(({ query }) => query.get('nonce') === 'stale');
  await page.waitForURL(/\/login$/);
  for (const [label, action] of [
    ['카카오톡으로 계속하기', 'kakao로 가입하기 클릭'],
    ['Apple로 계속하기', 'apple로 가입하기 클릭'],
  ] as const) {
    await button(page, label).click();
    await service.waitFor(({ body }) => JSON.stringify(body ?? '').includes(action));
  }
  // After both presses the app is still on the same screen: their effect ends with the event.
  assert.match(page.url(), /\/login$/);
});

test('a newly linked social account appears in the list of linked accounts', async () => {
  const { page } = await openHostedPage('/event');
  // The same data as in the link above, but now handed over by the hosted page, and here the app
  // shows the account with its date written as 2023.04.05.
  await openScreenFromPage(page, 'Auth', { screen: 'SubscribeGuide', params: OFFER });
  await page.getByText('가입일 : 2023.04.05').waitFor();
  await button(page, '카카오톡으로 연동하기').click();
  await page.getByText('소셜 계정 연동 완료').waitFor();
  // The token of member 29 belongs to the idUser in OFFER. The next step loads the app anew, so
  // the new login has to be stored by then.
  await page.waitForFunction(() => localStorage.getItem('persist:root')?.includes('kavrin-member-29'));
  await page.goto(new URL('/socialConnectionSetting', page.url()).href);
  assert.equal(await page.getByRole('listitem').textContent(), '카카오연결 계정');
});

test('the list of linked accounts starts with Kakao, omits the e-mail account, and marks the main account', async () => {
  // Four entries become two items. KAKAO moves to the front, KAVRIN is dropped, and the two APPLE
  // entries end up as one item that bears the mark '대표'.
  const platformList = [
    { platform: 'APPLE', isSocialOnly: false },
    { platform: 'KAVRIN', isSocialOnly: false },
    { platform: 'KAKAO', isSocialOnly: false },
    { platform: 'APPLE', isSocialOnly: true },
  ];
  const overrides = [
    createRoute('newer', 'GET', 'api/auth/sso/sync/state', () => answerWithResult({ platformList })),
  ];
  const { page } = await open('/socialConnectionSetting', { member: 'hong@example.com', overrides });
  // Reading all texts does not wait for items, and would return an empty list before the answer
  // has arrived.
  await page.getByText('대표').waitFor();
  assert.deepEqual(await page.getByRole('listitem').allTextContents(), [
    '카카오연결 계정',
    'Apple대표연결 계정',
  ]);
});

test('a second browser tab follows a logout and a login, and does not undo them', async () => {
  const { page, service } = await openHostedPage('/sell-my-car', { member: 'hong@example.com' });
  // A page of the same context shares cookies and local storage with the first one, as two tabs of
  // one browser do.
  const second = await page.context().newPage();
  await second.goto(page.url());
  await waitForHostedPage(second, 'token=kavrin-member-1');

  /**
   * Taps a button of the tab bar in the second browser tab, and waits for its event. Returns all events of both browser
   * tabs.
   */
  async function recordAfterTap(tab: string): Promise<string> {
    // A message may cover the tab bar, so don't use a real tap.
    await second.getByLabel(tab, { exact: true }).last().dispatchEvent('click');
    await service.waitFor(
      ({ url, body }) =>
        url.pathname.endsWith('/user-event/logs') && JSON.stringify(body).includes(`"${tab}"`),
    );
    // The state is read after the event has arrived, when this tab has handled the tap. If it had
    // written its old state back over the change from the first tab, that would show here. String
    // turns a missing entry into 'null', so the patterns below can be applied.
    return second.evaluate(() => String(localStorage.getItem('persist:root')));
  }

  await page.goto(page.url().replace('sell-my-car', 'event'));
  await openScreenFromPage(page, 'User', { screen: 'AccountModify' });
  await button(page, '로그아웃').click();
  // Only members see this screen, so the app leaves it.
  await second.waitForURL('**/home**');
  await second.getByLabel('카브린 홈').click();
  // The first tab has logged out. The token must stay away even after the second tab has been used
  // again.
  assert.doesNotMatch(await recordAfterTap('탐색'), /kavrin-member/);

  await page.goto(new URL('/emailLogin', page.url()).href);
  await submitLogin(page);
  // Both tabs read the same storage, so this shows only that the first tab has saved its login.
  // The tap that follows checks that the second tab keeps it.
  await second.waitForFunction(() => localStorage.getItem('persist:root')?.includes('kavrin-member-1'));
  assert.match(await recordAfterTap('커뮤니티'), /kavrin-member-1/);
});
