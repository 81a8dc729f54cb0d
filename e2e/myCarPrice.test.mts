import assert from 'node:assert/strict';
import { test } from 'node:test';

import { MEMBER, openApp, VISITOR } from './appPage.mts';
import { button, submitLogin } from './signIn.mts';
import { press, see } from './steps.mts';

test('a member verifies the identity, looks up the price of a car, corrects the car, and finds it again after a reload', async () => {
  const { page } = await openApp('/emailLogin?routeName=CarPlateForm', VISITOR);
  await submitLogin(page, 'new@example.com', 'drive123!');
  await page.getByLabel('차량번호').fill('12가 3456');
  await press(page, '시세 조회하기');
  await press(page, '인증하기');
  await page.frameLocator('iframe').getByRole('button', { name: '본인확인 하기' }).click();
  await see(page, '본인확인이 완료되었습니다.');
  await press(page, '완료');

  await press(page, '시세 조회하기');
  await press(page, '개인정보 제 3자 제공 동의');
  await page.getByRole('cell', { name: '성명, 차량번호' }).click(); // It lies above the dialog.
  await page.keyboard.press('Escape');
  await press(page, '동의하고 시작하기');
  await see(page, '30,000km');

  await press(page, '현대 그랜저 2.5 익스클루시브');
  await press(page, '2.5 캘리그래피');
  await button(page, '현대 그랜저 2.5 캘리그래피').waitFor();
  await press(page, '수정');
  await page.getByLabel('주행거리(km)').fill('80000');
  await press(page, '수정하기');
  await see(page, '80,000km');
  await press(page, '다음달 시세 알림 받기');
  await see(page, '다음달 시세 알림이 설정되었습니다');

  await page.reload();
  await see(page, '80,000km');
  await button(page, '시세 알림 해지하기').waitFor();
});

test('a guest opens a link to the car price, logs in, sees the last car, and goes back to the home', async () => {
  const { page } = await openApp('/myCarPrice', VISITOR);
  await press(page, '로그인 하기');
  await submitLogin(page);
  await see(page, '42,000km');
  await press(page, '뒤로 가기');
  await page.waitForURL(/\/home/);
});

test('the points of the price chart are above their labels at every width', async () => {
  const { page } = await openApp('/myCarPrice', MEMBER);
  await page.getByTestId('price-chart').waitFor();

  for (const width of [390, 320, 700, 1100]) {
    await page.setViewportSize({ width, height: 844 });
    await page.waitForFunction(() => {
      const chart = document.querySelector('[data-testid="price-chart"]')!;
      const [periods, points] = ['[dir]', 'circle'].map((selector) =>
        [...chart.querySelectorAll(selector)].slice(-5).map((element) => {
          const { left, right } = element.getBoundingClientRect();
          return (left + right) / 2;
        }),
      ) as [number[], number[]];
      return points.length === 5 && points.every((x, index) => Math.abs(x - periods[index]!) < 1.5);
    });
  }

  await page.getByRole('button', { name: /^2년 후 / }).click();
  const halo = page.locator('circle[stroke="#EF333310"]');
  assert.equal(
    await halo.getAttribute('cx'),
    await page.getByTestId('price-chart').locator('circle').nth(3).getAttribute('cx'),
  );
  assert.equal(
    await page.locator('line[stroke-dasharray]').getAttribute('x1'),
    await halo.getAttribute('cx'),
  );
});
