/*
 * Presses the Android back key in different places and checks what reacts to it: a sheet, a dialog
 * or a step of a picker closes before its screen does, and the app exits only from the home. After
 * a press, the walks look for what should be gone and for what should still be there. The pickers
 * share one walk, which is built from a table.
 */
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

walkOnAndroid('the back key leads home from a screen that was opened by a link', async (launch) => {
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
  // The label still says 리스, so the key has closed the sheet without changing the choice.
  await phone.see('구매 방법: 리스');
});

walkOnAndroid('the back key closes only the dialog, above the home and above a form', async (launch) => {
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
  // The label can match several elements, so it is enough that one of them still holds the typed
  // number.
  assert.ok(phone.findAll('차량번호').some(({ props }) => props.text === '12가 3456'));
});

// The titles run backwards, from the step reached last to the first one, and there is one more
// title than rows. For the cars, the taps on 전기차, 기아 and EV6 lead to the choice of the year. Four
// presses then pass year, model, electric brand and brand, and the fourth closes the picker.
for (const [picker, launching, opener, rows, titles] of [
  ['the cars', {}, HOME, ['전기차', '기아', 'EV6'], ['연식을', '모델을', '전기차 브랜드를', '브랜드를']],
  [
    'the second car',
    { link: 'kavrin://search/2' },
    '비교할 차량 선택하기',
    ['현대', '그랜저', '2024년식'],
    ['등급을', '연식을', '모델을', '첫 번째 차량의 브랜드를'],
  ],
  ['the regions', { link: 'kavrin://brand/electric/전기차/EV' }, '서울', ['경기'], ['세부 지역을', '지역을']],
] as const) {
  walkOnAndroid(`the back key goes back step by step in the picker of ${picker}`, async (launch) => {
    const phone = await launch(launching);
    await phone.tap(opener, { index: 0 });
    for (const row of rows) await phone.tap(row);
    for (const title of titles) {
      await phone.see(new RegExp(`${title} 선택하세요$`));
      await phone.pressBack();
    }
    await phone.seeNo(/선택하세요$/);
    await phone.see(opener);
    assert.equal(phone.hasExited, false);
  });
}
