/*
 * Walks through the page of a car in a browser, as a guest or a signed-in member, and checks what
 * holds after a trip to another screen and back: scroll position, bookmarks, likes and reviews.
 * The tests open the app through openCar and then act with two kinds of press: the local one is
 * limited to the car page, while pressInApp serves the screens around it. Expectations are mostly
 * waits that fail by timeout; assertions compare values that are read once, such as bounding
 * boxes, so they come after a wait for the new state.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, VISITOR } from './appPage.mts';
import {
  button,
  buttonWith,
  carPage,
  field,
  press as pressInApp,
  rate,
  see,
  selectTab,
  submitPost,
} from './steps.mts';

const MEMBER = 'hong@example.com';
/** The user has already closed the offer of the price calculator, which guests see on a car's page. */
const { stored } = VISITOR;

/**
 * Without a member the app opens for a guest, which the login test relies on. The address need not
 * be that of a car: some tests start at /home, /bodyType or a list of bookmarks.
 */
const openCar = (address: string, member?: string) => openApp(address, { member, stored });

/**
 * The search is limited to the car page, so a button of the same name elsewhere in the app is not
 * hit. A name may still match several buttons there, and Playwright refuses to click an ambiguous
 * locator, hence first().
 */
const press = (page: Page, name: string | RegExp) =>
  carPage(page).getByRole('button', { name }).first().click();

/**
 * A string matches as a part of the heading, so '현대 그랜저' also accepts '현대 그랜저 2.5 프리미엄'.
 */
const seeCar = (page: Page, name: string) => carPage(page).getByRole('heading', { level: 1, name }).waitFor();

test('the page of a car opens a similar car, and going back restores the scroll position', async () => {
  const { page } = await openCar('/car/1029');
  await seeCar(page, '현대 그랜저 2.5 프리미엄');
  await press(page, /기아 쏘렌토/);
  await seeCar(page, '기아 쏘렌토');
  await carPage(page).getByRole('region', { name: '최근 본 차' }).getByText('현대 그랜저').waitFor();

  await press(page, '뒤로 가기');
  // Both the address and the heading must be those of the first car again before measuring, or the
  // box could come from the page that is being left.
  await page.waitForURL(/\/car\/1029/);
  await seeCar(page, '현대 그랜저');
  // Reading the box does not scroll, unlike a click, so it leaves the position under test alone.
  // It is relative to the viewport, and null if the button is not visible.
  const similar = await carPage(page)
    .getByRole('button', { name: /기아 쏘렌토/ })
    .boundingBox();
  assert.ok(
    similar && similar.y > 0 && similar.y < page.viewportSize()!.height,
    'still scrolled to the similar cars',
  );

  // The app was opened directly at this car, with no screen before it. Going back must still end
  // on a screen with tabs.
  await press(page, '뒤로 가기');
  await page.getByRole('tab', { name: '탐색' }).waitFor();
});

test('choosing a colour changes the car and its photos, and the back button closes the photos', async () => {
  const { page } = await openCar('/car/1029');
  const swatch = carPage(page).getByRole('radio').nth(3);
  await swatch.click();
  // The first character of the value is dropped and the rest lowercased: '#1A2B3C' would become
  // '1a2b3c', and the address of the photo would have to contain '/1a2b3c/studio'.
  const paint = (await swatch.inputValue()).slice(1).toLowerCase();
  await press(page, /^사진/);
  const photo = carPage(page).getByRole('img', { name: '외관 1' });
  assert.match((await photo.getAttribute('src')) ?? '', new RegExp(`/${paint}/studio`));

  // This is the back button of the browser, not the one on the page. Seeing the car afterwards
  // shows that the step closed the photos and not the whole page.
  await page.evaluate(() => history.back());
  await photo.waitFor({ state: 'hidden' });
  await seeCar(page, '현대 그랜저');
});

test('each tab of the page scrolls to its section and is marked there, also for the short last section', async () => {
  const { page } = await openCar('/car/1361');
  const tabs = carPage(page).getByRole('navigation', { name: '바로 가기' });
  for (const name of ['추천', '제원']) {
    await tabs.getByRole('button', { name }).click();
    await tabs.locator('[aria-current="true"]', { hasText: name }).waitFor();
  }
});

test('the link of a car can be copied without the share sheet and without the clipboard API', async () => {
  // The first round has no share function at all; the second has one that rejects. Both must end
  // in the same copied link.
  for (const hasSheet of [false, true]) {
    const { page } = await openCar('/car/1029');
    await page.evaluate((isThere) => {
      // The promise is rejected before the app asks for it. The empty handler on the next line
      // keeps the browser from reporting an unhandled rejection in the meantime.
      const refusal = Promise.reject(new DOMException('Must be handling a user gesture', 'NotAllowedError'));
      refusal.catch(() => undefined);
      const share = { value: isThere ? () => refusal : undefined };
      // Own properties on navigator hide the built-in ones. This has to happen before the button
      // is pressed.
      Object.defineProperties(navigator, { share, clipboard: { value: undefined } });
      // The event bubbles to the window last, after handlers nearer to its target have filled
      // clipboardData. The text is kept in an attribute of the body, where the test can read it.
      window.addEventListener('copy', ({ clipboardData }) => {
        document.body.dataset.copied = clipboardData?.getData('text/plain');
      });
    }, hasSheet);
    await press(page, '공유하기');
    await page.getByText('링크가 복사되었습니다.').waitFor();
    assert.match((await page.locator('body').getAttribute('data-copied')) ?? '', /\/car\/1029$/);
  }
});

test('a bookmark is saved, and the notice about it opens the list of bookmarks', async () => {
  const { page } = await openCar('/car/1001', MEMBER);
  await press(page, '관심 차량 담기');
  await press(page, '보러 가기');
  await page.waitForURL(/\/interest\/0/);
  // A full page load discards what the app held in memory, so the pressed state below has to come
  // from saved data. The path is resolved against the current address because the test does not
  // know the origin.
  await page.goto(new URL('/car/1001', page.url()).href);
  await carPage(page).getByRole('button', { name: '관심 차량 담기', pressed: true }).waitFor();
});

test('after going back, the list of bookmarks still contains a removed car, and later also a new one', async () => {
  const { page } = await openCar('/interest/0', MEMBER);
  // Hidden matches are dropped, and the last of the remaining ones is taken. The locator is
  // evaluated anew at each use, so it also works after the list has been redrawn.
  const row = (name: RegExp) => page.getByRole('button', { name }).filter({ visible: true }).last();
  await pressInApp(page, '북마크 해제');
  await row(/^BMW/).click();
  await seeCar(page, 'BMW 5시리즈');
  await press(page, '뒤로 가기');
  // The removed car keeps its row after the return, and its button now offers to save the bookmark
  // again.
  await row(/^기아 EV6/).waitFor();
  await button(page, '북마크 저장').waitFor();

  await selectTab(page, '최근 본');
  await row(/^현대 아반떼/).click();
  await press(page, '관심 차량 담기');
  await press(page, '보러 가기');
  await page.getByRole('tab', { name: '북마크', selected: true }).waitFor();
  await row(/^현대 아반떼/).waitFor();
});

test('after going back, the list of bookmarks shows what was changed on the pages of the cars', async () => {
  const { page } = await openCar('/interest/1', MEMBER);
  const row = (name: RegExp) => page.getByRole('button', { name }).filter({ visible: true }).last();
  // Needs a list that shows the car. It waits for the notice before going back, so that the
  // bookmark is confirmed by the time the list reappears.
  const mark = async (name: RegExp) => {
    await row(name).click();
    await press(page, '관심 차량 담기');
    await see(carPage(page), '관심 차량에 담았어요.');
    await press(page, '뒤로 가기');
  };
  await mark(/^현대 아반떼/);
  await selectTab(page, '북마크');
  await row(/^현대 아반떼/).waitFor();

  const isOff = button(page, '북마크 저장');
  // Switching off the second bookmark makes isOff match. Saving the same car again on its own page
  // must then make that button vanish from the list.
  await buttonWith(page, '북마크 해제').nth(1).click();
  await isOff.waitFor();
  await mark(/^현대 그랜저/);
  await isOff.waitFor({ state: 'detached' });
  await row(/^현대 그랜저/).waitFor();
});

test('after going back, the page of a car shows a like, a new review and its deletion, at the same scroll position', async () => {
  const { page } = await openCar('/car/1029', MEMBER);
  const post = (text: string) => carPage(page).locator('.post', { hasText: text });
  const other = post('조용함이 취미가 됨');
  await other.scrollIntoViewIfNeeded();
  const place = await other.boundingBox();
  await other.click();
  await pressInApp(page, /^게시글 좋아요, 9개/, '뒤로 가기');
  // Wait for the new count, 10 instead of 9, before measuring, so that the box is taken after the
  // update. The box must equal the old one in position and size.
  await other.getByText('좋아요 10').waitFor();
  assert.deepEqual(await other.boundingBox(), place);

  const writing = button(carPage(page), '한줄평 쓰기');
  await writing.scrollIntoViewIfNeeded();
  const placeOfWriting = await writing.boundingBox();
  await writing.click();
  await rate(page, '별점');
  await field(page, '내용').fill('아이가 잘 잡니다.');
  await submitPost(page);
  await see(page, '아이가 잘 잡니다.');
  await pressInApp(page, '뒤로 가기');
  await post('아이가 잘 잡니다.').waitFor();
  // The new review is already in the list here, and must not have moved the button for writing.
  assert.deepEqual(await writing.boundingBox(), placeOfWriting);
  await post('아이가 잘 잡니다.').click();
  await pressInApp(page, '게시글 메뉴', '삭제하기');
  await page.getByRole('dialog', { name: '삭제하시겠습니까?' }).getByText('삭제하기').click();
  await post('아이가 잘 잡니다.').waitFor({ state: 'detached' });
  // The other review is still there, so the deletion has not simply emptied the list.
  await other.waitFor();
});

test('a bookmark that was removed on the home, but added again on the page of the car, is back on the home', async () => {
  const { page } = await openCar('/home', MEMBER);
  await buttonWith(page, '북마크 해제').first().click();
  const isOff = button(page, '북마크 저장');
  await isOff.waitFor();
  await buttonWith(page, /^현대 그랜저/)
    .first()
    .click();
  await press(page, '관심 차량 담기');
  await see(carPage(page), '관심 차량에 담았어요.');
  await press(page, '뒤로 가기');
  // The button could also vanish because the cars are being redrawn, so the next line expects a
  // saved bookmark as well.
  await isOff.waitFor({ state: 'detached' });
  await buttonWith(page, '북마크 해제').first().waitFor();
});

test('a bookmark asks a guest to log in, and going back leads to the car and to the list', async () => {
  const { page } = await openCar('/bodyType');
  const row = page.getByRole('button', { name: /그랜저/ }).first();
  await row.click();
  await seeCar(page, '현대 그랜저');
  await press(page, '관심 차량 담기');
  await page.getByPlaceholder('이메일을 입력해주세요.').waitFor();
  // The first step back leaves the login, the second leaves the car. Neither may skip a screen.
  await page.evaluate(() => history.back());
  await press(page, '뒤로 가기');
  await page.waitForURL(/bodyType/);
  await row.waitFor();
});

test('a path in the ID of a link does not send the token to another page', async () => {
  const { page, service } = await openCar(`/car/${encodeURIComponent('../event?x=')}`, MEMBER);
  await seeCar(page, '차량을 찾을 수 없어요');
  const withToken = service.requests.filter(({ query }) => query.has('token')).map(({ url }) => url.pathname);
  // encodeURIComponent keeps the dots but escapes '/', '?' and '=', and pathname preserves these
  // escapes. The ID therefore has to stay one segment of the path; unescaped, '../event?x=' would
  // lead from /car-detail/ to /event.
  assert.deepEqual(withToken, ['/car-detail/..%2Fevent%3Fx%3D']);
});
