/*
 * Tests the lists of the home and the rankings behind them, by price and by body style, as well as
 * viewed cars and bookmarks. Most tests start at the home or at a ranking's address and act as a
 * user would. They then check the page, the address, and the requests that arrived at the service.
 * `asked` waits for a request with an exact query, and `logged` fetches the data of an event from
 * the log.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import { buttonWith } from './steps.mts';
import { answerWithData, createRoute, refuse } from '../service/http';
import type { Service } from '../service/server';

/** The user has closed everything that covers the home, including the ad. */
const stored = { ...RETURNING_VISITOR, expirationTime: String(Number.MAX_SAFE_INTEGER) };

type EventData = Record<string, unknown>;

const PRICE_LIST = '/v7/car/popular-rank/price';

/**
 * If `selected` is left out, the tab matches in either state. The exact name keeps "40만원" from
 * matching longer names.
 */
const tab = (page: Page, name: string, selected?: boolean) =>
  page.getByRole('tab', { name, exact: true, selected });

/**
 * The query is compared as text, so the order of its parameters matters.
 */
const asked = (service: Service, path: string, query: string) =>
  service.waitFor(({ method, url }) => method === 'GET' && url.pathname === path && url.search === query);

/** Waits until the event log has received an event with this name, and returns the data of the event. */
async function logged(service: Service, name: string): Promise<EventData | undefined> {
  // Bodies of any request come through here, so one without a list of events simply yields
  // undefined.
  const find = (body: unknown) =>
    (body as { events?: { name: string; data: EventData }[] } | undefined)?.events?.find(
      (event) => event.name === name,
    );
  // Searches twice: first to recognise the request, then to take the event out of it.
  return find((await service.waitFor(({ body }) => Boolean(find(body)))).body)?.data;
}

test('a price tab of the home opens its ranking, where a chosen payment method lasts until the user goes back', async () => {
  const { page, service } = await openApp('/home', { stored });
  await tab(page, '40만원').click();
  await buttonWith(page, '40~50만원대 인기 차량 더보기').click();
  // The tab's 40 stands for 400,000 won, and 4 goes with "렌트", the method selected at the start.
  await asked(service, PRICE_LIST, '?price=400000&buy_type=4');
  await page.getByText('월 납입료에 보험료 및 세금 포함').first().waitFor();

  await buttonWith(page, '구매 방법: 렌트').click();
  await buttonWith(page.getByRole('dialog', { name: '구매 방법' }), /^할부/).click();
  await asked(service, PRICE_LIST, '?price=400000&buy_type=2');
  await buttonWith(page, '구매 방법: 할부').waitFor();

  await buttonWith(page, '뒤로').click();
  // Waits until the old ranking has gone, so that the check below sees the newly opened one.
  await buttonWith(page, '구매 방법: 할부').waitFor({ state: 'detached' });
  await buttonWith(page, '40~50만원대 인기 차량 더보기').click();
  // The choice of "할부" is forgotten, and the ranking starts with "렌트" again.
  await buttonWith(page, '구매 방법: 렌트').waitFor();

  // The event carries the tab's number 40, not the 400,000 of the request.
  assert.deepEqual(await logged(service, 'view_byprice_car'), { price: 40, from: 'home' });
  assert.equal((await logged(service, 'home_byprice_car_click'))?.action, '[40만원]');
});

test('the payment method in a link applies to every tab, and the address changes with the tab', async () => {
  const { page, service } = await openApp('/priceRange/60/LEASE', { stored });
  await tab(page, '60만원', true).waitFor();
  // `60/LEASE` in the address becomes a price of 600,000 and the type 3, which must stay the same
  // on the next tab.
  await asked(service, PRICE_LIST, '?price=600000&buy_type=3');

  await tab(page, '80만원').click();
  await asked(service, PRICE_LIST, '?price=800000&buy_type=3');
  await buttonWith(page, '구매 방법: 리스').waitFor();
  await page.waitForURL('**/priceRange/80/LEASE');
});

test('a body style on the home opens its ranking, and a row of the ranking opens its car', async () => {
  const { page, service } = await openApp('/home', { stored });
  await tab(page, '해치백').click();
  await buttonWith(page, '해치백 인기 차량 더보기').click();
  await page.waitForURL(/bodyType\/hatchback/);

  await tab(page, '미니밴').click();
  await page.waitForURL(/bodyType\/miniVan/);
  await buttonWith(page, /기아 카니발 24년식/).click();
  // The event names the body style with which the ranking was opened, although "미니밴" has been
  // selected since.
  assert.deepEqual(await logged(service, 'view_bodytype_car'), { type: 'hatchback', from: 'home' });
  assert.equal(
    (await logged(service, 'home_bodytype_car_detail_click'))?.action,
    '[미니밴] 더보기 > 차량 리스트',
  );
});

test('rankings that fail to load do not claim to be empty, and one button reloads all of them', async () => {
  // The route reads this at each request, so the server can recover in the middle of the test.
  let isDown = true;
  const overrides = [
    createRoute('main', 'GET', 'v7/car/popular-rank/body-style', () =>
      isDown ? refuse(500, '점검 중') : answerWithData([]),
    ),
  ];
  // No tab belongs to "tank", and the page is expected to select "세단" instead.
  const { page } = await openApp('/bodyType/tank', { stored, overrides });
  await tab(page, '세단', true).waitFor();
  const retry = page.getByRole('button', { name: '다시 시도하기' });
  // Without `first()`, Playwright demands a single match, so a second visible button would fail
  // here.
  await retry.waitFor();
  // An error must not look like an empty ranking. The text may appear only after the retry has
  // succeeded.
  assert.equal(await page.getByText('인기 차량이 없습니다.').count(), 0);
  isDown = false;
  await retry.click();
  await page.getByText('인기 차량이 없습니다.').first().waitFor();
  // Another tab must be free of errors too, without a retry of its own.
  await tab(page, 'SUV').click();
  await tab(page, 'SUV', true).waitFor();
  await retry.waitFor({ state: 'detached' });
});

test('going back from a ranking that is still loading closes the loading overlay', async () => {
  // The promise never settles, so the ranking keeps loading for as long as the test runs.
  const overrides = [
    createRoute('main', 'GET', 'v7/car/popular-rank/body-style', () => new Promise(() => undefined)),
  ];
  const { page } = await openApp('/home', { stored, overrides });
  await buttonWith(page, '세단 인기 차량 더보기').click();
  await page.getByRole('progressbar', { name: '불러오는 중' }).waitFor();
  let isWaitedFor = true;
  // Turns false for good once a request for the ranking fails or is cancelled. It has to be
  // registered before going back.
  page.on('requestfailed', (request) => (isWaitedFor &&= !request.url().includes('body-style')));
  await page.goBack();
  await page.getByRole('progressbar', { name: '불러오는 중' }).waitFor({ state: 'detached' });
  // The request was still open, so the overlay closed because the user left and not because
  // loading ended.
  assert.ok(isWaitedFor);
});

test('after going back, the home shows a guest the cars that were viewed on this device', async () => {
  const { page, service } = await openApp('/home', { stored });
  await buttonWith(page, 'HOT글').waitFor();
  // Checked only after the home has loaded. Without viewed cars, a guest's home has nothing to ask
  // for.
  assert.ok(!service.requests.some(({ url }) => url.pathname.endsWith('car/interest')));

  await buttonWith(page, '세단 인기 차량 더보기').click();
  await page.waitForURL(/bodyType/);
  // The list mixes a string and a number on purpose of coverage: both must end up in the query as
  // `1029,1361`.
  await page.evaluate(() => localStorage.setItem('viewedCarGradeIdList', '["1029",1361]'));
  // There is no reload, so the home itself has to read the stored list again.
  await page.goBack();
  await asked(service, '/v7.1/guest/car/interest', '?grades=1029,1361');
  await page.getByRole('heading', { name: '방금 본 그랜저과 비슷한' }).waitFor();
  await buttonWith(page, '관심 차량').click();
  await page.waitForURL(/interest\/1/);
});

test('after going back, the home shows the current bookmarks of a member', async () => {
  const { page, service } = await openApp('/home', { stored, member: 'hong@example.com' });
  await buttonWith(page, '북마크 해제').first().click();
  // Leaves the page only after the change has reached the service; otherwise the home could load
  // the old bookmarks.
  await service.waitFor(({ method, url }) => method !== 'GET' && url.pathname.includes('push'));
  await buttonWith(page, '북마크 저장').waitFor();

  await buttonWith(page, '관심 차량').click();
  await page.waitForURL(/interest\/0/);
  await page.goBack();
  // Waits for loaded bookmarks first, since the check below would also pass on an empty page.
  await buttonWith(page, '북마크 해제').first().waitFor();
  // The row whose bookmark was removed is gone once the home shows the current list.
  await buttonWith(page, '북마크 저장').waitFor({ state: 'detached' });
});

test('a swipe opens the next tab of the ranking, and hidden tabs cannot get the focus', async () => {
  const { page, service } = await openApp('/priceRange/20', { stored });
  await buttonWith(page, /^1 /).waitFor();
  // Playwright's own touchscreen can tap but not drag, so the touches are sent through Chromium's
  // debugging protocol.
  const touch = await page.context().newCDPSession(page);
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: 350, y: 400 }] });
  // Ten moves, from 320 down to 50, drag the finger 300 pixels to the left in all.
  for (let x = 320; x > 40; x -= 30) {
    await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x, y: 400 }] });
  }
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await tab(page, '40만원', true).waitFor();
  await asked(service, PRICE_LIST, '?price=400000&buy_type=4');

  // Hidden elements are normally left out of a search by role, so they have to be included here.
  const hiddenSelector = page.getByRole('button', { name: '구매 방법: 렌트', includeHidden: true }).last();
  await hiddenSelector.focus();
  // Focusing an element that cannot take the focus raises no error, so the test compares it with
  // the active element.
  assert.equal(await hiddenSelector.evaluate((element) => element === document.activeElement), false);
});

test('dragging the ranking to the side with the mouse opens no car', async () => {
  const { page } = await openApp('/priceRange/20', { stored });
  // A row must be under the mouse, or the drag could not open a car by mistake.
  await buttonWith(page, /^1 /).waitFor();
  await page.mouse.move(350, 400);
  await page.mouse.down();
  // Several steps make the browser report a movement rather than one jump.
  await page.mouse.move(50, 400, { steps: 10 });
  await page.mouse.up();
  await tab(page, '40만원', true).waitFor();
  // The next tab is selected and the address is still that of the ranking, so the release did not
  // count as a click on a row.
  assert.match(page.url(), /priceRange/);
});
