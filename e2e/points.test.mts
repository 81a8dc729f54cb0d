/*
 * Checks in a browser, against a locally running service, that points, invitations and draws show
 * their results on the screen. `openApp` supplies the page and, where a test needs it, the
 * service; the steps then work through the Korean labels, and waiting for a text doubles as the
 * check for it. Values carry over from step to step: the prize read from the roulette decides
 * which balance is expected, and the link in the service's reply is the next address to open.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { MEMBER, openApp, VISITOR } from './appPage.mts';
import { until } from './patience.mts';
import { button, submitLogin } from './signIn.mts';
import { see, spinRoulette } from './steps.mts';
import type { Service } from '../service/server';
import { codeSentTo } from '../service/sms';
import type { ShareLinkReply } from '../src/points/types';

/**
 * Calls the service directly from Node, so no cookie or session of the browser goes along. The
 * path is joined after a slash and must not begin with one.
 */
const post = (service: Service, path: string, body: object) =>
  fetch(`http://localhost:${service.port}/${path}`, {
    method: 'POST',
    headers: { 'x-stand-in-host': 'api', 'content-type': 'application/json' },
    body: JSON.stringify(body),
  });

test('a prize of the roulette appears in the balance and in the point history', async () => {
  const { page } = await openApp('/myPoint', MEMBER);
  await see(page, '18,850P');
  await button(page, '룰렛 돌리고 포인트 받기').click();
  await see(page, '18,850');
  const prize = await spinRoulette(page);
  // A prize of 150 gives 19,000 here: the fixed locale sets the commas as the page does, whatever
  // the locale of the machine.
  const balance = (18_850 + prize).toLocaleString('en-US');
  await see(page, `내 포인트 : ${balance} P`);
  await button(page, '확인').click();
  await see(page, '10시에 잊지 않고 카브린런 알려드릴게요!');
  await page.getByRole('switch', { checked: true }).waitFor();

  await button(page, '내역보기').click();
  await see(page, `${balance}P`);
  // The heading, the name of the row and its amount are joined without a gap, so this matches only
  // if the roulette is the first row below the heading. An older roulette row further down can't
  // satisfy it.
  const newest = new RegExp(`적립 ‧ 사용 내역카브린런 룰렛\\+${prize.toLocaleString('en-US')}P`);
  await page.locator('body', { hasText: newest }).waitFor();

  await button(page, '사용하기').click();
  await page.getByText('아메리카노', { exact: true }).click();
  await see(page, '앱에서 상품을 구매할 수 있어요');
});

test('after going back, the point history starts at its top again', async () => {
  // Turn the phone sideways. On an upright phone the loading screen is too short to scroll, and the test would always
  // pass.
  const { page, service } = await openApp('/myPoint', { ...MEMBER, viewport: { width: 844, height: 390 } });
  const banner = button(page, '룰렛 돌리고 포인트 받기');
  // The wheel scrolls whatever lies under the mouse, so the pointer has to be over the page's
  // content first.
  await banner.hover();
  await until(
    async () => {
      await page.mouse.wheel(0, 5000); // Again and again: the list draws its rows while it is scrolled.
      return service.requests.some(({ query }) => query.has('lastId'));
    },
    () => 'The end of the history is never reached.',
  );
  await button(page, '포인트 적립 안내').click();
  await see(page, '카브린런 룰렛 이벤트');
  await button(page, '뒤로 가기').click();
  // If the old scroll position had been kept, the banner would lie above the screen, with a
  // negative top.
  await page.waitForFunction((node) => node!.getBoundingClientRect().top > 0, await banner.elementHandle());
});

test('a guest logs in to share an invitation, and a friend who accepts it gets points for both', async () => {
  const { page, service } = await openApp('/invite', VISITOR);
  await button(page, '로그인 후 초대 링크 보내기').click();
  await submitLogin(page);
  await see(page, '3명');
  await page.reload(); // The button still ignores taps, after the one that led to the login.
  await see(page, '9,000P');
  // Start listening before the press, or a quick reply could be missed.
  const shared = page.waitForResponse(
    (reply) => reply.request().method() === 'POST' && reply.url().endsWith('share/referral'),
  );
  await button(page, '초대 링크 보내기').click();
  const { data } = (await (await shared).json()) as ShareLinkReply;
  await see(page, '링크가 복사되었습니다.');

  // The link leads to another host. The browser has no session there.
  const invitation = page.url();
  await page.goto(data!.link_uri);
  const phone = '01012345678';
  await page.getByLabel('휴대전화 번호를 입력해주세요.').fill(phone);
  await button(page, '인증번호 받기').click();
  await page.getByRole('timer').waitFor();
  await page.getByLabel('인증번호를 입력해주세요').fill(codeSentTo(service, phone));
  await button(page, '인증하기').click();
  await see(page, '인증이 완료되었습니다');
  await page.getByRole('checkbox').click();
  // Records the address on the body instead of opening a window, so that a locator can wait for
  // it. The replacement lives in this document only: it must come after the last page load and
  // before the press.
  await page.evaluate(() => {
    window.open = function (address) {
      document.body.dataset.opened = String(address);
      return null;
    };
  });
  await button(page, '앱에서 포인트 사용하기').click();
  await page.locator('body[data-opened$="/app"]').waitFor({ state: 'attached' });

  const application = { email: 'friend@example.com', password: 'abcd123!', nickname: '새친구', phone };
  const reply = await post(service, 'v7/app/auth/sign-up', application);
  assert.deepEqual(((await reply.json()) as { data: unknown }).data, { is_referral_sign_up: true });
  await page.goto(invitation);
  await see(page, '4명');
  // One more friend, from 3 to 4, raises the sum from 9,000P to 12,000P.
  await see(page, '12,000P');
});

test('a guest logs in from a draw, enters it, and sees a prize in the last result', async () => {
  const { page } = await openApp('/event?eventId=911&eventRound=12', VISITOR);
  const draw = page.frameLocator('iframe[title="이벤트"]');
  await draw.getByRole('button', { name: '로그인하고 응모하기' }).click();
  await submitLogin(page);
  // Without `exact`, the name would also match the button for guests, which contains the same
  // words.
  await draw.getByRole('button', { name: '응모하기', exact: true }).click();
  await see(page, '응모가 완료되었어요. 행운을 빌어요!');
  await draw.getByText('3,128명').waitFor();
  await draw.getByText('13회 경품 미리 보기').click();
  await draw.getByText('친구에게 알려 주기').waitFor();
  await button(page, '뒤로 가기').click();
  await draw.getByText('응모 완료').waitFor();

  await draw.getByRole('button', { name: '11회 당첨 결과' }).click();
  await page.frameLocator('iframe[title="당첨 결과"]').getByText('축하해요, 당첨되셨어요!').waitFor();
  await button(page, '지난 당첨 내역').click();
  await page.frameLocator('iframe[title="지난 당첨 내역"]').getByText('1회 · 아메리카노 40잔').waitFor();
});
