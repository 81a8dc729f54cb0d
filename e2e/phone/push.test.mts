import assert from 'node:assert/strict';

import { HOME, walk } from './driver/walk';

const PUSH = {
  agent: 'orvik',
  deviceId: 'd1',
  messageId: 'm1',
  id_batch_push_info: '7',
  deeplink: 'kavrin://consulting/landing',
};
const ITS_SCREEN = '구매 상담 신청하기';

walk('a push in the background is acknowledged, and a tap on it opens its screen', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.goToBackground();
  await phone.deliverPush(PUSH);
  await phone.sent('device/d1/message/m1/pong');
  assert.deepEqual(phone.requests('m1/read'), []);

  await phone.tapPush(PUSH);
  await phone.see(ITS_SCREEN);
  assert.equal((await phone.sent('device/d1/message/m1/read')).query.get('from'), 'PUSH');
  assert.deepEqual((await phone.sent('notification/fcm/open')).body, { id_batch_push_info: '7' });
});

walk('a push that launches the app opens its screen and is acknowledged once', async (launch) => {
  const phone = await launch({ push: PUSH, stored: { deviceIdFromOrvik: 'd1' } });
  await phone.see(ITS_SCREEN);
  await phone.wait(3000);
  assert.equal(phone.requests('device/d1/message/m1/read').length, 1);
  assert.equal(phone.requests('notification/fcm/open').length, 1);
});

walk('a push in front shows its toast', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.deliverPush({ notificationStyle: 'toast', toastMessage: '100P가 적립됐어요' });
  await phone.see('100P가 적립됐어요');
  await phone.seeNo('100P가 적립됐어요');
});

walk('the link of a campaign push opens from every state of the app', async (launch) => {
  const phone = await launch({ campaignPush: PUSH.deeplink });
  await phone.see(ITS_SCREEN);
  assert.match(JSON.stringify(phone.calls('EventInteractor', 'trackEvent')), /deeplink_check_appboy/);

  await phone.tapCampaignPush('kavrin://emailLogin');
  await phone.see('아이디 찾기');

  await phone.goToBackground();
  await phone.tapCampaignPush('kavrin://invite');
  await phone.see('로그인 후 초대 링크 보내기');
  assert.deepEqual(phone.openedOutside, []);
});

walk('a push asks before it takes a sign-up away', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.openLink('signupFirst');
  await phone.type('example@kavrin.com', 'mina@example.com');
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.see('입력하신 내용이 삭제됩니다.');
  await phone.tap('취소');
  assert.equal(phone.findAll('example@kavrin.com').at(-1)?.props.text, 'mina@example.com');
  await phone.tapPush({ deeplink: 'kavrin://home' });
  await phone.tap('확인');
  await phone.see(HOME);
});
