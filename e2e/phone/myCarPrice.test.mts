import assert from 'node:assert/strict';

import { HOME, walk, walkOnAndroid } from './driver/walk';
import { membersOf } from '../../service/members';

walk('my page leads to the form at first, and to the car on the next visit', async (launch) => {
  const phone = await launch({ member: 'new@example.com' });
  await phone.see(HOME);
  await phone.tap('마이페이지');
  await phone.tap('내차시세');
  await phone.type('차량번호', '12가3456');
  await phone.tap('시세 조회하기');
  await phone.tap('인증하기');

  // What the page does, which a web view of the phone run does not run.
  membersOf(phone.service).find(({ id }) => id === 49)!.certifiedDaysAgo = 0;
  await (await phone.page()).post({ target: 'certificate', eventData: { success: true, message: '확인됨' } });
  await phone.tap('완료');
  await phone.tap('시세 조회하기');
  await phone.tap('동의하고 시작하기');
  await phone.see('30,000km');
  await phone.seeNo('로딩 중');

  await phone.tap('수정');
  await phone.type('주행거리(km)', '80000');
  await phone.tap('수정하기');
  await phone.see('80,000km');
  await phone.seeNo('로딩 중');
  await phone.tap('뒤로 가기');
  await phone.tap('내차시세');
  await phone.see('80,000km');
});

walk('another car is looked up, past the consents and the guide to company names', async (launch, system) => {
  const phone = await launch({ member: 'hong@example.com' });
  await phone.see(HOME);
  await phone.openLink('kavrin://myCarPrice');
  await phone.see('42,000km');
  await phone.seeNo('로딩 중');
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

walkOnAndroid('the back key cancels a mileage, and then leaves the result with one step', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', link: 'kavrin://myCarPrice' });
  await phone.see('42,000km');
  await phone.seeNo('로딩 중');
  await phone.tap('수정');
  await phone.type('주행거리(km)', '99');
  await phone.pressBack();
  await phone.see('42,000km');

  await phone.pressBack();
  await phone.see(HOME);
  assert.equal(phone.hasExited, false);
});
