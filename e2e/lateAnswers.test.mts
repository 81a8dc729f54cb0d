import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, untilOthersAnswered, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { commentAnswers } from './lateAnswers/comments.mts';
import { otherAnswers } from './lateAnswers/others.mts';
import { writingAnswers } from './lateAnswers/writing.mts';
import { see } from './steps.mts';
import { holdFirstAnswer } from './troubles';

// The store has room for one item of each of these kinds. When you add such a kind to the app, add a row to a list.
const LATE_ANSWERS = [...commentAnswers, ...otherAnswers, ...writingAnswers];

/** Returns the texts and inputs of the focused screen. Leaves out times such as "3분 전", which change by themselves. */
const readScreen = (page: Page) =>
  page
    .getByRole('main')
    .last()
    .evaluate((screen: HTMLElement) => [
      location.pathname,
      screen.innerText.replaceAll(/(방금|\d+\S+) 전/g, ''),
      ...[...screen.querySelectorAll('input, textarea')].map((input) => (input as HTMLInputElement).value),
    ]);

for (const { name, member, address, request, perform, says } of LATE_ANSWERS) {
  void test(`the late answer to ${name} does not change the screen that was opened meanwhile`, async () => {
    const { override, asked, release } = holdFirstAnswer(request);
    const { page, service } = await openApp(address, { ...VISITOR, member, overrides: [override] });
    await perform(page, service);
    await asked;
    await untilOthersAnswered(page);
    await whenIdle(page);
    const before = await readScreen(page);
    release();
    if (says) await see(page, says);
    await whenLoaded(page);
    assert.deepEqual(await readScreen(page), before);
  });
}
