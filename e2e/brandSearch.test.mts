/*
 * Checks how a guest finds a car by brand, by keyword or by the electric prices of a region. Some
 * tests open a car from a list through visitCar, which compares the position of the row before and
 * after the visit. The others start a second search whose requests fail or stay unanswered, and
 * then look for results of the first one. They let the page settle before counting, because a
 * count reads the page at once and does not wait.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { openApp, VISITOR, whenIdle } from './appPage.mts';
import { see } from './steps.mts';

/** The guest has already closed all messages of the first visit. */
const { stored } = VISITOR;

/**
 * A string matches any part of a name, so short names such as a brand are passed as patterns with
 * ^ and $.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first();
/**
 * The position is relative to the visible area and therefore changes when the list scrolls. There
 * is no box for a hidden row, so the row must be visible.
 */
const topOf = async (page: Page, name: RegExp) => (await button(page, name).boundingBox())!.y;

/** Opens the page of a car from a list and goes back. The row must be in the same position as before. */
async function visitCar(page: Page, grade: RegExp, address: RegExp): Promise<void> {
  await button(page, grade).scrollIntoViewIfNeeded();
  // A trial click runs the checks of a real click, including the wait until the row stands still,
  // but does not press. The position is measured only after that.
  await button(page, grade).click({ trial: true });
  const top = await topOf(page, grade);
  await button(page, grade).click();
  await page.waitForURL(address);
  await page.frameLocator('iframe').getByRole('button', { name: /뒤로/ }).click();
  // Wait until the car's page has closed. If it still covered the row, Playwright would scroll the list.
  await page.locator('iframe').waitFor({ state: 'detached' });
  assert.equal(await topOf(page, grade), top);
}

test('a guest finds a car by its brand and a filter, and going back restores the scroll position', async () => {
  const { page } = await openApp('/search', { stored });
  await button(page, /^현대$/).click();
  await button(page, /^차종$/).click();
  await page.getByRole('checkbox', { name: '세단' }).click();
  await button(page, '확인').click();
  await button(page, /그랜저 24년식.*개 등급/).click();
  await visitCar(page, /^2\.5 프리미엄/, /car\/1029\?from=brand_detail_filter/);

  await button(page, '뒤로 가기').click();
  await button(page, /^BMW$/).click();
  await button(page, /5시리즈 24년식.*개 등급/).waitFor();
});

test('searching for a model opens its row at the top of the list', async () => {
  const { page } = await openApp('/search', { stored });
  await button(page, /^검색$/).click();
  // Asking for the focused text box also checks that the search puts the cursor into its field.
  await page.getByRole('textbox').and(page.locator(':focus')).fill('ev6');
  await button(page, '기아 EV6 24년식').click();
  const row = await page.getByRole('button', { name: /EV6 24년식/, expanded: true }).elementHandle();
  // Polls until the scrolling has ended with the row one row height below the top edge. A row 60
  // pixels high passes with its top at 59 or 61, but not at 62.
  await page.waitForFunction((element) => {
    const { top, height } = element!.getBoundingClientRect();
    return Math.abs(top - height) < 2;
  }, row);
  await visitCar(page, /^롱레인지 에어/, /car\/1223/);

  await button(page, '뒤로 가기').click();
  await button(page, '검색어 지우기').click();
  await page.getByText('최근 검색 모델').waitFor();
});

test("the region that was chosen for electric prices is passed to the car's page", async () => {
  const { page, service } = await openApp('/search', { stored });
  await button(page, /전기차 한 눈에 보기/).click();
  await button(page, '등록 기준지 도움말').click();
  await page.getByText('주민등록상 거주지').waitFor();
  await button(page, '확인').click();
  await button(page, /^서울/).click();
  await button(page, /^경기/).click();
  await button(page, '수원시').click();
  // Makes sure that the app has asked for the prices of the chosen city before the car is opened.
  await service.waitFor(({ query }) => query.get('area2') === '수원시');
  await visitCar(page, /^EV6 24년식 롱레인지 에어/, /car\/1223/);
  // The hosted page receives the same region under another name, city instead of area2.
  await service.waitFor(({ role, query }) => role === 'web' && query.get('city') === '수원시');
});

/**
 * Two searches of the same kind. The second one fails or takes long. The result of the first must not appear under it.
 */
const PREVIOUS_RESULTS = [
  {
    name: 'if the electric prices of a region fail to load, those of the previous region disappear',
    first: /전기차 한 눈에 보기/,
    shows: /^코나 일렉트릭/,
    request: /electric\/price-list/,
    fails: true,
    openNext: async (page: Page) => {
      await button(page, /^서울/).click();
      await button(page, /^부산/).click();
      await see(page, '실거래가를 불러오지 못했습니다.');
    },
  },
  {
    name: 'while the popular cars of a region are loading, those of the previous region are hidden',
    first: /전기차 한 눈에 보기/,
    shows: /^4,257/,
    request: /popular-rank/,
    fails: false,
    openNext: async (page: Page) => {
      await button(page, /^서울/).click();
      // Starts to wait before the click, so that the request cannot be missed.
      const asked = page.waitForRequest(/popular-rank/);
      await button(page, /^부산/).click();
      await asked;
    },
  },
  {
    name: 'while a brand is loading, the notice and the popular cars of the previous brand are hidden',
    first: /^현대$/,
    shows: /견적 요청 5,234건|^2\.5 프리미엄$/,
    request: /monthly-notice|popular-rank/,
    fails: false,
    openNext: async (page: Page) => {
      await button(page, '뒤로 가기').click();
      await button(page, /^BMW$/).click();
      // The models of the new brand are not held back, so their row proves that the brand has
      // changed while its notice and popular cars are still missing.
      await button(page, /5시리즈 24년식.*개 등급/).waitFor();
    },
  },
];

for (const { name, first, shows, request, fails, openNext } of PREVIOUS_RESULTS) {
  void test(name, async () => {
    const { page } = await openApp('/search', { stored });
    await button(page, first).click();
    await see(page, shows);
    // Set up only after the first results are visible, so it affects just the second search. If
    // the handler neither aborts nor continues a request, that request stays pending, which keeps
    // the app in its loading state.
    await page.route(request, (route) => (fails ? route.abort() : undefined));
    await openNext(page);
    await whenIdle(page);
    // Counts only visible matches, so old results may stay in the document as long as they are
    // hidden.
    assert.equal(await page.getByText(shows).filter({ visible: true }).count(), 0);
  });
}

test('while the results for a keyword are loading, those of the previous keyword are hidden', async () => {
  const { page } = await openApp('/search', { stored });
  await button(page, /^검색$/).click();
  const input = page.getByRole('textbox', { name: '모델 검색' });
  await input.fill('그랜');
  await see(page, '현대 그랜저 24년식');
  // Resolves when the first request is caught. The request is never answered, so the new keyword
  // is still loading when the old result is counted.
  const asked = new Promise((ask) => void page.route(/autocomplete/, ask));
  await input.fill('쏘나타');
  await asked;
  await whenIdle(page);
  assert.equal(await page.getByText('현대 그랜저 24년식').count(), 0);
});
