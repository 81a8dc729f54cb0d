/*
 * Drives the comparison of two cars in a browser, from choosing the cars to asking their owners a
 * question. Each test opens the app anew and follows one user's path, checking addresses and
 * visible texts on the way. Two tests interfere with requests: one leaves them unanswered, the
 * other lets a post get lost and then lifts that trouble.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { MEMBER, openApp, VISITOR } from './appPage.mts';
import { button, submitLogin } from './signIn.mts';
import { field, press, see } from './steps.mts';
import { createTroubledRoute } from './troubles';

const { stored } = VISITOR;

test('the comparison of two chosen cars shows them to scale, and opens their photos', async () => {
  const { page } = await openApp('/search/2', { stored });
  await page.getByText('비교할 차량 선택하기').first().click();
  for (const [which, ...rows] of [
    ['첫 번째', '현대', 'CASPER', /^2024/, '스마트'],
    ['두 번째', '현대', '팰리세이드', /^2024/, '3.8 익스클루시브 8인승'],
  ]) {
    const sheet = page.getByRole('dialog').filter({ hasText: which });
    for (const row of rows) await sheet.getByText(row, { exact: true }).first().click();
  }
  await page.waitForURL(/\/car-match\/1051\/1089/);

  // The longer car takes up 60 % of the window's width. Both cars are drawn at that scale.
  const millimetresPerPoint = 4995 / (0.6 * page.viewportSize()!.width);
  for (const [side, length, height] of [
    ['first', 3595, 1575],
    ['second', 4995, 1750],
  ] as const) {
    const box = (await page.getByTestId(`${side}-car-side`).boundingBox())!;
    // In a window 400 points wide, the longer car takes up 240 points, so one point stands for
    // about 20.8 mm and the first car should be about 173 points long. The 10 mm allowed here are
    // then less than half a point.
    assert.ok(Math.abs(box.width * millimetresPerPoint - length) < 10, `length of the ${side} car`);
    assert.ok(Math.abs(box.height * millimetresPerPoint - height) < 10, `height of the ${side} car`);
  }
  assert.equal(await page.getByText('문콕 위험도').count(), 0);

  await button(page, '더보기').click();
  await page.getByText('외부(6개)').waitFor();
  await button(page, '내부 사진 1').click();
  await page.getByText('7/9').waitFor();
});

test('sharing an open comparison does not request its data again', async () => {
  const { page } = await openApp('/car-match/1029/1223', { stored });
  await button(page, '오너들에게 물어보기').waitFor();
  // This handler neither answers nor continues a request, so sharing could not finish if it waited
  // for the data again.
  await page.route(/car-all/, () => undefined);
  await press(page, '공유하기');
  await see(page, '링크가 복사되었습니다.');
});

test('a guest opens a shared comparison, logs in, and asks the owners in a post', async () => {
  const { page } = await openApp('/car-match/1029/1223', { stored });
  await button(page, '오너들에게 물어보기').click();
  await submitLogin(page);
  await page.waitForURL(/\/car-match\/1029\/1223/);
  await button(page, '오너들에게 물어보기').click();
  await page.getByLabel('예산').fill('5천만 원');
  // A tap on the empty space below the last field also moves the focus into that field.
  await page.getByRole('dialog').tap({ position: { x: 200, y: 690 } });
  // The keys go to whichever element has the focus, so the question reaches its field only if the
  // tap above worked.
  await page.keyboard.type('충전이 번거롭지 않나요?');
  await button(page, '물어보기').click();

  await page.waitForURL(/\/community\/12\/\d+/);
  await page.getByText('그랜저 vs EV6').waitFor();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.getByText('충전이 번거롭지 않나요?').waitFor();
});

test('after a question that got lost was cleared, the next question is sent without a confirmation', async () => {
  const posting = createTroubledRoute('POST v7/community/:type', 'never arrives');
  const { page } = await openApp('/car-match/1029/1223', { ...MEMBER, overrides: [posting.override] });
  await press(page, '오너들에게 물어보기');
  await field(page, '예산').fill('5천만 원');
  await press(page, '물어보기');
  await see(page, /처리되었는지 확인하지 못했습니다/);
  posting.state.trouble = undefined;
  await field(page, '예산').fill('');
  // An empty form disables the button. Waiting for that makes sure that the app has noticed the
  // cleared field before new text follows.
  await page.getByRole('button', { name: '물어보기', exact: true, disabled: true }).waitFor();
  await field(page, '예산').fill('6천만 원');
  await press(page, '물어보기');
  // Nothing is pressed after the button, so a confirmation would keep the test from getting here.
  await page.waitForURL(/\/community\/12\/\d+/);
});
