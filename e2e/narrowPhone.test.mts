import assert from 'node:assert/strict';
import { test } from 'node:test';

import { openApp, RETURNING_VISITOR } from './appPage.mts';

/** The placeholders that are wider than the room in their box. */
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
      // Until it has come, a font of the system stands in.
      await page.waitForFunction(() =>
        performance.getEntriesByType('resource').some(({ name }) => name.endsWith('Regular.woff2')),
      );
      await page.evaluate(async () => void (await document.fonts.ready));
      assert.deepEqual(await page.evaluate(findCutPlaceholders), []);
    });
  }
}
