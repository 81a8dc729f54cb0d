import assert from 'node:assert/strict';

import { HOME, walkOnAndroid } from './driver/walk';

walkOnAndroid('the back key goes one screen back, and leaves the app from the home', async (launch) => {
  const phone = await launch();
  await phone.tap('세단 인기 차량 더보기');
  await phone.seeNo(HOME);
  await phone.pressBack();
  await phone.see(HOME);
  assert.equal(phone.hasExited, false);

  await phone.pressBack();
  assert.equal(phone.hasExited, true);
});

walkOnAndroid('the back key leads home from a screen with nothing behind it', async (launch) => {
  const phone = await launch({ link: 'kavrin://emailLogin' });
  await phone.see('아이디 찾기');
  await phone.pressBack();
  await phone.see(HOME);
  assert.equal(phone.hasExited, false);
});

walkOnAndroid('the back key closes a sheet before it leaves the screen', async (launch) => {
  const phone = await launch({ link: 'kavrin://priceRange/60/LEASE' });
  await phone.tap('구매 방법: 리스');
  await phone.see('렌트');
  await phone.pressBack();
  await phone.seeNo('렌트');
  await phone.see('구매 방법: 리스');
});

walkOnAndroid('the back key closes a dialog alone, above the home and above a form', async (launch) => {
  const phone = await launch({ member: 'hong@example.com', stored: { isTemporaryPassword: 'true' } });
  await phone.see('비밀번호 변경');
  await phone.pressBack();
  await phone.seeNo('비밀번호 변경');
  await phone.see(HOME);
  assert.equal(phone.hasExited, false);

  await phone.openLink('kavrin://myCarPrice');
  for (const button of ['차량 변경', '네, 조회할래요!']) await phone.tap(button);
  await phone.type('차량번호', '12가 3456');
  await phone.tap('시세 조회하기');
  await phone.see('동의하고 시작하기');
  await phone.pressBack();
  await phone.seeNo('동의하고 시작하기');
  assert.ok(phone.findAll('차량번호').some(({ props }) => props.text === '12가 3456'));
});
