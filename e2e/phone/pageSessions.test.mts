import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { signIn } from './driver/signIn';
import { HOME, walk, walkOnAndroid } from './driver/walk';
import { endSessions } from '../../service/members';

type Told = { token: string | null };

/** Checks that the page was not reloaded. Otherwise it would have lost what the user has typed. */
async function checkPage(phone: Phone, path: string, token: string): Promise<void> {
  const page = await phone.page();
  assert.ok(page.url().includes(path), page.url());
  assert.equal(phone.requests(path, 'GET').length, 1, path);
  assert.equal(
    page.received().findLast((message): message is Told => 'token' in Object(message))?.token,
    token,
  );
}

walk('a guest logs in from the page of an event, and the page is not reloaded', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.tap(/^겨울 맞이 셀프 점검표/);
  await (await phone.page()).post({ target: 'login' });
  await phone.tap('로그인');
  await signIn(phone);
  await checkPage(phone, 'ads/winter-check', 'kavrin-member-1');

  // The page has the token, but asks for the login again. So it has ignored the message. The app reloads it with the
  // token in the request.
  await (await phone.page()).post({ target: 'login' });
  await phone.waitFor(() => phone.requests('ads/winter-check', 'GET').length === 2);
  assert.match((await phone.page()).url(), /token=kavrin-member-1/);
  assert.equal((await phone.sent('ads/winter-check', 'GET')).headers.cookie, 'token=kavrin-member-1;');
});

const EVENT = 'kavrin://web/http%3A%2F%2Fwww.kavrin.localhost%3A8080%2Fevent';
const open = (navTarget: string, navParams: object = {}) => ({
  target: 'navigateInApp',
  navTarget,
  navParams,
});
const toLogin = { stack: 'Auth', params: { screen: 'Login', params: { routeName: 'opener' } } };

/** For each page: how to open it, and the message that it sends when the server has refused its token. */
const PAGES: [path: string, link: string, way: object[], request: object][] = [
  ['car-detail/1089', 'kavrin://car/1089', [], { target: 'login' }],
  ['ads/benefit', 'kavrin://event?eventId=911', [], { target: 'login' }],
  ['cashback/consulting', EVENT, [open('AutoCashbackConsulting')], { target: 'autoCashbackLogin' }],
  [
    'non-used-audi/consulting/7',
    EVENT,
    [open('NonUsedAudiDetail', { id: 7 }), { target: 'consulting', carId: 7 }],
    { target: 'navigation', navigationData: toLogin },
  ],
];

walk('a page whose session has expired asks for a login, and is not reloaded after that', async (launch) => {
  for (const [path, link, way, request] of PAGES) {
    const phone = await launch({ member: 'hong@example.com', link });
    for (const step of way) await (await phone.page()).post(step);
    await phone.waitFor(() => phone.requests(path, 'GET').length > 0);
    endSessions(phone.service);
    await (await phone.page()).post(request);
    await signIn(phone);
    await checkPage(phone, path, 'kavrin-member-1.1');
  }
});

async function openConsultation(phone: Phone) {
  await phone.tap('비회원 상담신청');
  return phone.page();
}

/** Pages that show members something else than guests, and the message with which a guest opens the login there. */
const PAGES_OF_GUESTS: [link: string, request: object, open?: typeof openConsultation][] = [
  ['kavrin://new-car-consulting-landing', { target: 'login' }, openConsultation],
  ['kavrin://car/1089', { target: 'login' }],
  ['kavrin://event?eventId=911', { target: 'loginNow' }],
];

walk('a page that differs for members reloads in the same web view after a login', async (launch) => {
  for (const [link, request, open = (phone: Phone) => phone.page()] of PAGES_OF_GUESTS) {
    const phone = await launch({ link });
    const page = await open(phone);
    await page.pushHistoryEntry();
    await page.post(request);
    await signIn(phone);
    // The page must still be in the same web view. A new one would not have its storage.
    assert.match(page.url(), /[?&]token=kavrin-member-1(&|$)/);
    assert.equal((await phone.page()).url(), page.url());
    assert.equal(phone.shows({ role: 'progressbar' }), false);
  }
});

walk('after a login in a draw, the back button does not lead to the page for guests', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink('kavrin://event?eventId=911');
  const page = await phone.page();
  await page.followLink('/ads/benefit/result');
  await page.post({ target: 'loginNow' });
  await signIn(phone);
  assert.match((await phone.page()).url(), /token=kavrin-member-1/);
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walkOnAndroid(
  'the back key leads through the steps of a consultation, and then closes it',
  async (launch) => {
    const phone = await launch({ link: 'kavrin://new-car-consulting-landing' });
    const page = await openConsultation(phone);
    await page.pushHistoryEntry();
    await page.post({ target: 'login' });
    await signIn(phone);
    await page.pushHistoryEntry();
    await phone.pressBack();
    assert.equal((await phone.page()).url(), page.url());
    await phone.pressBack();
    await phone.see('구매상담 신청하고 견적 받아보기');
  },
);

walk('a push opens a car above a consultation, also if another car is open below', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://car/1029' });
  await (await phone.page()).post({ target: 'consulting', url: '/consulting?id_cargrade=1029' });
  const page = await phone.page();
  await page.post({ target: 'newWindow' });
  await phone.tapPush({ deeplink: 'kavrin://car/1089' });
  const car = await phone.page();
  assert.match(car.url(), /car-detail\/1089/);
  await car.post({ target: 'back' });
  assert.equal((await phone.page()).url(), page.url());
  assert.equal(phone.requests('/consulting', 'GET').length, 1);
});
