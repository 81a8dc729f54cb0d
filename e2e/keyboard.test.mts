/*
 * Checks that the app can be used with the keyboard: the space key on controls, the Tab key and
 * the focus between screens, and typing in fields that filter or format their text. The typing
 * tests come from the table `TYPED`, and `pressKeys` turns each of its rows into key presses and
 * reports the text with the caret.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { submitLogin } from './signIn.mts';
import { button, consultationForm, field, press } from './steps.mts';

// Each row names a control that is off when its screen opens, and the visitor or member who can
// open that screen.
for (const [role, name, address, who] of [
  ['checkbox', '약관 전체 동의', '/signupFirst', VISITOR],
  ['radio', '60개월', '/estimate-calculator/1029', MEMBER],
  ['switch', /알림/, '/kavrinRun', MEMBER],
  ['tab', 'SUV', '/home', MEMBER],
] as const) {
  test(`the space key presses a ${role} once, and does not scroll`, async () => {
    const { page } = await openApp(address, who);
    const control = page.getByRole(role, { name }).first();
    // A tab has no `ariaChecked`, which is then null, so the state comes from `ariaSelected`.
    const read = () => control.evaluate((element) => element.ariaChecked ?? element.ariaSelected);
    await whenLoaded(page);
    assert.notEqual(await read(), 'true');
    await page.evaluate(() => {
      // The event reaches the window after the control has handled it. If nobody has prevented the
      // default by then, the browser would scroll, and the title records this.
      addEventListener('keydown', (event) => {
        if (event.key === ' ' && !event.defaultPrevented) document.title = 'The page scrolls.';
      });
    });
    await control.focus();
    await page.keyboard.down(' ');
    await page.keyboard.down(' '); // A key that is held repeats itself.
    await page.keyboard.up(' ');
    await whenLoaded(page);
    // A control that reacted to both key-down events would be switched on and off again, and would
    // fail here.
    assert.equal(await read(), 'true');
    assert.notEqual(await page.title(), 'The page scrolls.');
  });
}

/**
 * Prefers the title, since a button with just an icon has no text.
 */
const focused = (page: Page) =>
  page.evaluate(() => document.activeElement?.getAttribute('title') ?? document.activeElement?.textContent);

test('the Tab key skips the screen below the consultation, and going back restores its focus', async () => {
  const { page } = await openApp('/new-car-consulting-landing', MEMBER);
  const opener = button(page, '구매상담 신청하고 견적 받아보기');
  await opener.focus();
  await page.keyboard.press('Enter');
  await consultationForm(page).getByRole('heading').first().waitFor();
  await whenLoaded(page);
  await button(page, '구매상담').focus();
  await page.keyboard.press('Tab');
  // This text has a space that the button focused above lacks, so the focus has moved on to
  // another element.
  assert.equal(await focused(page), '구매 상담');

  await page.goBack();
  // Waits, because the focus may return a moment after the navigation.
  await page.waitForFunction(() => document.activeElement?.textContent?.startsWith('구매상담 신청'));
  await press(page, '뒤로 가기');
  await page.waitForURL('**/home**');
});

/**
 * Presses keys one after the other, and composes Korean syllables as a keyboard does. Returns the text, with "|" at the
 * caret.
 */
async function pressKeys(page: Page, keys: string): Promise<string> {
  // Playwright's keyboard can't compose syllables, so this uses the DevTools protocol, which needs
  // a Chromium browser.
  const devTools = await page.context().newCDPSession(page);
  for (const key of keys.split(' ')) {
    if (!/[ㄱ-힣]/.test(key)) {
      await page.keyboard.press(key);
      continue;
    }
    // For "ㄱ가" the composition shows "ㄱ" and then "가". The last character is the finished
    // syllable, and is then inserted for good.
    for (const text of key)
      await devTools.send('Input.imeSetComposition', { text, selectionStart: 1, selectionEnd: 1 });
    await devTools.send('Input.insertText', { text: key.at(-1)! });
  }
  return page.evaluate(() => {
    // Without a caret position, `selectionEnd` is null and `slice` takes it as 0. This is why the
    // row for e-mail addresses expects '|hoxng', with the caret at the start.
    const { value, selectionEnd } = document.activeElement as HTMLInputElement;
    return `${value.slice(0, selectionEnd!)}|${value.slice(selectionEnd!)}`;
  });
}

const SIGN_UP = { address: '/signupFirst', who: VISITOR };

/**
 * The keys are the labels of the fields. The steps of a field build on each other: each starts
 * with the text and caret that the previous one left.
 */
const TYPED = {
  차량번호: {
    address: '/emailLogin?routeName=CarPlateForm',
    who: VISITOR,
    way: submitLogin,
    steps: [
      ['1 2 ㄱ가 Space 3 4 5 6', '12가 3456|'],
      // The field accepts one more digit, but not a second one.
      ['ArrowLeft ArrowLeft ArrowLeft ArrowLeft 7 8', '12가 7|3456'],
      ['ㄴ나', '12가 7|3456'],
      ['Backspace', '12가 |3456'],
      // With its spaces this plate would be too long for the field, so the field removes them.
      ['Control+a ㅅ서 ㅇ우울 Space 1 2 ㄱ가 Space 3 4 5 6', '서울12가3456|'],
      ['Control+a 1 2 Space ㄱ가 Space 3 4 5 6 Home ArrowRight ArrowRight 3', '123|가3456'],
    ],
  },
  '휴대전화 번호': {
    ...SIGN_UP,
    steps: [
      ['0 1 0 - 1 2 3 4 - 5 6 7 8', '01012345678|'],
      ['ArrowLeft ArrowLeft 9', '010123456|78'],
      ['Backspace ㄱ가 9', '010123459|78'],
    ],
  },
  // In a field for e-mail addresses, browsers don't report the position of the caret.
  이메일: { ...SIGN_UP, steps: [['h o n g ArrowLeft ArrowLeft Space x', '|hoxng']] },
  '인증번호를 입력해주세요.': {
    ...SIGN_UP,
    steps: [
      ['1 2 3 4 ArrowLeft ArrowLeft 9', '12|34'],
      ['Backspace a 9', '19|34'],
    ],
  },
  '주행거리(km)': {
    address: '/myCarPrice',
    who: MEMBER,
    // The field can be edited after this button has been pressed.
    way: (page: Page) => press(page, '수정'),
    steps: [
      ['Control+a 1 2 3 4 ArrowLeft ArrowLeft 5', '12,5|34'],
      ['Control+a 1 2 3 4 Home ArrowRight ArrowRight Backspace', '1|,234'],
      ['Delete Delete', '1|34'],
      ['Control+a 1 5 0 0 0 0 Home 2', '2|,150,000'],
      ['Backspace', '|150,000'],
      ['Control+a 1 5 0 0 Home ArrowRight Shift+ArrowRight Shift+ArrowRight 5 6', '15,6|00'],
    ],
  },
};

for (const [label, { address, who, steps, ...rest }] of Object.entries(TYPED)) {
  test(`keys change the text of "${label}" at the caret, or not at all`, async () => {
    const { page } = await openApp(address, who);
    if ('way' in rest) await rest.way(page);
    await field(page, label).focus();
    // For example, 1234 becomes "1,234", and two steps to the left put the caret before "34". A 5
    // typed there gives "12,5|34": the comma moves, but the caret stays behind the new digit.
    for (const [keys, text] of steps) assert.equal(await pressKeys(page, keys!), text);
  });
}
