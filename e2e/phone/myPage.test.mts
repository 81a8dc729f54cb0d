import assert from 'node:assert/strict';

import { createTroubledRoute } from '../troubles';
import type { Phone } from './driver/phone';
import { walk } from './driver/walk';
import { isScrollView } from './fakes/views';

const MY_PAGE = 'kavrin://mypage';
const MEMBER = { link: MY_PAGE, member: 'hong@example.com' };
const SETTINGS = 'user/info/settings';

const toggle = (name: string) => ({ role: 'switch', name });

/** Returns the states of all switches from top to bottom. 1 stands for "on". */
const switchesOf = (phone: Phone) =>
  phone
    .findAll({ role: 'switch' })
    .map(({ props }) => Number((props.accessibilityState as { checked: boolean }).checked))
    .join('');

const seeSwitches = (phone: Phone, states: string) =>
  phone.waitFor(() => switchesOf(phone) === states, `the switches ${states}`);

/** Returns how far the tab with this name is below the upper edge of the page. At 0, the tab bar is at the top. */
async function readTabOffset(phone: Phone, name: string): Promise<number> {
  const tab = await phone.see({ role: 'tab', name });
  const page = phone.renderer.ancestorsOf(tab).find(isScrollView)!;
  const topOf = (view: typeof tab) => phone.renderer.dom.getBoundingClientRect(view)[1];
  return topOf(tab) - topOf(page);
}

walk('notification settings depend on the permission, and on the answer of the server', async (launch) => {
  const phone = await launch({ ...MEMBER, permissions: { notifications: false } });
  await phone.tap('설정');
  await phone.tap('알림 설정');
  await seeSwitches(phone, '00001');
  await phone.tap(toggle('활동'));
  await phone.tap('설정하기');
  assert.deepEqual(phone.openedOutside, ['app-settings:']);
  await phone.goToBackground();
  phone.device.permissions.notifications = true;
  await phone.comeToFront();
  await seeSwitches(phone, '11111');

  await phone.tap(toggle('카브린 소식'));
  await phone.tap('닫기');
  await phone.tap(toggle('SMS 알림'));
  await phone.tap('알림 유지');
  assert.equal(phone.requests(SETTINGS).length, 1);

  const release = phone.holdReplies(SETTINGS);
  await phone.tap(toggle('활동'));
  await phone.tap(toggle('SMS 알림'));
  await phone.tap('알림 끄기');
  assert.equal(switchesOf(phone), '11111');
  release();
  await seeSwitches(phone, '11010');
  assert.deepEqual((await phone.sent(SETTINGS, 'POST')).body, {
    all_recv_push: 'Y',
    recent_car_push: 'Y',
    comment_push: 'N',
    favorite_car_push: 'Y',
    sms_recv_agree: 'N',
    device_id: 'installation-id',
  });
  assert.deepEqual(phone.calls('RNFBAnalyticsModule', 'setUserProperty').slice(-2), [
    ['comment_push', 'OFF'],
    ['sms_recv_agree', 'OFF'],
  ]);
  await phone.waitFor(() =>
    JSON.stringify(phone.service.requests.map(({ body }) => body)).includes('SMS 알림 OFF'),
  );
});

walk('a notification setting shows the state on the server, also after a failure', async (launch) => {
  const { state, override } = createTroubledRoute('POST v7/app/user/info/settings');
  const phone = await launch({ ...MEMBER, overrides: [override] });
  await phone.tap('설정');
  await phone.tap('알림 설정');
  await seeSwitches(phone, '11111');
  await phone.tap(toggle('활동'));
  await seeSwitches(phone, '11011');
  for (const [trouble, words] of [
    ['is refused', '에러가 발생했습니다.'],
    ['never arrives', /^요청이 처리되었는지 확인하지 못했습니다/],
  ] as const) {
    state.trouble = trouble;
    await phone.tap(toggle('활동'));
    await phone.see(words);
    await seeSwitches(phone, '11011');
  }
});

walk('a guest can only change the notifications about new cars', async (launch) => {
  const phone = await launch({ link: MY_PAGE });
  await phone.see('최신버전입니다.');
  await phone.tap('알림 설정');
  await seeSwitches(phone, '11000');
  await phone.tap(toggle('관심 차량'));
  await phone.see('로그인 후 이용 가능합니다.');
  await phone.tap(toggle('신차 등록'));
  await seeSwitches(phone, '10000');
  assert.equal(phone.requests(SETTINGS, 'POST').length, 1);

  await phone.tap('뒤로 가기');
  await phone.tap('내 차 시세');
  await phone.type('이메일을 입력해주세요.', 'hong@example.com');
  await phone.type('비밀번호를 입력해주세요.', 'abcd123!');
  await phone.tap({ role: 'button', name: '로그인' });
  await phone.seeNo('아이디 찾기');
  await phone.see('내 차 시세');
  await phone.tap('뒤로 가기');
  await phone.see('길동');
});

walk('another tab of my page scrolls the tab bar to the top, and shows its list', async (launch) => {
  const phone = await launch(MEMBER);
  const news = '소식 & 공지';
  assert.ok((await readTabOffset(phone, news)) > 0);
  await phone.tap(news);
  assert.equal(Math.round(await readTabOffset(phone, news)), 0);
  await phone.tap('새로 등록된 차를 만나 보세요', { index: 0 });
  await phone.see('7,816만원');

  await phone.tap('MY 활동');
  await phone.tap(/^좋아요한 글/);
  await phone.waitFor(() =>
    JSON.stringify(phone.service.requests.map(({ body }) => body)).includes('좋아요한 글 탭'),
  );
  await phone.tap('뒤로 가기');
  await phone.tap('고객센터, 새 소식 있음');
  await phone.sent('customer-service');
  await phone.tap('뒤로 가기');
  await phone.see({ role: 'button', name: '고객센터' });
});

walk('the entries of my page open their screens, and the back button returns', async (launch) => {
  const phone = await launch(MEMBER);
  for (const [entry, sign] of [
    ['나의 포인트', '18,850P'],
    [/^견적함/, '신차 구매 상담 신청'],
    ['내차시세', '42,000km'],
    ['설정', '회원 정보 수정'],
  ] as const) {
    await phone.tap(entry);
    await phone.see(sign);
    await phone.seeNo('불러오는 중');
    await phone.tap('뒤로 가기');
    await phone.seeNo(sign);
    await phone.see('MY 활동');
  }
});

walk('a comment that is deleted in its thread disappears from the activity', async (launch) => {
  const text = '2번 규칙 좋아요. 광고는 광고라고!';
  const phone = await launch(MEMBER);
  await phone.tap('MY 활동');
  await phone.tap(/^작성 댓글\s55$/);
  await phone.tap(text);
  await phone.see('본문보기');
  await phone.tap('댓글 메뉴', { index: 0 });
  await phone.tap('삭제하기');
  await phone.tap('삭제하기');
  await phone.see('댓글이 삭제되었습니다.');
  await phone.tap('뒤로 가기');
  await phone.see(/^작성 댓글\s54$/);
  await phone.seeNo(text);
});

walk('the row with the version opens the store, or installs a downloaded update', async (launch) => {
  const outdated = await launch({ ...MEMBER, variables: { app: { version: '99.0' } } });
  await outdated.tap('설정');
  await outdated.see(/^v\.\d/);
  await outdated.tap('업데이트');
  assert.match(outdated.openedOutside.join(), /\/app-update$/);

  // The SDK uses the number 0 for the running update, and 2 for the latest one.
  let releases: Record<number, object> = { 0: { label: 'v12' }, 2: { label: 'v13' } };
  const getUpdateMetadata = async (state: number) => releases[state] ?? null;
  const waiting = await launch({ link: MY_PAGE, modules: { CodePush: { getUpdateMetadata } } });
  await waiting.tap('업데이트');
  await waiting.see(/^앱을 최신 버전으로 받아오기 위해 재시작됩니다/);
  assert.equal(waiting.calls('CodePush', 'restartApp').length, 1);

  // After an installation from the store, there are no updates over the air.
  releases = {};
  await waiting.restart({ link: MY_PAGE });
  await waiting.see(/^v\.\d/);
  await waiting.see('최신버전입니다.');
});

walk('three long presses on the version ask for a device code for all requests', async (launch) => {
  const phone = await launch(MEMBER);
  await phone.tap('설정');
  for (const [code, answer, stored] of [
    ['abc', '터덜터덜 돌아가기', undefined],
    ['vip-1234', '룰루랄라~😎', 'vip-1234'],
    ['x', '터덜터덜 돌아가기', 'vip-1234'],
  ] as const) {
    const current = phone.device.storage.get('device_code') ?? '';
    await phone.tap('버전 정보', { times: 3, holdFor: 700 });
    await phone.see(new RegExp(`현재 코드 : ?${current}$`));
    await phone.type('코드', code);
    await phone.tap('입력하기');
    await phone.tap(answer);
    assert.equal(phone.device.storage.get('device_code'), stored);
  }
  await phone.tap('회원 정보 수정');
  assert.equal((await phone.sent('app/user/info', 'GET')).headers['x-orvik-device-code'], 'vip-1234');
});

walk('a tap on the text of a radio button selects it', async (launch) => {
  const phone = await launch(MEMBER);
  await phone.tap('설정');
  await phone.tap('회원 정보 수정');
  await phone.tap({ type: 'RCTText', name: '여성' });
  await phone.tap('수정하기');
  const { body } = await phone.sent('app/user/info', 'PUT');
  assert.equal((body as { gender: string }).gender, 'female');
});

walk('the first privacy policy is part of the app', async (launch) => {
  const phone = await launch({ link: 'kavrin://privacyPolicy' });
  await phone.sent('static/privacy-policy-v7.html');
  await phone.tap('Ver 7.0');
  await phone.tap('Ver 1.0');
  const { props } = await phone.see({ type: 'RNCWebView' });
  assert.match(JSON.stringify(props.newSource), /<p class=\\"heading\\">&#51228;1&#51312;/);
});

walk('a logout removes the member from the attribution SDK', async (launch) => {
  const phone = await launch(MEMBER);
  await phone.tap('설정');
  await phone.tap('회원 정보 수정');
  await phone.tap('로그아웃');
  await phone.see('로그아웃 되었습니다.');
  assert.equal(phone.calls('RegisterInteractor', 'clearUser').length, 1);
});
