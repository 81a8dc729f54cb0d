/*
 * Checks that links, redirects and messages of hosted pages open the right screens of the app, and
 * that going back then leads through them in the right order. A hosted page runs in an iframe on
 * the `www` host, while the app itself is on the `m` host. `openLinkingPage` shows a page written
 * by the test above the home, and the test then clicks in it or sends messages with `post`. Many
 * tests type "half" into an input first: the text is lost if the page is loaded again, so it shows
 * whether the page was kept.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';

import type { Frame } from 'playwright-core';

import { MEMBER, openApp, VISITOR, whenLoaded } from './appPage.mts';
import { waitForHostedPage } from './hostedPage.mts';
import { until } from './patience.mts';
import { button, submitLogin } from './signIn.mts';
import { confirm, consultationForm, press, calculateForSixtyMonths, see, selectTab } from './steps.mts';
import { answerWithHtml, createRoute } from '../service/http';

/**
 * The path is relative to the working directory, so the tests must be started from the folder that
 * contains `service`.
 */
const BRIDGE = `<script>${readFileSync('service/pages/appBridge.js', 'utf8')}</script>`;
const CAR = /\/car\/1029/;

/**
 * Sends a message to the app in the way a hosted page does, as JSON text. The page is on another
 * host than the app, and `*` lets the message through whatever the app's address is.
 */
const post = (frame: Frame, message: object) =>
  frame.evaluate((text) => parent.postMessage(text, '*'), JSON.stringify(message));

/** Opens a hosted page above the home. `content` returns its HTML, and gets the address of the app for its links. */
async function openLinkingPage(content: (app: string) => string, more: Parameters<typeof openApp>[1] = {}) {
  // The port is only known once the service runs, so the links are made when the page is
  // requested.
  const advice = createRoute('web', 'GET', 'advice', ({ url }) =>
    answerWithHtml(content(`http://m.kavrin.localhost:${url.port}`)),
  );
  const overrides = [advice, ...(more.overrides ?? [])];
  // `overrides` must stand last. Otherwise the list in `more` would replace this one, and the
  // advice page would be missing.
  const { page, service } = await openApp('/tos', { ...VISITOR, ...more, overrides });
  const app = `http://m.kavrin.localhost:${service.port}`;
  // Encoding turns the whole inner address into a single part of the path. The part after it is
  // the title 안내, which tests look for in the header.
  const addressOf = (path: string) =>
    `${app}/web/${encodeURIComponent(`http://www.kavrin.localhost:${service.port}/${path}`)}/%EC%95%88%EB%82%B4`;
  // The home comes first, so that there is an entry in the history to which the tests can go back.
  await page.goto(`${app}/home`);
  await button(page, '내차팔기').waitFor();
  // Some tests use pictures that never load. Waiting for the `load` event would then take forever.
  await page.goto(addressOf('advice'), { waitUntil: 'domcontentloaded' });
  return { page, service, app, addressOf };
}

for (const isBridged of [true, false]) {
  const kind = isBridged ? 'a page' : 'a page without the script for the app';
  test(`a link to the mobile web on ${kind} opens the screen of the app, and the back button returns to the page`, async () => {
    const overrides = [
      createRoute('web', 'GET', 'short', ({ url }) => ({
        status: 302,
        headers: { location: `http://m.kavrin.localhost:${url.port}/car/1029` },
      })),
    ];
    const { page, app, addressOf } = await openLinkingPage(
      (to) => `${isBridged ? BRIDGE : ''}<a href="${to}/car/1029">Car</a><a href="${to}">Front</a><input>`,
      { overrides },
    );
    // The first two rounds open the car by the link. The third goes forward to the car that the
    // second round has left, so the page must also survive that.
    for (const step of ['goBack', 'goBack', 'goForward'] as const) {
      const advice = await waitForHostedPage(page, 'advice');
      await advice.locator('input').fill('half');
      if (step === 'goForward') await page.goForward();
      else await advice.getByText('Car').click();
      await page.waitForURL(CAR);
      await waitForHostedPage(page, 'car-detail');
      await page.goBack();
      await page.waitForURL(/\/web\//);
      assert.equal(await (await waitForHostedPage(page, 'advice')).locator('input').inputValue(), 'half');
      await page.getByRole('heading', { name: '안내' }).waitFor();
    }
    // One press must be enough. The three visits to the car may leave no entries between the page
    // and the home.
    await press(page, '뒤로 가기');
    await page.waitForURL(/\/home/);

    await page.goto(addressOf('advice'));
    await (await waitForHostedPage(page, 'advice')).getByText('Front').click();
    await page.waitForURL(/\/home/);

    // Here the address of the hosted page is itself a screen of the app, or redirects to one. The
    // car has to take the place of the hosted page, or going back would run into the redirect
    // again.
    for (const address of [
      `${app}/web/${encodeURIComponent(`${app}/car/1029`)}/%EC%95%88%EB%82%B4`,
      addressOf('short'),
    ]) {
      await page.goto(address);
      await page.waitForURL(CAR);
      await waitForHostedPage(page, 'car-detail');
      await page.goBack();
      await page.waitForURL(/\/home/);
    }
  });
}

for (const [way, content] of [
  [
    'a script',
    (app: string) => `<script>setTimeout(() => (location.href = '${app}/car/1029'), 100)</script>`,
  ],
  ['a refresh', (app: string) => `<meta http-equiv="refresh" content="1; url=${app}/car/1029">`],
] as const) {
  test(`a page that redirects to the app by ${way} is replaced by the screen of the app`, async () => {
    const { page, service } = await openLinkingPage(content);
    await page.waitForURL(CAR);
    await waitForHostedPage(page, 'car-detail');
    await whenLoaded(page);
    await page.goBack();
    await page.waitForURL(/\/home/);
    // Wait and look at the address once more. If the redirecting page were still in the history,
    // it could send the user to the car again after a moment.
    await whenLoaded(page);
    assert.match(page.url(), /\/home/);
    const loads = service.requests.filter(
      ({ method, url }) => method === 'GET' && url.pathname === '/advice',
    );
    // A second request would mean that going back has opened the redirecting page again.
    assert.equal(loads.length, 1);
  });
}

test('the back button stops at each address that a hosted page has opened below a notice', async () => {
  const overrides = [
    createRoute('web', 'GET', 'done', ({ url }) =>
      answerWithHtml(`${BRIDGE}<a href="http://m.kavrin.localhost:${url.port}/car/1029">Car</a>`),
    ),
  ];
  // The message opens a notice, and 100 ms later the page moves on to `/done` while that notice is
  // still open. So the new address gets into the history above the notice's own step.
  const send = `<script>
    function send() {
      parent.postMessage('{"target":"consultingComplete"}', '*');
      setTimeout(() => (location.href = '/done'), 100);
    }
  </script>`;
  const { page } = await openLinkingPage(() => `${BRIDGE}${send}<button onclick="send()">Apply</button>`, {
    overrides,
  });
  await (await waitForHostedPage(page, 'advice')).getByText('Apply').click();
  const done = await waitForHostedPage(page, 'done');
  await press(page, '확인');
  await done.getByText('Car').click();
  await page.waitForURL(CAR);
  await page.goBack();
  await page.waitForURL(/\/web\//);
  await waitForHostedPage(page, 'done');
  // This only moves the hosted page, from `/done` back to the first address. The step after it
  // leaves the screen for the home.
  await page.evaluate(() => history.back());
  await (await waitForHostedPage(page, 'advice')).getByText('Apply').waitFor();
  await page.goBack();
  await page.waitForURL(/\/home/);
});

test('after going back from the calculator of another car, the first calculator has its own prices again', async () => {
  const { page, service } = await openApp('/estimate-calculator/1361', MEMBER);
  await calculateForSixtyMonths(page, '리스', '954,210원');
  const consult = '입력한 조건으로 구매 상담 신청하기';
  await press(page, consult);
  const appLink = `http://m.kavrin.localhost:${service.port}/estimate-calculator/1029`;
  // The consultation page asks the app to open the calculator of car 1029 above that of car 1361.
  await post(await waitForHostedPage(page, '/consulting'), { appLink });
  await page.waitForURL(/1029/);
  // Wait for the name of the other car, so that its data has arrived before the test goes back.
  await see(page, '2.5 프리미엄');
  await page.goBack();
  await page.waitForURL(/Consulting/);
  await page.goBack();
  await page.waitForURL(/1361/);
  // Calculating again must use car 1361, and so must the consultation that is opened from it. Both
  // have to show the same price as before the visit to the other car.
  await press(page, '리스 견적 계산하기');
  await see(page, '954,210원');
  await press(page, consult);
  await see(consultationForm(page), '954,210원');
});

test('after going back from another cafe, the first cafe shows its posts again', async () => {
  const { page, service } = await openApp('/forum/101', MEMBER);
  await press(page, '차량검색');
  await selectTab(page, '커뮤니티');
  const appLink = `http://m.kavrin.localhost:${service.port}/forum/105`;
  await post(await waitForHostedPage(page, 'new-community'), { appLink });
  await page.waitForURL(/105/);
  await see(page, '활동점수');
  // The way back from cafe 105 has three steps: the community tab, the search and cafe 101.
  for (const address of [/community/, /search/, /101/]) {
    await page.goBack();
    await page.waitForURL(address);
  }
  await see(page, '활동점수');
});

test('after a notice on a hosted page, a car above the page and a reload, the back button leads to the page', async () => {
  const { page } = await openLinkingPage((app) => `${BRIDGE}<a href="${app}/car/1029">Car</a>`);
  const advice = await waitForHostedPage(page, 'advice');
  await post(advice, { target: 'consultingComplete' });
  await page.getByRole('alertdialog').waitFor();
  // The page adds an entry of its own while the dialog is open, so the history has one more step
  // than the app has made.
  await advice.evaluate(() => history.pushState(null, '', '#2'));
  await confirm(page, '확인');
  await advice.getByText('Car').click();
  await page.waitForURL(CAR);
  // After a reload the app has lost what it kept in memory. It has to find the way back from what
  // the browser has kept.
  await page.reload();
  await waitForHostedPage(page, 'car-detail');
  await page.goBack();
  await page.waitForURL(/\/web\//);
  await waitForHostedPage(page, 'advice');
  // A single press leaves the page, in spite of the entry `#2` that it had added before.
  await press(page, '뒤로 가기');
  await page.waitForURL(/\/home/);
});

test('a page that has replaced one with several history entries keeps its text after going back', async () => {
  const overrides = [
    createRoute('web', 'GET', 'next', ({ url }) =>
      answerWithHtml(`${BRIDGE}<a href="http://m.kavrin.localhost:${url.port}/car/1029">Car</a><input>`),
    ),
  ];
  const { page, service } = await openLinkingPage(() => BRIDGE, { overrides });
  const advice = await waitForHostedPage(page, 'advice');
  // Gives the first page two entries in the history. The app has to deal with both when the next
  // page takes its place.
  await advice.evaluate(() => history.pushState(null, '', '#2'));
  const url = `http://www.kavrin.localhost:${service.port}/next`;
  await post(advice, { target: 'navigateInApp', navTarget: 'Web', navParams: { url } });
  const next = await waitForHostedPage(page, 'next');
  await next.locator('input').fill('half');
  await next.getByText('Car').click();
  await page.waitForURL(CAR);
  await page.goBack();
  await page.waitForURL(/next/);
  await whenLoaded(page);
  assert.equal(await (await waitForHostedPage(page, 'next')).locator('input').inputValue(), 'half');
});

test('a message that names a screen without a tab opens the home', async () => {
  const { page } = await openLinkingPage(() => BRIDGE);
  // The app has no tab for this screen. It must fall back to the home's tab instead of showing
  // none as selected.
  const message = { target: 'navigateInApp', navTarget: 'Main', navParams: { screen: 'Recommend' } };
  await post(await waitForHostedPage(page, 'advice'), message);
  await page.getByRole('tab', { name: '홈', selected: true }).waitFor();
});

test('going back twice while a hosted page is still loading leads to the screen below the page', async () => {
  let visits = 0;
  const { page } = await openLinkingPage(
    // When the page loads for the second time, it never finishes loading.
    (app) => `<a href="${app}/car/1029">Car</a>${(visits += 1) > 1 ? '<img src="/endless">' : ''}`,
    { overrides: [createRoute('web', 'GET', 'endless', () => new Promise<never>(() => undefined))] },
  );
  await (await waitForHostedPage(page, 'advice')).getByText('Car').click();
  await page.waitForURL(CAR);
  await page.goBack();
  await page.waitForURL(/\/web\//);
  // The address of the app changes before the page is requested. Only the second visit proves that
  // the page is loading now.
  await until(
    () => visits > 1,
    () => 'The page has not come back.',
  );
  // Go back a moment later. If the script left the page at once, Playwright would get no answer from it.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await page.waitForURL(/\/home/);
});

test('a link from a hosted page to another one opens that above, and the first page keeps its text', async () => {
  const { page } = await openLinkingPage((app) => {
    // Makes the address of another hosted page from that of the app by changing the host from `m`
    // to `www`.
    const other = encodeURIComponent(`${app.replace('//m.', '//www.')}/event`);
    return `${BRIDGE}<a href="${app}/web/${other}/B">Page</a><input>`;
  });
  const advice = await waitForHostedPage(page, 'advice');
  await advice.locator('input').fill('half');
  await advice.getByText('Page').click();
  await waitForHostedPage(page, '/event');
  await page.goBack();
  await page.getByRole('heading', { name: '안내' }).waitFor();
  // `advice` is still the frame from the start of the test. Reading from it would fail if the app
  // had removed its iframe.
  assert.equal(await advice.locator('input').inputValue(), 'half');
});

test('the back arrow leaves a page that redirects after it has loaded', async () => {
  const overrides = [createRoute('web', 'GET', 'next', () => answerWithHtml('<p>Next</p>'))];
  const { page } = await openLinkingPage(
    () => `<script>setTimeout(() => (location.href = '/next'), 100)</script>`,
    { overrides },
  );
  // The first press goes back to the page that redirects, which opens the next page again.
  for (const visit of ['first', 'second']) {
    await waitForHostedPage(page, 'next');
    await whenLoaded(page);
    await press(page, '뒤로 가기');
    // The first page is visible for only 100 ms before its script opens the next one, and the
    // second round then waits for that. The second press must leave the screen, or the user would
    // go round in circles.
    if (visit === 'first') await waitForHostedPage(page, 'advice');
  }
  await page.waitForURL(/\/home/);
});

test('a login that was opened by a link on a hosted page returns to the unchanged page', async () => {
  const { page } = await openLinkingPage((app) => `${BRIDGE}<a href="${app}/login">Login</a><input>`);
  const advice = await waitForHostedPage(page, 'advice');
  await advice.locator('input').fill('half');
  await advice.getByText('Login').click();
  await press(page, '이메일로 로그인');
  await submitLogin(page);
  await page.waitForURL(/\/web\//);
  // The login must not have replaced the iframe, since this reads the input through the same frame
  // as before.
  assert.equal(await advice.locator('input').inputValue(), 'half');
});

test("the back button leads from another tab to the community's front page, through its history entries, and home", async () => {
  const { page } = await openApp('/home', MEMBER);
  await selectTab(page, '커뮤니티');
  const front = await waitForHostedPage(page, 'new-community');
  // Afterwards the front page has three entries: the one without a hash, `#1` and `#2`.
  for (const step of [1, 2]) await front.evaluate((to) => history.pushState(null, '', `#${to}`), step);
  await selectTab(page, '마이페이지');
  await page.waitForURL(/mypage/);
  await whenLoaded(page);
  // The entries in the order in which going back must reach them. The last step changes the
  // address of the app, while the hash of the front page stays empty.
  for (const [address, hash] of [
    [/community/, '#2'],
    [/community/, '#1'],
    [/community/, ''],
    [/home/, ''],
  ] as const) {
    // Don't use `page.goBack`. It would wait until the address of the app changes, but only that of the hosted page
    // does.
    await page.evaluate(() => void setTimeout(() => history.back()));
    await page.waitForURL(address);
    // This also works at the home, because the iframe of the community stays in the app when
    // another tab is shown.
    await front.waitForFunction((shown) => location.hash === shown, hash);
  }
});

test("the community's front page loads again after a link on it has opened another tab", async () => {
  const { page, app } = await openLinkingPage(() => '');
  await page.goto(`${app}/community/topic`);
  const front = await waitForHostedPage(page, 'new-community');
  // The click gives the frame the focus before its script follows the link.
  await front.locator('body').click({ position: { x: 1, y: 1 } });
  await front.evaluate((to) => location.assign(to), `${app}/mypage`);
  await page.waitForURL(/mypage/);
  await button(page, '비회원 견적함').waitFor();
  await selectTab(page, '커뮤니티');
  await page.waitForURL(/community/);
  // The link has led the iframe away from the front page. Without a new load, the tab would have
  // nothing to show.
  await waitForHostedPage(page, 'new-community');
});

test('no loading sign covers a hosted page whose picture never loads', async () => {
  const overrides = [createRoute('web', 'GET', 'endless', () => new Promise<never>(() => undefined))];
  const { page } = await openLinkingPage(() => `${BRIDGE}<p>Advice</p><img src="/endless">`, { overrides });
  await page.locator('iframe').contentFrame().getByText('Advice').waitFor();
  // The iframe never fires its `load` event here, so the app can't wait for that before it removes
  // the sign.
  await page.getByRole('progressbar').waitFor({ state: 'detached' });
});
