import assert from 'node:assert/strict';
import { once } from 'node:events';
import { request, type IncomingMessage } from 'node:http';
import { json } from 'node:stream/consumers';

import type { Phone } from './driver/phone';
import { signIn } from './driver/signIn';
import { HOME, walk, walkOnAndroid } from './driver/walk';
import { answerWithResult, createRoute } from '../../service/http';

/** Does what the script of the identity check does in its page. The phone tests don't run pages. */
async function passIdentityCheck(phone: Phone): Promise<void> {
  const page = await phone.page();
  const { token } = await phone.waitFor(
    () => (page.received() as { token?: string }[]).find((message) => message.token),
    "the member's token",
  );
  const { host, pathname: path } = new URL(page.url());
  const headers = { host, authorization: `Bearer ${token}` };
  const sent = request({ host: '127.0.0.1', port: phone.service.port, method: 'POST', path, headers });
  const [reply] = (await once(sent.end(), 'response')) as [IncomingMessage];
  const { message } = (await json(reply)) as { message: string };
  await page.post({ target: 'certificate', eventData: { success: reply.statusCode === 200, message } });
}

walk('my page opens the form for a plate at first, and later the price of the car', async (launch) => {
  const phone = await launch({ member: 'new@example.com' });
  await phone.see(HOME);
  await phone.tap('마이페이지');
  await phone.tap('내차시세');
  await phone.type('차량번호', '차량번호 12가 3456');
  await phone.tap('시세 조회하기');
  await phone.tap('인증하기');

  await passIdentityCheck(phone);
  await phone.tap('완료');
  await phone.tap('시세 조회하기');
  await phone.tap('동의하고 시작하기');
  await phone.see('30,000km');
  await phone.seeNo('불러오는 중');

  await phone.tap('현대 그랜저');
  await phone.tap('2.5 캘리그래피');
  await phone.seeNo('2.5 익스클루시브');
  await phone.tap('수정');
  await phone.type('주행거리(km)', '80,000km');
  await phone.tap('수정하기');
  await phone.see('80,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap(/다음달 시세 알림 받기/);
  await phone.see('다음달 시세 알림이 설정되었습니다');

  // The form for the plate has closed after the lookup. The back button must not return to it, also not after a push
  // about the price.
  await phone.tapPush({ deeplink: 'kavrin://myCarPrice' });
  await phone.tap('뒤로 가기');
  await phone.seeNo('80,000km');
  await phone.tap('내차시세');
  await phone.see('80,000km');
  await phone.see(/시세 알림 해지하기/);
});

walk('the price alert stays on while the server still returns the old setting', async (launch) => {
  const overrides = [
    createRoute('newer', 'GET', 'api/user/settings/notifications', () =>
      answerWithResult({ usedCarMarketPricePush: 'N' }),
    ),
  ];
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://myCarPrice', overrides });
  await phone.see('42,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap(/다음달 시세 알림 받기/);
  await phone.see('다음달 시세 알림이 설정되었습니다');
  await phone.wait(5000);
  assert.ok(phone.shows(/시세 알림 해지하기/));
});

walk('the price of the last car does not open if the member has left my page meanwhile', async (launch) => {
  const phone = await launch({ link: 'kavrin://mypage', member: 'hong@example.com' });
  const release = phone.holdReplies('pre-request');
  await phone.tap('내차시세');
  await phone.see('불러오는 중');
  await phone.tap('홈');
  release();
  await phone.wait(1000);
  await phone.see(HOME);
  await phone.tap('마이페이지');
  await phone.tap('내차시세');
  await phone.see('42,000km');
});

walk('a guest reaches the form for a plate through the login, and can go back to my page', async (launch) => {
  const phone = await launch();
  await phone.see(HOME);
  await phone.tap('마이페이지');
  await phone.tap('내 차 시세');
  await phone.type('이메일을 입력해주세요.', 'hong@example.com');
  await phone.type('비밀번호를 입력해주세요.', 'abcd123!');
  await phone.tap('로그인');
  await phone.see(/님의 차량번호를 입력하면/);
  await phone.tap('뒤로 가기');
  await phone.see('내차시세');
});

walk('a member looks up the leased car of a company', async (launch, system) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.openLink('kavrin://myCarPrice');
  await phone.see('42,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap('차량 변경');
  await phone.tap('네, 조회할래요!');

  await phone.tap('리스 또는 법인차량이세요?');
  await phone.tap('회사명 입력 안내');
  await phone.tap('카카오톡 문의');
  assert.match(phone.openedOutside.at(-1)!, system === 'ios' ? /^kakaoplus:/ : /^https:.*\/chat$/);

  await phone.type('리스 또는 법인 회사명', '(주)카브린');
  await phone.type('차량번호', '123하 4567');
  await phone.tap('시세 조회하기');
  await phone.tap('개인정보 필수 동의 (현대캐피탈 주식회사)');
  await phone.see('SW10ZCC001');
  await (system === 'android' ? phone.pressBack() : phone.tap('닫기'));
  await phone.seeNo('SW10ZCC001');
  await phone.tap('동의하고 시작하기');
  await phone.see('제네시스 G80');
  await phone.see(/^3년 후 [\d,]+ 만원$/);
});

walk('after looking up another car from a link, the back button leads home', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://myCarPrice' });
  await phone.see('42,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap('차량 변경');
  await phone.tap('네, 조회할래요!');
  await phone.type('차량번호', '12가 3456');
  await phone.tap('시세 조회하기');
  await phone.tap('동의하고 시작하기');
  await phone.see('30,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

for (const [member, toForm, fromResult] of [
  ['hong@example.com', ['차량 변경', '네, 조회할래요!'], ['42,000km', '뒤로 가기']],
  // This member has not looked up a car before, so there is no result.
  ['new@example.com', [], []],
] as const) {
  walk(`a push about the price keeps the half-typed plate of ${member}`, async (launch) => {
    const phone = await launch({ member, link: 'kavrin://mypage' });
    for (const name of ['내차시세', ...toForm]) await phone.tap(name);
    await phone.type('차량번호', '12가');
    await phone.goToBackground();
    await phone.tapPush({ deeplink: 'kavrin://myCarPrice' });
    for (const name of fromResult) await phone.tap(name);
    const plates = () => phone.findAll({ type: /TextInput/, name: '차량번호' });
    await phone.waitFor(() => plates().at(-1)?.props.text === '12가');
  });
}

walk('looking up another car above an unfinished post keeps the post', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://mypage' });
  const change = ['차량 변경', '네, 조회할래요!'];
  for (const name of ['내차시세', ...change]) await phone.tap(name);
  await phone.see('차량번호');
  await phone.openLink('kavrin://community/write/1/13');
  await phone.type('제목', '쓰다 만 글');
  await phone.tapPush({ deeplink: 'kavrin://myCarPrice' });
  await phone.see('42,000km');
  await phone.seeNo('불러오는 중');
  for (const name of change) await phone.tap(name);
  await phone.type('차량번호', '12가 3456');
  await phone.tap('시세 조회하기');
  await phone.tap('동의하고 시작하기');
  await phone.see('30,000km');
  await phone.seeNo('불러오는 중');
  for (const _ of ['the price', 'the plate']) await phone.tap('뒤로 가기');
  await phone.tap('제목');
  assert.ok(phone.findAll('제목').some(({ props }) => props.text === '쓰다 만 글'));
});

walkOnAndroid('the back key first cancels the change of the mileage, and then leads home', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://myCarPrice' });
  await phone.see('42,000km');
  await phone.seeNo('불러오는 중');
  await phone.tap('수정');
  await phone.type('주행거리(km)', '99');
  await phone.pressBack();
  await phone.see('42,000km');

  await phone.pressBack();
  await phone.see(HOME);
  assert.equal(phone.hasExited, false);
});

walk('a guest who has closed the login of the car price can open it again with a button', async (launch) => {
  const phone = await launch({ link: 'kavrin://myCarPrice' });
  await phone.tap('로그인 하기');
  await phone.see('아이디 찾기');
  await phone.goBack();
  await phone.tap('로그인하기');
  await signIn(phone);
  await phone.see('42,000km');
});
