import assert from 'node:assert/strict';

import { HOME, walk, walkOnAndroid } from './driver/walk';

const SITE = 'http://www.kavrin.localhost:8080';
const ELSEWHERE = 'http://www.elsewhere.localhost:8080';
const linkTo = (address: string) => `kavrin://web/${encodeURIComponent(address)}`;

type Session = { token: string | null };

walk('a page of the service gets the session, but a page of another host does not', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: linkTo(`${SITE}/event/a`) });
  const page = await phone.page();
  const { token } = page.received().at(-1) as Session;
  assert.ok(token);
  assert.equal((await phone.sent('/event/a')).headers.cookie, `token=${token};`);

  await page.followLink('http://www.elsewhere.localhost:8080/');
  assert.equal((page.received().at(-1) as Session).token, null);
});

walkOnAndroid(
  'the back key goes back inside a page, and the messages of the page do not change its addresses',
  async (launch) => {
    const phone = await launch();
    await phone.see(HOME);
    await phone.openLink(linkTo(`${SITE}/ads/hyundai-capital`));
    const page = await phone.page();
    await page.followLink('/ads/hyundai-capital/directEstimate');
    await page.post({ target: 'navigationStateChange' });
    assert.equal(phone.shows('빠른 렌트/리스'), false);

    await phone.pressBack();
    assert.equal(page.url(), page.source.url);
    // This title only appears if the page was opened with exactly this address.
    await phone.see('빠른 렌트/리스');

    await phone.pressBack();
    await phone.see(HOME);
  },
);

walk('an address that only looks like the service sends nothing to another host', async (launch) => {
  // Android and iOS read a different host from this address.
  const phone = await launch({
    member: 'hong@example.com',
    link: linkTo('http://www.kavrin.localhost:8080\\@elsewhere.localhost:8080/x'),
  });
  const page = await phone.page();
  assert.equal(new URL(page.url()).host, 'www.kavrin.localhost:8080');
  const strangers = phone.service.requests.filter(({ headers }) => headers.host?.startsWith('elsewhere'));
  assert.deepEqual(strangers, []);
});

walk('a page of another host shows the host, and its messages have no effect in the app', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: `${linkTo(ELSEWHERE)}/로그인` });
  const page = await phone.page();
  await phone.see(/elsewhere\.localhost:8080$/);
  assert.equal(phone.shows('로그인'), false);
  assert.deepEqual(page.received().at(-1), { token: null, orvikDeviceId: null });

  const commands = [
    { target: 'certificate', eventData: { success: false, message: '비밀번호를 입력하세요' } },
    { target: 'navigateInApp', navTarget: 'Setting' },
    { target: 'call', phone: '0601234567' },
    { target: 'setTitle', title: '로그인' },
  ];
  const sendAll = async (sender?: string) => {
    for (const command of commands) await page.post(command, sender);
  };
  await sendAll();

  // While the next page is loading, the foreign page is still on the screen. So the app must still show its host.
  const release = phone.holdReplies('/event/a');
  await page.followLink(`${SITE}/event/a`);
  await phone.see(/elsewhere\.localhost:8080$/);
  release();
  await phone.see('로그인');

  // The page now belongs to the service. The app must still ignore messages from frames of other hosts, and from the
  // page that was just left.
  await sendAll(`${ELSEWHERE}/frame`);
  assert.equal(phone.shows('본인확인'), false);
  assert.deepEqual(phone.openedOutside, []);

  await page.post(commands[0]!);
  await phone.see('본인확인');
});

walk('after going back, a page has its own title again', async (launch) => {
  const phone = await launch({ link: `${linkTo(`${SITE}/event/a`)}/이벤트` });
  const page = await phone.page();
  await phone.see('이벤트');
  await page.followLink(ELSEWHERE);
  await phone.see(/elsewhere\.localhost:8080$/);
  await phone.tap('뒤로 가기');
  await phone.see('이벤트');
  assert.equal(phone.shows(/elsewhere/), false);
});

walk("a page of another host does not receive the viewed cars from a car's page", async (launch) => {
  const phone = await launch({ link: 'kavrin://car/7' });
  const page = await phone.page();
  const before = page.received();
  assert.ok(before.length > 0);
  await page.followLink(ELSEWHERE);
  await phone.see(/elsewhere\.localhost:8080$/);
  assert.deepEqual(page.received(), before);
  await phone.tap('뒤로 가기');
  assert.match(page.url(), /car-detail\/7/);
  assert.equal(phone.shows(/elsewhere/), false);
});

walk('a link without a valid address opens a screen with a back button', async (launch) => {
  const phone = await launch({ link: 'kavrin://web/nowhere' });
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk('a push to another page does not reload the page below', async (launch) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.openLink(linkTo(`${SITE}/sell-my-car`));
  await phone.page();
  await phone.goToBackground();
  await phone.tapPush({ deeplink: linkTo(`${SITE}/event/a`) });
  assert.equal((await phone.page()).source.url, `${SITE}/event/a`);
  await phone.tap('뒤로 가기');
  assert.match((await phone.page()).source.url, /sell-my-car/);
  assert.equal(phone.requests('/sell-my-car').length, 1);
});

walk('a consultation about the car of a push keeps the one that was begun before', async (launch) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.tap(/^신차 구매 상담/);
  await phone.tap(/^구매상담 신청하고/);
  const begun = await phone.page();
  await begun.post({ target: 'newWindow' });
  await phone.goToBackground();
  await phone.tapPush({ deeplink: 'kavrin://car/1029' });
  const url = '/consulting?id_cargrade=1029';
  await (await phone.page()).post({ target: 'consulting', url });
  await (await phone.page()).post({ target: 'back' });
  const car = await phone.page();
  assert.match(car.source.url, /car-detail/);
  await car.post({ target: 'back' });
  assert.equal((await phone.page()).source.url, begun.source.url);
  assert.equal(phone.requests('consulting-car-popup').length, 1);
});

walk('after a failed load offline, "다시 시도하기" loads the page', async (launch) => {
  for (const link of [linkTo(`${SITE}/event/a`), 'kavrin://community/topic/all']) {
    const phone = await launch({ isOnline: false, link, expectedReports: /Network Error/ });
    await phone.tap('다시 시도하기');
    await phone.see('네트워크 연결 불가');
    await phone.openLink(link);
    await phone.see('다시 시도하기');
    // The phone is online again, but the system has not reported that yet.
    phone.device.isOnline = true;
    await phone.tap('다시 시도하기');
    await phone.page();
  }
});

walk('a page that fails to load shows a message, and loads at the second try', async (launch) => {
  const phone = await launch({ expectedReports: /Network Error/ });
  await phone.see(HOME);
  phone.device.isOnline = false;
  await phone.openLink(linkTo(`${SITE}/event/a`));
  await phone.see('현재 접속이 원활하지 않아요..');
  phone.device.isOnline = true;
  await phone.tap('다시 시도하기');
  assert.equal((await phone.page()).url(), `${SITE}/event/a`);
});

walk('a page whose process the system has ended reloads the same address', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: linkTo(`${SITE}/event/a`) });
  for (const [address, cookie] of [
    [`${SITE}/event/b`, 'token=kavrin-member-1;'],
    [`${ELSEWHERE}/b`, undefined],
  ] as const) {
    await (await phone.page()).followLink(address);
    await phone.goToBackground();
    await (await phone.page()).endProcess();
    const asked = phone.service.requests.length;
    await phone.comeToFront();
    assert.equal((await phone.page()).url(), address);
    const request = phone.service.requests.slice(asked).find(({ url }) => url.pathname.endsWith('/b'));
    assert.equal(request?.headers.cookie, cookie);
  }
});

walk('a page can only open other apps after the user has touched it', async (launch) => {
  const phone = await launch({ link: linkTo(`${SITE}/auth/certification`) });
  const page = await phone.page();
  await page.followLink('tel:15880000');
  assert.deepEqual(phone.openedOutside, []);

  await phone.tap({ type: 'RNCWebView' });
  const links = ['tel:15880000', 'mailto:a@b.example', 'sms:15880000', 'tauthlink://pass?id=1'];
  for (const link of [...links, 'javascript:alert(1)', 'file:///data/a.html']) await page.followLink(link);
  assert.deepEqual(phone.openedOutside, links);
  assert.equal(page.url(), page.source.url);
});

walkOnAndroid('a link to another app shows no error, even if the web view tries it first', async (launch) => {
  const phone = await launch({ link: linkTo(`${SITE}/auth/certification`) });
  const page = await phone.page();
  await phone.tap({ type: 'RNCWebView' });
  await page.followLinkWhileBusy('tauthlink://pass?id=1');
  assert.deepEqual(phone.openedOutside, ['tauthlink://pass?id=1']);
  assert.equal(page.url(), page.source.url);
  assert.equal(phone.shows('다시 시도하기'), false);
  assert.equal((await phone.page()).url(), page.url());
});

walkOnAndroid('a link to an app that is missing opens its fallback page or the store', async (launch) => {
  const openURL = async (url: string) => {
    if (url.startsWith('pass')) throw new Error('No app takes it.');
  };
  const phone = await launch({ link: linkTo(`${SITE}/event/a`), modules: { IntentAndroid: { openURL } } });
  const page = await phone.page();
  await phone.tap({ type: 'RNCWebView' });
  const fallback = `S.browser_fallback_url=${encodeURIComponent(`${SITE}/event/b`)}`;
  await page.followLink(`intent://check?id=1#Intent;scheme=pass;package=kr.pass;${fallback};end`);
  assert.equal(page.url(), `${SITE}/event/b`);
  await page.followLink('intent://check?id=1#Intent;scheme=pass;package=kr.pass;end');
  assert.deepEqual(phone.openedOutside, [
    'pass://check?id=1',
    'pass://check?id=1',
    'market://details?id=kr.pass',
  ]);
});

walk('a new window opens above the page, and gets the session only on the service', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://event?eventId=911' });
  const form = await phone.page();
  for (const [address, cookie] of [
    [`${SITE}/event/terms`, 'token=kavrin-member-1;'],
    [`${ELSEWHERE}/terms`, undefined],
  ] as const) {
    await form.openWindow(address);
    assert.equal((await phone.page()).url(), address);
    assert.equal((await phone.sent('/terms')).headers.cookie, cookie);
    await phone.tap('뒤로 가기');
  }
  assert.deepEqual([form.url(), phone.openedOutside], [(await phone.page()).url(), []]);
});

walkOnAndroid('a hosted page with a form ends above the keyboard', async (launch) => {
  const phone = await launch({ link: 'kavrin://new-car-consulting-landing' });
  await phone.tap('비회원 상담신청');
  await phone.page();
  const bottomOf = async () => {
    const [, top, , height] = phone.renderer.dom.getBoundingClientRect(
      await phone.see({ type: 'RNCWebView' }),
    );
    return top + height;
  };
  const before = await bottomOf();
  const endCoordinates = { screenX: 0, screenY: 510, width: 390, height: 300 };
  await phone.emit('keyboardDidShow', { endCoordinates, duration: 0, easing: 'keyboard' });
  assert.equal(await bottomOf(), before - 300);
  await phone.emit('keyboardDidHide', { endCoordinates: { ...endCoordinates, height: 0 }, duration: 0 });
  assert.equal(await bottomOf(), before);
});

walk('a link from a page to the mobile web opens the screen of the app above the page', async (launch) => {
  const phone = await launch({ link: linkTo(`${SITE}/event/a`) });
  const page = await phone.page();
  await page.followLink('http://m.kavrin.localhost:8080/car/1029');
  assert.match((await phone.page()).url(), /\/car-detail\/1029/);
  assert.equal(page.url(), page.source.url);
});

walk('the result of an identity check is shown when its page is focused again', async (launch) => {
  const phone = await launch({ member: 'new@example.com' });
  await phone.see(HOME);
  await phone.openLink(linkTo(`${SITE}/auth/certification`));
  const page = await phone.page();
  await phone.openLink('kavrin://community/13/1132');
  await phone.see('게시글 메뉴');
  await page.post({ target: 'certificate', eventData: { success: true, message: '확인되었습니다.' } });
  assert.equal(phone.shows('본인확인'), false);
  await phone.tap('뒤로 가기');
  await phone.see('확인되었습니다.');
  await phone.tap('완료');
  await phone.see(HOME);
});

walk('after a page has failed to load offline, the next link opens its own page', async (launch) => {
  for (const [first, next, path] of [
    ['car/1029', 'car/1089', 'car-detail/1089'],
    ['event?eventId=911', 'event?eventId=912', 'eventId=912'],
  ] as const) {
    const phone = await launch({ member: 'hong@example.com' });
    await phone.see(HOME);
    await phone.setOnline(false);
    await phone.openLink(first);
    await phone.see('다시 시도하기');
    await phone.setOnline(true);
    await phone.openLink(next);
    assert.ok((await phone.page()).url().includes(path));
  }
});
