import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, RETURNING_VISITOR } from './appPage.mts';

const stored = RETURNING_VISITOR;

/** An address, and a text that only its screen shows: on the screen itself or on the page that it hosts. */
const SCREENS: [address: string, text: string, isHosted?: boolean][] = [
  ['/home', '차량 시세 확인'],
  ['/consulting/landing', '구매 상담 신청하기'],
  ['/bodyType/suv', '기아 쏘렌토'],
  ['/priceRange/60/LEASE', '가격대별 인기 차량'],
  ['/signupFirst', '약관 전체 동의'],
  ['/subscribeGuide', '가입 안내'],
  ['/login', '카카오톡으로 계속하기'],
  ['/emailLogin?from=share', '아이디 찾기'],
  ['/socialConnectionSetting', '소셜로그인 연결 정보'],
  ['/car/1029', '2.5 프리미엄', true],
  ['/reward', '1등 10,000P', true],
];

test('an address in the address bar opens its screen, and stays there', async (suite) => {
  const { page } = await openApp('/tos', { stored });
  for (const [address, text, isHosted] of SCREENS) {
    await suite.test(address, async () => {
      await page.goto(new URL(address, page.url()).href);
      await (isHosted ? page.frameLocator('iframe') : page).getByText(text).first().waitFor();
      const { pathname, search } = new URL(page.url());
      assert.equal(pathname + search, address);
    });
  }
});

for (const address of ['/splash', '/no/such/screen', '/priceRange', '/car/%E0%A4%A']) {
  test(`${address} starts the app as usual`, async () => {
    const { page } = await openApp(address, { stored });
    await page.waitForURL('**/home*');
  });
}

test('the bar leads to the search, to the consultation and home', async () => {
  const { page } = await openApp('/tos', {
    stored: { ...stored, inapp_disabled: '["Search", "Recommend"]' },
  });
  await page.getByRole('button', { name: '차량검색' }).click();
  await page.waitForURL('**/search/1/web');
  await page.getByRole('link', { name: '카브린 홈' }).click();
  await page.waitForURL('**/home');
  await page.getByRole('button', { name: '구매상담' }).click();
  await page.waitForURL('**/Consulting*');
});
