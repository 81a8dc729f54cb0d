import assert from 'node:assert/strict';
import { test } from 'node:test';

import { MEMBER, openApp, RETURNING_VISITOR } from './appPage.mts';
import { features } from '../service/features';
import type { ServiceRequest } from '../service/http';

/** Returns the placeholders that are wider than their text field. */
function findCutPlaceholders(): string[] {
  const ruler = document.createElement('canvas').getContext('2d')!;
  return [...document.querySelectorAll('input')]
    .filter((input) => {
      const { font, letterSpacing, paddingLeft, paddingRight } = getComputedStyle(input);
      ruler.font = font;
      ruler.letterSpacing = `${parseFloat(letterSpacing) || 0}px`;
      const room = input.clientWidth - parseFloat(paddingLeft) - parseFloat(paddingRight);
      return ruler.measureText(input.placeholder).width > room;
    })
    .map((input) => input.placeholder);
}

for (const address of ['/signupFirst', '/invited-guest?referral=KVR0037B']) {
  for (const width of [320, 360]) {
    test(`no placeholder of ${address} is cut off at ${width} points`, async () => {
      const { page } = await openApp(address, {
        stored: RETURNING_VISITOR,
        viewport: { width, height: 640 },
      });
      await page.getByPlaceholder('휴대전화 번호를 입력해주세요.').waitFor();
      // Wait for the app's font. Until it has loaded, the browser uses another one, with other widths.
      await page.waitForFunction(() =>
        performance.getEntriesByType('resource').some(({ name }) => name.endsWith('Regular.woff2')),
      );
      await page.evaluate(async () => void (await document.fonts.ready));
      assert.deepEqual(await page.evaluate(findCutPlaceholders), []);
    });
  }
}

const LONG_NAME = '가나다라마'.repeat(6);

for (const [address, path, name] of [
  ['/estimates', 'v7.1/user/car/request/:page', /현대 \S+ 전시장/g],
  ['/myCarPrice', 'api/used-car/market-prices', /2\.0 노블레스/g],
  ['/invited-guest?referral=KVR0037B', 'v7.2/referral/referee', /길동/g],
] as const) {
  test(`a name of 30 letters without spaces fits on the screen at ${address}`, async () => {
    const route = features.find((one) => one.path === path)!;
    const handle = async (request: ServiceRequest) => {
      const { body, ...reply } = await route.handle(request);
      return { ...reply, body: JSON.parse(JSON.stringify(body).replace(name, LONG_NAME)) };
    };
    const { page } = await openApp(address, {
      ...MEMBER,
      viewport: { width: 320, height: 640 },
      overrides: [{ ...route, handle }],
    });
    const text = page.getByText(LONG_NAME).first();
    await text.waitFor();
    const { x, width } = (await text.boundingBox())!;
    assert.ok(x >= 0 && x + width <= 320, `It goes from ${x} to ${x + width}.`);
  });
}
