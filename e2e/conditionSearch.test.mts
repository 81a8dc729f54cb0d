/*
 * Tests the search by conditions: setting filters, opening the results, and going back to them.
 * The tests work on the page through locators, and check what the app asked for in the requests
 * that the service has recorded. Positions are compared through centreOf, which measures an
 * element within the window. One test holds back the answers to searches, to see how the old list
 * behaves in the meantime.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Locator, Page } from 'playwright-core';

import { openApp, VISITOR, whenIdle, whenLoaded } from './appPage.mts';
import { until } from './patience.mts';
import type { Service } from '../service/server';

const { stored } = VISITOR;

const control = (page: Page, role: 'button' | 'checkbox' | 'slider', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true });

/**
 * Reads the service's growing list of requests anew at each call, so the result covers the whole
 * test up to that moment.
 */
const searchesOf = ({ requests }: Service) =>
  requests.filter(({ method, url }) => method === 'GET' && url.pathname.startsWith('/v7/car/search/'));

async function centreOf(thumb: Locator) {
  // Hovering scrolls the element into view and waits until it stands still. Without it, the box
  // could be measured outside the window or in the middle of an animation.
  await thumb.hover();
  const { x, y, width, height } = (await thumb.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

test('the price can be set by touch, mouse and keyboard, and the list of results keeps its scroll position', async () => {
  const { page, service } = await openApp('/search/1', { stored });
  const [lower, upper] = [control(page, 'slider', '가격대 최소'), control(page, 'slider', '가격대 최대')];
  const [start, end] = [await centreOf(lower), await centreOf(upper)];
  // The width of one slider step. This needs the thumbs to be at both ends of a scale that starts
  // at 0: if they are 300 points apart and the maximum is 30, a step is 10 points wide.
  const gap = (end.x - start.x) / Number(await upper.getAttribute('aria-valuemax'));
  const isPriced = ({ url }: { url: URL }) => url.searchParams.has('price_min');

  const screen = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', end);
  // The finger also strays 40 points upwards, which must not end the drag.
  await touch('touchMove', { x: end.x - 7 * gap, y: end.y - 40 });
  await page.getByText(/^1,000만원\s~\s7,000만원$/).waitFor();
  // The label already shows the new price, but the finger is still down. The search must wait
  // until it is lifted.
  assert.equal(searchesOf(service).some(isPriced), false);
  await touch('touchEnd');
  await service.waitFor(({ url }) => url.search.endsWith('price_min=10000000&price_max=70000000'));

  await page.mouse.move(start.x, start.y);
  await page.mouse.down();
  await page.mouse.move(start.x + 2 * gap, start.y + 60, { steps: 5 });
  await page.mouse.up();
  await lower.press('ArrowRight');
  // Three steps, two by mouse and one by key, have raised the minimum from 10,000,000 to
  // 25,000,000 won. The maximum from the touch must survive them.
  await service.waitFor(({ url }) => url.search.endsWith('price_min=25000000&price_max=70000000'));

  await control(page, 'button', /모델보기/).click();
  await page.getByText('2,500만원 ~ 7,000만원', { exact: true }).last().waitFor();
  // The index starts at 0, so this is the 31st row, far enough down that the list has to scroll.
  const row = page.getByRole('button', { name: /\d만원.*%/ }).nth(30);
  await row.scrollIntoViewIfNeeded();
  const place = await centreOf(row);
  await row.click();
  await page.waitForURL(/\/car\/\d+/);
  await page.goBack();
  await page.waitForURL(/nonElectricSearchResult/);
  await row.waitFor();
  const { y, height } = (await row.boundingBox())!;
  // Compares the row's middle before and after the visit to the car's page, in whole points, so
  // that fractions of a point don't matter.
  assert.equal(Math.round(y + height / 2), Math.round(place.y));
});

test('the tabs stay in place when the browser scrolls to a button', async () => {
  const { page } = await openApp('/search/1', { stored });
  const segment = page.getByRole('tab', { name: '일반차' });
  const place = await centreOf(segment);
  // scrollIntoView moves every scrollable ancestor that it can, also sideways. The tabs must not
  // be carried along.
  await control(page, 'button', '쿠페').evaluate((button) => button.scrollIntoView({ inline: 'start' }));
  assert.deepEqual(await centreOf(segment), place);
});

test('the filters for ordinary and for electric cars are unchanged after going back from the results', async () => {
  const { page, service } = await openApp('/search/1', { stored });
  await control(page, 'button', '상세 검색').click();
  await page.getByRole('tab', { name: '전기차' }).click();
  await control(page, 'button', '서울').click();
  await page.getByRole('button', { name: '부산' }).click();
  await control(page, 'button', 'SUV').click();
  await control(page, 'button', /모델보기/).click();
  await service.waitFor(({ query }) => query.get('area_1') === '부산광역시' && query.has('query_order'));
  await page
    .getByRole('button', { name: /\d만원.*%/ })
    .first()
    .click();
  await page.waitForURL(/\/car\/\d+/);
  await page.goBack();
  await page.getByRole('button', { name: 'SUV 조건 삭제' }).waitFor();
  await page.goBack();

  await control(page, 'button', '부산').waitFor();
  // The tab also remembers its filters while another page of the tab covers it.
  await page.getByRole('tab', { name: '검색', exact: true }).click();
  await control(page, 'button', /전기차 한 눈에 보기/).click();
  await page.waitForURL(/\/brand\//);
  await page.goBack();
  await page.getByRole('tab', { name: '조건별 검색' }).click();
  await page.getByRole('tab', { name: '일반차' }).click();
  await control(page, 'button', '제로백 도움말').click();
  await page.getByText('정지상태에서 시속 100㎞까지 도달하는 데 걸리는 시간').waitFor();
  // This counts over the whole test, so an extra search of this kind, caused by going back or by
  // switching tabs, would fail here.
  assert.equal(searchesOf(service).filter(({ query }) => query.has('mode')).length, 2);
});

test("the region of the electric results is passed to the car's page, and survives a reload", async () => {
  const { page } = await openApp('/search/1', { stored });
  await page.getByRole('tab', { name: '전기차' }).click();
  await control(page, 'button', '서울').click();
  for (const name of [/^경기/, '성남시']) await page.getByRole('button', { name }).click();
  await control(page, 'button', 'SUV').click();
  await control(page, 'button', /모델보기/).click();
  await page
    .getByRole('button', { name: /^롱레인지 에어/ })
    .first()
    .click();
  // A locator is looked up again at each use, so this one also finds the text in the new frame
  // after the reload.
  const subsidy = page.frameLocator('iframe').getByText('전기차 보조금 (경기 성남시)');
  await subsidy.waitFor();
  await page.reload();
  await subsidy.waitFor();
});

test('while a search is running, cars that no longer match the filter cannot be opened', async () => {
  const { page } = await openApp('/search/1', { stored });
  let gate: Promise<void> | undefined;
  let release = () => {};
  // Replaces the gate with a new promise that stays pending until release is called. Before the
  // first hold the gate is undefined, and awaiting that lets a search pass at once. A search waits
  // for the gate that is in place when it arrives, so call release before the next hold, which
  // overwrites it.
  const hold = () => void (gate = new Promise((open) => (release = open)));
  const search = /car\/search\/normal/;
  await page.route(search, async (route) => {
    await gate;
    await route.continue();
  });
  const row = (name: string) =>
    page.getByRole('button', { name, includeHidden: true }).filter({ visible: true });
  /** Presses a row by touch and by keyboard. Neither may have an effect. */
  async function pressInVain(name: string): Promise<void> {
    // With force, the click skips the checks for whether the row can be pressed. Otherwise it
    // would wait for a blocked row until it timed out.
    for (const press of [() => row(name).click({ force: true }), () => row(name).press('Enter')]) {
      await press();
      // An opening that had only just begun would not show in the address yet.
      await whenIdle(page);
      assert.match(page.url(), /nonElectricSearchResult/);
    }
  }

  await control(page, 'button', '컨버터블').click();
  await control(page, 'button', '8대 모델보기').click();
  await row('M40i').waitFor();
  await page.goBack();
  hold();
  await control(page, 'button', '컨버터블').click();
  await control(page, 'button', '왜건').click();
  // Both filters find 8 cars, so the button has the same name as before.
  await control(page, 'button', '8대 모델보기').click();
  await control(page, 'button', '왜건 조건 삭제').waitFor();
  // The answer for the new filter is held back, so this convertible is still in the list. It must
  // not open, but the list must still scroll.
  await pressInVain('M40i');
  const { y } = (await row('M40i').boundingBox())!;
  await row('M40i').hover({ force: true });
  await page.mouse.wheel(0, 100);
  await until(
    async () => (await row('M40i').boundingBox())!.y < y,
    () => 'The list stands still.',
  );
  release();
  await row('M40i').waitFor({ state: 'detached' });

  // When the user goes back to the results, the app searches for the same cars again.
  const grade = control(page, 'button', /^320d/);
  await grade.click();
  await page.waitForURL(/\/car\/\d+/);
  hold();
  // Start listening before going back, or the request could be over before anyone waits for it.
  const asked = page.waitForRequest(search);
  await page.goBack();
  await asked;
  // The search is held again, but the filter is the same. These cars still match, so the row must
  // open.
  await grade.click();
  await page.waitForURL(/\/car\/\d+/);
  release();
  await page.goBack();
  await whenLoaded(page);

  hold();
  await control(page, 'checkbox', '판매 중만 보기').click();
  await page.getByText('6대', { exact: true }).waitFor({ state: 'detached' });
  await pressInVain('320d 투어링 M 스포츠');
  release();
  // The filter has reduced the 6 cars, but must leave at least one.
  await page.getByText(/^[1-5]대$/).waitFor();
});
