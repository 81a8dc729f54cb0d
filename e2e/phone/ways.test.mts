/*
 * Checks that screens keep their state while others are opened above them, mainly the pickers in
 * which a car is chosen level by level. The tests leave a picker or a post half finished, open
 * another screen through a push, and go back. They then continue without repeating earlier steps,
 * which works only if the state is still there.
 */
import assert from 'node:assert/strict';

import type { Phone } from './driver/phone';
import { HOME, walk } from './driver/walk';

const member = 'hong@example.com';
/**
 * The entries are tapped in this order: brand, model, year and trim. The last one also identifies
 * the chosen car on other screens.
 */
const K5 = ['기아', 'K5', /^2024/, /^2.0 노블레스/];
const AVANTE = ['현대', '아반떼', /^2024/, '스마트'];

async function pick(phone: Phone, rows: (string | RegExp)[]): Promise<void> {
  for (const row of rows) await phone.tap(row);
}

/** In browsers these two buttons offer to install the app instead. */
walk('two buttons on the home open the price calculator for a car', async (launch) => {
  const phone = await launch({ member });
  await phone.tap(HOME);
  await pick(phone, K5);
  await phone.see('견적 계산기');
  await phone.see(/K5/);
  await phone.tap('뒤로 가기');
  await phone.see(HOME);

  await phone.tap({ role: 'button', name: '견적 계산' }, { index: 0 });
  await phone.see('견적 계산기');
  await phone.tap('뒤로 가기');
  await phone.see(HOME);
});

walk('a car picker keeps its rows after another picker was open above it', async (launch) => {
  const phone = await launch({ member });
  await phone.tap(HOME);
  // Three taps leave the picker open at its last level, where the trims are listed.
  await pick(phone, K5.slice(0, 3));
  await phone.see(K5[3]!);
  await phone.tapPush({ deeplink: 'kavrin://car-match/1029/1089' });
  await phone.tap('차량 변경', { index: 0 });
  // This picker stops at the same level with another car. If the two shared their rows, the first
  // one would now show those of the second.
  await pick(phone, AVANTE.slice(0, 3));
  await phone.tap('닫기');
  await phone.goBack();
  await phone.see(K5[3]!);
  // The picker has also kept its higher levels.
  await phone.tap('뒤로');
  await phone.tap('뒤로');
  // Two steps back from the trims lead to the models of the first brand, and this is one of them.
  await phone.see('쏘렌토');
});

walk('a post with a vote keeps its cars while other cars are compared above it', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://community/write/1/12' });
  for (const car of [K5, AVANTE]) {
    await phone.tap('차량 선택', { index: 0 });
    await pick(phone, car);
    await phone.see(car[3]!);
  }
  // The pause gives a late change the time to remove a car before both are checked.
  const seeVote = async () => {
    await phone.see('VS 차량비교');
    await phone.wait(1000);
    assert.deepEqual([phone.shows(K5[3]!), phone.shows(AVANTE[3]!)], [true, true]);
  };

  await phone.tapPush({ deeplink: 'kavrin://car-match/1029/1089' });
  await phone.see('문콕 위험도');
  await phone.goBack();
  await seeVote();

  await phone.tapPush({ deeplink: 'kavrin://interest/0' });
  await phone.tap({ role: 'button', name: '차량비교' }, { index: 0 });
  await pick(phone, AVANTE);
  await phone.see('오너들에게 물어보기');
  await phone.goBack();
  await phone.see({ role: 'button', name: '관련글' });
  await phone.goBack();
  await seeVote();
});

walk('the picker of the second car is still open after the user has visited the editor', async (launch) => {
  const phone = await launch({ member, link: 'kavrin://search/2' });
  await phone.tap('비교할 차량 선택하기', { index: 0 });
  await pick(phone, K5);
  await phone.see('두 번째 차량의 브랜드를 선택하세요');
  await phone.tapPush({ deeplink: 'kavrin://community/write/1/13' });
  await phone.type('제목', '쓰다 만 글');
  await phone.goBack();
  await phone.tap('나가기');
  // The picker isn't opened again, so the first tap already needs its list of brands.
  await pick(phone, AVANTE);
  await phone.see('오너들에게 물어보기');
});
