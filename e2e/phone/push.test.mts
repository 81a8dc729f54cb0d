/*
 * Drives a phone through pushes that arrive in the background, in the foreground and at launch,
 * and checks which screen opens and what the server is told. Each walk launches a phone of its
 * own, so no state passes from one to the next. Within a walk, order matters: awaiting a text or a
 * request brings the phone to a known state before the next push or tap. Absences and counts are
 * checked only after such a point.
 */
import assert from 'node:assert/strict';

import { HOME, walk } from './driver/walk';

/**
 * The ids come back in what the app sends: `d1` and `m1` form the path `device/d1/message/m1/…`,
 * and `'7'` is the body of the open report. A change here must be repeated in those assertions.
 */
const PUSH = {
  agent: 'orvik',
  deviceId: 'd1',
  messageId: 'm1',
  id_batch_push_info: '7',
  deeplink: 'kavrin://consulting/landing',
};
const ITS_SCREEN = '구매 상담 신청하기';

walk('a push in the background is confirmed to the server, and a tap opens its screen', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.goToBackground();
  await phone.deliverPush(PUSH);
  await phone.sent('device/d1/message/m1/pong');
  // Delivery alone must not count as reading. The check comes after the pong, when the app has
  // surely handled the push, and before the tap.
  assert.deepEqual(phone.requests('m1/read'), []);

  await phone.tapPush(PUSH);
  await phone.see(ITS_SCREEN);
  assert.equal((await phone.sent('device/d1/message/m1/read')).query.get('from'), 'PUSH');
  assert.deepEqual((await phone.sent('notification/fcm/open')).body, { id_batch_push_info: '7' });
});

walk('a push that launches the app opens its screen, and is confirmed once', async (launch) => {
  const phone = await launch({ push: PUSH, stored: { deviceIdFromOrvik: 'd1' } });
  await phone.see(ITS_SCREEN);
  // A second confirmation could follow the first, so the counts below are taken only after three
  // more seconds.
  await phone.wait(3000);
  assert.equal(phone.requests('device/d1/message/m1/read').length, 1);
  assert.equal(phone.requests('notification/fcm/open').length, 1);
});

walk('a push in the foreground shows a notice', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.deliverPush({ notificationStyle: 'toast', toastMessage: '100P가 적립됐어요' });
  await phone.see('100P가 적립됐어요');
  // Nothing is tapped in between, so the notice must go away by itself.
  await phone.seeNo('100P가 적립됐어요');
});

walk('the link of a campaign push opens from every state of the app', async (launch) => {
  const phone = await launch({ campaignPush: PUSH.deeplink });
  await phone.see(ITS_SCREEN);
  assert.match(JSON.stringify(phone.calls('EventInteractor', 'trackEvent')), /deeplink_check_appboy/);

  // The same kind of link is tried at launch, then in the foreground, then in the background.
  await phone.tapCampaignPush('kavrin://emailLogin');
  await phone.see('아이디 찾기');

  await phone.goToBackground();
  await phone.tapCampaignPush('kavrin://invite');
  await phone.see('로그인 후 초대 링크 보내기');
  assert.deepEqual(phone.openedOutside, []);
});

/**
 * Pairs of screens of the same kind: the lower one, the upper one, another link to the same screen, and a text of each.
 */
const LIKES: [beneath: string, above: string, again: string, text: RegExp, textAbove: RegExp][] = [
  [
    'community/13/1130',
    'community/29/1131',
    'community/12/1131/3?from=push',
    /첫 차가 뭐였/,
    /무선충전 패드에/,
  ],
  [
    'estimate-calculator/1361',
    'estimate-calculator/1029',
    'estimate-calculator/1029/lease',
    /5시리즈/,
    /그랜저/,
  ],
  ['forum/101', 'forum/107', 'forum/107?from=push', /세차장 동전/, /카시트 세 개부터/],
  [
    'car-match/1029/1223',
    'car-match/1051/1089',
    'car-match/1051/1089?from=push',
    /롱레인지 에어/,
    /팰리세이드/,
  ],
];

for (const [beneath, above, again, text, textAbove] of LIKES)
  walk(`pushes open ${above} above ${beneath}, and only once`, async (launch) => {
    const phone = await launch();
    await phone.see(HOME);
    await phone.tapPush({ deeplink: `kavrin://${beneath}` });
    await phone.see(text);
    await phone.tapCampaignPush(`kavrin://${above}`);
    await phone.see(textAbove);
    // The third link differs in form but leads to the screen already on top:
    // `community/12/1131/3?from=push` is still post 1131. If it were stacked again, the first step
    // back would show `textAbove` instead of `text`.
    await phone.tapPush({ deeplink: `kavrin://${again}` });
    await phone.see(textAbove);
    await phone.goBack();
    await phone.see(text);
    await phone.goBack();
    await phone.see(HOME);
  });

walk('a screen that a push has opened offline can be reloaded once the phone is online', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', expectedReports: /Network Error/ });
  await phone.see(HOME);
  // The connection is cut before the tap so that the first load fails, and restored before the
  // retry so that the second can succeed.
  const openOnDeadLine = async (path: string) => {
    await phone.setOnline(false);
    await phone.tapPush({ deeplink: `kavrin://${path}` });
    await phone.see('다시 시도하기');
    await phone.setOnline(true);
    await phone.tap('다시 시도하기');
  };
  for (const [path, text] of [
    ['community/13/1132', /전기차 충전 예절/],
    ['myCarPrice', '6개월 후'],
    ['estimates', /^매칭 3건/],
    ['forum/101', /세차장 동전/],
  ] as const) {
    await openOnDeadLine(path);
    await phone.see(text);
  }
  // This screen is a web page, so its address is checked instead of a text.
  await openOnDeadLine('car/1029');
  assert.match((await phone.page()).url(), /car-detail\/1029/);
});

walk('a push opens a car above another one', async (launch) => {
  const phone = await launch({ push: { deeplink: 'kavrin://car/1029' } });
  await phone.page();
  await phone.tapPush({ deeplink: 'kavrin://car/1089' });
  const car = await phone.page();
  assert.match(car.url(), /car-detail\/1089/);
  // The page itself asks to go back, and the first car must still lie beneath it.
  await car.post({ target: 'back' });
  assert.match((await phone.page()).url(), /car-detail\/1029/);
});

walk('a push asks for confirmation before it closes a sign-up', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink('signupFirst');
  await phone.type('example@kavrin.com', 'mina@example.com');
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.see('입력하신 내용이 삭제됩니다.');
  await phone.tap('취소');
  // Cancelling keeps the typed address, and the next push must ask again.
  assert.equal(phone.findAll('example@kavrin.com').at(-1)?.props.text, 'mina@example.com');
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.tap('확인');
  await phone.see(HOME);
});

for (const [alert, link, path, method, on, off, confirmation] of [
  [
    'the price',
    'kavrin://myCarPrice',
    'settings/notifications',
    'PATCH',
    /다음달 시세 알림 받기/,
    /시세 알림 해지하기/,
    '다음달 시세 알림이 설정되었습니다',
  ],
  [
    'the comment',
    'kavrin://community/13/1149',
    '1149/push',
    'POST',
    '댓글 알림 켜기',
    '댓글 알림 끄기',
    '이 글의 댓글 업데이트 알림을 받습니다.',
  ],
] as const) {
  walk(`${alert} alert asks for the permission for notifications first`, async (launch) => {
    const phone = await launch({ member: 'hong@example.com', link, permissions: { notifications: false } });
    for (const answer of ['닫기', '설정하기']) {
      await phone.tap(on);
      await phone.see('알림 권한 설정');
      await phone.tap(answer);
      await phone.seeNo('알림 권한 설정');
    }
    // Both answers close the dialog, but only the second leads to the settings, hence a single
    // entry after two rounds.
    assert.deepEqual(phone.openedOutside, ['app-settings:']);
    await phone.goToBackground();
    phone.device.permissions.notifications = true;
    await phone.comeToFront();
    // Granting the permission does not turn the alert on by itself; that takes another press.
    assert.deepEqual([phone.shows(confirmation), phone.requests(path, method).length], [false, 0]);

    await phone.tap(on);
    await phone.see(confirmation);
    // The user can turn the notification off even if the phone allows none.
    phone.device.permissions.notifications = false;
    await phone.tap(off);
    await phone.see(on);
    // One request turned the alert on and one turned it off. The presses without permission sent
    // none.
    assert.equal(phone.requests(path, method).length, 2);
  });
}
