/*
 * Plays through the dialogs that choose a car by brand, model, year and grade, with taps, the
 * keyboard and raw touch events. Tests pass the beginnings of button names to pick or tap, which
 * search inside the open dialog. The result is read from a status element with the same name as
 * the button that opened the picker, after the dialog has left the DOM.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Locator, Page } from 'playwright-core';

import { openGallery } from './galleryPage.mts';

/**
 * The entries are in the order of the steps. ELECTRIC has one tap more, since it first opens the
 * electric cars.
 */
const ORDINARY = ['현대 모델', '그랜저 #', '2024년식', '2.5 프리미엄'];
const ELECTRIC = ['전기차', '기아 모델', 'EV6 #', '2024년식', '롱레인지 에어'];

const sheetOf = (page: Page) => page.getByRole('dialog');
/**
 * The text becomes part of a regular expression without escaping. A '$' at its end therefore
 * demands the whole name, and the dot in '2.5 프리미엄' matches any character.
 */
const buttonOf = (page: Page, start: string) =>
  sheetOf(page).getByRole('button', { name: new RegExp(`^${start}`) });
const resultOf = (page: Page, name: string) => page.getByRole('status', { name }).textContent();

/**
 * The taps must run one after another: each one waits for its button, which may only appear once
 * the previous tap has opened the next list.
 */
async function tap(page: Page, ...starts: string[]): Promise<void> {
  for (const start of starts) await buttonOf(page, start).tap();
}

async function pick(page: Page, name: string, taps: string[]): Promise<void> {
  await page.getByRole('button', { name }).tap();
  await tap(page, ...taps);
  await sheetOf(page).waitFor({ state: 'detached' });
}

async function centerOf(element: Locator) {
  const { x, y, width, height } = (await element.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

for (const name of ['차량 선택', '차량 태그', '견적 계산', '첫 번째 차량']) {
  test(`the picker "${name}" selects ordinary and electric cars, and can go back from every step`, async () => {
    const page = await openGallery('car-pickers');
    // Without its last entry, ELECTRIC stops at the list of grades after four taps. Four steps
    // back undo them, so ORDINARY can start from the first list.
    await pick(page, name, [...ELECTRIC.slice(0, -1), '뒤로', '뒤로', '뒤로', '뒤로', ...ORDINARY]);
    assert.equal(await resultOf(page, name), '현대 그랜저 2024 2.5 프리미엄');
    // This time the way back leads through buttons named exactly 그랜저 and 현대. The '$' tells the
    // latter from the entry 현대 모델.
    await pick(page, name, [...ORDINARY.slice(0, -1), '그랜저$', '현대$', ...ELECTRIC]);
    assert.match((await resultOf(page, name))!, /기아 EV6 2024 롱레인지 에어$/);
  });
}

test('in the car picker, the focus moves to each list that opens', async () => {
  const page = await openGallery('car-pickers');
  // Polls until the element has the focus, since the focus may move only some time after the key
  // press.
  const whenFocused = async (role: 'button' | 'group', name: string) =>
    page.waitForFunction(
      (element) => element === document.activeElement,
      await page.getByRole(role, { name }).elementHandle(),
    );
  await page.getByRole('button', { name: '차량 선택' }).focus();
  await page.keyboard.press('Enter');
  // Only this first focus is set by hand. From here on, Enter chooses an entry, the focus must
  // land on the group of the next list, and Tab moves on from there to an entry.
  await buttonOf(page, '현대 모델').focus();
  for (const title of ['모델을 선택하세요', '연식을 선택하세요', '등급을 선택하세요']) {
    await page.keyboard.press('Enter');
    await whenFocused('group', title);
    await page.keyboard.press('Tab');
  }
  await page.keyboard.press('Enter');
  await sheetOf(page).waitFor({ state: 'detached' });
  await whenFocused('button', '차량 선택');
  // The test takes whichever entries Tab reaches, so the pattern leaves model and grade open.
  assert.match((await resultOf(page, '차량 선택'))!, /^현대 .+ 20\d\d ./);
});

test('the same car cannot be chosen as the first and the second car', async () => {
  const page = await openGallery('car-pickers');
  await pick(page, '첫 번째 차량', ORDINARY);
  await page.getByRole('button', { name: '두 번째 차량' }).tap();
  await tap(page, ...ORDINARY);
  await page.getByText('이미 선택된 차량입니다.').waitFor();
  // The refused choice leaves the list of grades open, so another grade can be tapped at once.
  await tap(page, '3.5 프리미엄');
  await sheetOf(page).waitFor({ state: 'detached' });
  assert.equal(await resultOf(page, '두 번째 차량'), '현대 그랜저 2024 3.5 프리미엄');
});

test('the buttons to go back and to close also react to taps beside their icons', async () => {
  const page = await openGallery('car-pickers');
  await page.getByRole('button', { name: '차량 선택' }).tap();
  await tap(page, '현대 모델');
  // Both centres are measured before the first tap. The close button therefore has to stay in
  // place when the list changes.
  const [back, close] = [await centerOf(buttonOf(page, '뒤로')), await centerOf(buttonOf(page, '닫기'))];
  await page.touchscreen.tap(back.x + 20, back.y - 20);
  await page.getByRole('heading', { name: '브랜드를 선택하세요' }).waitFor();
  await page.touchscreen.tap(close.x - 20, close.y - 20);
  await sheetOf(page).waitFor({ state: 'detached' });
});

test('a second tap while the sheet is closing adds no second car', async () => {
  const page = await openGallery('car-pickers');
  await page.getByRole('button', { name: '차량 태그' }).tap();
  await tap(page, ...ORDINARY.slice(0, -1));
  // The position is measured in advance because a tap through a locator would wait for a usable
  // button. Taps at bare coordinates also hit a dialog that is closing.
  const { x, y } = await centerOf(buttonOf(page, '등급선택안함'));
  await page.touchscreen.tap(x, y);
  await page.touchscreen.tap(x, y + 10);
  await sheetOf(page).waitFor({ state: 'detached' });
  assert.equal(await resultOf(page, '차량 태그'), '현대 그랜저 2024');
});

test('scrolling through 200 grades shows no gaps', async () => {
  const page = await openGallery('car-pickers');
  const grades = Array.from({ length: 200 }, (_, index) => ({
    ...{ id_cargrade: index + 1, grade: `트림 ${index + 1}`, state: 3 },
    ...{ body_style: '세단', capacity: 5, driving_system: '전륜구동' },
  }));
  // The route must be in place before the dialog asks for the grades. The header lets the page
  // read the reply even if the request goes to another origin.
  await page.route(/car\/grade\/505/, async (route) =>
    route.fulfill({
      json: { data: [{ fuel_type: '휘발유', engine_size: '2.5', grades }] },
      headers: { 'access-control-allow-origin': '*' },
    }),
  );
  await page.getByRole('button', { name: '차량 선택' }).tap();
  await tap(page, ...ORDINARY.slice(0, -1));
  // The space at the end keeps 트림 10 or 트림 100 from matching too.
  await buttonOf(page, '트림 1 ').waitFor();

  // Playwright's touchscreen can only tap, so the swipes are sent through the DevTools protocol,
  // which needs Chromium.
  const input = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', y: number) =>
    input.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 200, y, radiusX: 20, radiusY: 20 }] });
  // Looks at four heights near the left edge. A point with no button beneath it counts as a gap.
  const rowsOnScreen = () =>
    page.evaluate(() =>
      [450, 550, 650, 730].map(
        (y) => document.elementFromPoint(8, y)?.closest('button')?.textContent ?? 'gap',
      ),
    );
  // One swipe drags the finger from 820 up to 400. The limit of 60 swipes makes a list that is
  // stuck fail instead of looping forever.
  for (let swipes = 0; !(await rowsOnScreen()).some((row) => row.startsWith('트림 200')); swipes += 1) {
    assert.ok(swipes < 60, 'The list does not reach its end.');
    await touch('touchStart', 820);
    for (const y of [700, 550, 400]) await touch('touchMove', y);
    await input.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
    // Checked right after the finger is lifted, without waiting for the list to come to rest.
    assert.ok(!(await rowsOnScreen()).includes('gap'));
  }
  await tap(page, '트림 200');
  await sheetOf(page).waitFor({ state: 'detached' });
  assert.equal(await resultOf(page, '차량 선택'), '현대 그랜저 2024 트림 200');
});
