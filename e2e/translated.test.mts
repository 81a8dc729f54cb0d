/*
 * Runs the app while an injected script wraps its texts in elements, and checks that changed and
 * late texts still show. The script gets in through `prepare`, which `openApp` receives within
 * `options`. It has to be registered before the document loads, since its work starts at
 * `DOMContentLoaded`. From then on, a mutation observer repeats the replacement for texts that the
 * app adds.
 */
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp } from './appPage.mts';

/**
 * Simulates a browser that translates the page. It replaces each text with an element. Here the text in it stays the
 * same.
 */
const TRANSLATOR = `
  const isNew = ({ data, parentElement }) => data.trim() && !parentElement.closest('font, script, style');
  function translate() {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    const found = [];
    while (texts.nextNode()) if (isNew(texts.currentNode)) found.push(texts.currentNode);
    for (const text of found) {
      const font = document.createElement('font');
      font.textContent = text.data;
      text.replaceWith(font);
    }
  }
  addEventListener('DOMContentLoaded', () => {
    translate();
    new MutationObserver(translate).observe(document.body, { childList: true, characterData: true, subtree: true });
  });`;

const options = {
  ...MEMBER,
  async prepare(page: Page) {
    await page.addInitScript(TRANSLATOR);
  },
};

test('a list of cars on a translated page shows new results', async () => {
  const { page } = await openApp('/nonElectricSearchResult?from=push&carType=%5B%22SUV%22%5D', options);
  await page.getByText('84대', { exact: true }).waitFor();
  // The filter lowers the count from 84 to 78. If the app wrote the new number into a text node
  // that was replaced, 84 would stay on the screen and the next wait would time out.
  await page.getByRole('checkbox', { name: '판매 중만 보기' }).click();
  await page.getByText('78대', { exact: true }).waitFor();
});

for (const [address, shown] of [
  ['/invited-guest?referral=KVR0037B', '3,000P 지급'],
  ['/myCarPrice', '기아 K5'],
] as const) {
  test(`${address} on a translated page shows a text that has loaded later: ${shown}`, async () => {
    const { page } = await openApp(address, options);
    await page.getByText(shown, { exact: true }).waitFor();
  });
}
