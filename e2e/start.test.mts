/*
 * Starts the app in a browser through `openApp` and checks that it reaches a usable screen, above
 * all after trouble: scripts that don't load, a full storage, a crash, a lost connection, a
 * refused session. Trouble is set up either in `prepare`, which takes effect before the app loads,
 * or after a good first load that is then repeated. Several tests remove the trouble afterwards
 * and take the appearance of the tabs as the sign that the app runs.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page, Route } from 'playwright-core';

import { RETURNING_VISITOR, openApp } from './appPage.mts';

const stored = RETURNING_VISITOR;

test('after the splash, the user can switch between four tabs', async () => {
  // Read the first text when the page loads. The splash closes after a second, and a busy machine would miss it later.
  const prepare = async (page: Page) => {
    await page.addInitScript({
      content: `addEventListener('DOMContentLoaded', () => (window.firstText = document.body.innerText));`,
    });
  };
  const { page } = await openApp('/', { stored, member: 'hong@example.com', prepare });
  assert.match(await page.evaluate<string>('window.firstText'), /자동차, 고민하고 있다면/);
  const tabs = page.getByRole('tablist', { name: '주 메뉴' }).getByRole('tab');
  // `allInnerTexts` doesn't wait. Without this line it could return an empty list while the splash
  // is still open.
  await tabs.first().waitFor();
  assert.deepEqual(await tabs.allInnerTexts(), ['홈', '탐색', '커뮤니티', '마이페이지']);
  for (const [name, address] of [
    ['탐색', '/search/0/search'],
    ['커뮤니티', '/community/topic/all'],
    ['마이페이지', '/mypage'],
    ['홈', '/home'],
  ] as const) {
    await page.getByRole('tab', { name }).click();
    await page.waitForURL((url) => url.pathname === address);
    // `getAttribute` reads the value once and doesn't retry, so the address must have changed
    // before.
    assert.equal(await page.getByRole('tab', { name }).getAttribute('aria-selected'), 'true');
  }
});

/** What browsers can get instead of a script that the app needs to start. */
const FAILURES = {
  'breaks off': (route: Route) => route.abort(),
  'is answered with an error': (route: Route) => route.fulfill({ status: 503 }),
  'is answered with the page': (route: Route) =>
    route.continue({ url: new URL('/', route.request().url()).href }),
};

const LOST = '현재 접속이 원활하지 않아요..';
const RETRY = '다시 시도하기';

/** Opens the home while the browser's storage is full and a script fails to load. Waits for the message about that. */
async function openWithout(script: RegExp, fail: (route: Route) => unknown) {
  const prepare = async (page: Page) => {
    // An init script runs again at each load, so the storage is still full after the app has
    // reloaded itself.
    await page.addInitScript(() => {
      Storage.prototype.setItem = () => {
        throw new DOMException('full', 'QuotaExceededError');
      };
    });
    await page.route(script, fail);
  };
  const { page } = await openApp('/', { prepare });
  await page.getByText(LOST).waitFor();
  return page;
}

for (const [failure, fail] of Object.entries(FAILURES)) {
  test(`the app starts although its first script ${failure}`, async () => {
    // With `times: 1`, only the first request for the script fails. A second request reaches the
    // server, so the app passes if it asks again.
    const prepare = async (page: Page) => void (await page.route(/\/react-\w{32}\.js/, fail, { times: 1 }));
    const { page } = await openApp('/mypage', { stored, prepare });
    await page.getByRole('tab', { name: '마이페이지', selected: true }).waitFor();
  });
}

test('if a script never loads, a message appears, and its button starts the app', async () => {
  const { page } = await openApp('/home', { stored });
  // The handler neither answers nor aborts, so the request stays pending without an error. It is
  // registered after the first load, and therefore catches the script during the reload. The next
  // request after that gets through.
  await page.route(/\/data-\w{32}\.js/, () => undefined, { times: 1 });
  // Waiting for the `load` event, as by default, could take forever while a script is pending.
  await page.reload({ waitUntil: 'commit' });
  await page.getByText(LOST).waitFor();
  await page.getByRole('button', { name: RETRY }).click();
  await page.getByRole('tab').first().waitFor();
});

test('after ten seconds without the script of the home, an error replaces the splash until the script has loaded', async () => {
  const { page } = await openApp('/home', { stored });
  const held: Route[] = [];
  // Keeps the requests open until the test releases them below.
  await page.route(/\/RecommendTabContainer-/, (route) => void held.push(route));
  // The fake clock must be there before the page loads, so that the app's own timers follow it.
  await page.clock.install();
  await page.goto(new URL('/', page.url()).href, { waitUntil: 'commit' });
  await page.waitForURL('**/splash', { waitUntil: 'commit' });
  await page.clock.fastForward(10_000);
  await page.getByText(LOST).filter({ visible: true }).waitFor();
  // Nothing is pressed or reloaded after this. The home must replace the error by itself as soon
  // as the script arrives.
  await Promise.all(held.map((route) => route.continue()));
  await page.getByRole('button', { name: '세단 인기 차량 더보기' }).waitFor();
});

test('if the app has failed to start twice, a message appears, and the app starts once the browser is online again', async () => {
  const page = await openWithout(/\/data-\w{32}\.js/, FAILURES['breaks off']);
  await page.context().setOffline(true);
  // The scripts become available only while the browser is offline. So the app can't start before
  // the connection returns, and its return is what has to trigger the start.
  await page.unrouteAll();
  await page.context().setOffline(false);
  await page.getByRole('tab').first().waitFor();
  // `count` doesn't wait, so this is only meaningful after the tabs have appeared.
  assert.equal(await page.getByText(LOST).count(), 0);
});

test("if the app can't start, it reloads the page only once, even if the storage is full", async () => {
  let loads = 0;
  const page = await openWithout(/\/index-\w{32}\.js/, (route) => {
    // Other kinds of requests for the same address pass through and don't count as an attempt to
    // start.
    const isStart = route.request().resourceType() === 'script';
    loads += Number(isStart);
    return isStart ? route.abort() : route.continue();
  });
  // One attempt at the first load and one after the reload make 2. `openWithout` returns only when
  // the message is visible, so both have happened by now.
  assert.equal(loads, 2);
  await page.unrouteAll();
  await page.getByRole('button', { name: RETRY }).click();
  await page.getByRole('tab').first().waitFor();
});

test('a tab keeps its open screen while another tab is selected', async () => {
  const { page } = await openApp('/home', { stored });
  const press = (name: string) => page.getByRole('tab', { name, exact: true }).last().click();
  await page.getByRole('button', { name: '세단 인기 차량 더보기' }).click();
  await page.waitForURL('**/bodyType/sedan*');
  await press('홈');
  await press('마이페이지');
  // Without this wait, the last one could succeed at once with the address from before the switch.
  await page.waitForURL('**/mypage');
  await press('홈');
  await page.waitForURL('**/bodyType/sedan*');
});

test('a member is still logged in at the next visit', async () => {
  const { page, service } = await openApp('/home', { stored, member: 'hong@example.com' });
  await page.getByRole('tab').first().waitFor();
  // The tabs also appear for visitors. Only the token in a request that has reached the service
  // shows that the member is logged in.
  const ownership = await service.waitFor((request) => request.url.pathname.endsWith('orvik-check'));
  assert.equal(ownership.headers.authorization, 'Bearer kavrin-member-1');
});

test('after a crash, a message appears, and its button renders the app again', async () => {
  // Hosted pages need an `iframe`. Without one, their screens crash.
  const content = `document.createElement = (tag, ...options) => {
    if (tag === 'iframe') throw new Error('No frames here.');
    return Document.prototype.createElement.call(document, tag, ...options);
  };`;
  const prepare = async (page: Page) => void (await page.addInitScript({ content }));
  const { page } = await openApp('/community/topic/all', { stored, prepare });
  await page.getByText('시스템 오류가 발생했습니다.').waitFor();
  // The init script has put its own function on `document`, which hides the inherited one.
  // Deleting it uncovers the browser's function again. A reload would bring the replacement back,
  // so the button has to work without one.
  await page.evaluate('delete document.createElement');
  await page.getByRole('button', { name: '다음에 접속하기' }).click();
  await page.getByRole('tab').first().waitFor();
});

test('notices report a lost connection, and when it is back', async () => {
  const { page } = await openApp('/home', { stored });
  await page.getByRole('tab').first().waitFor();
  const lost = page.getByRole('status').getByText('네트워크 연결을 확인해주세요');
  assert.equal(await lost.getAttribute('aria-hidden'), 'true');
  await page.context().setOffline(true);
  // The notice is in the document all the time, and an element outside the window still counts as
  // visible for Playwright. So its position decides.
  await page.waitForFunction((text) => text!.getBoundingClientRect().top > 0, await lost.elementHandle());
  await page.context().setOffline(false);
  await page.getByRole('status').getByText('네트워크가 다시 연결되었습니다').waitFor();
});

test('a session that the server refuses ends, and the login opens with a notice', async () => {
  // Each part of the stored state is a JSON string inside the JSON object. That is why the token
  // is read with two calls of `JSON.parse` below.
  const expired = JSON.stringify({
    auth: JSON.stringify({ accessToken: 'expired', platform: [] }),
    _persist: JSON.stringify({ version: -1, rehydrated: true }),
  });
  const { page } = await openApp('/home', { stored: { ...stored, 'persist:root': expired } });
  await page.getByText('로그인을 해 주세요.').waitFor();
  await page.waitForURL('**/emailLogin*');
  await page.waitForFunction(() => {
    const { auth } = JSON.parse(localStorage.getItem('persist:root')!) as { auth: string };
    return (JSON.parse(auth) as { accessToken: unknown }).accessToken === null;
  });
});

test('eight taps below my page offer to switch to the test servers', async () => {
  const { page, service } = await openApp('/mypage', { stored });
  const area = page.getByTestId('env-mode-area');
  for (let tap = 0; tap < 8; tap += 1) await area.click();
  await page.getByRole('button', { name: '개발 - 운영 모드 전환' }).click();
  await page.getByText('개발 모드').waitFor();
  await page.getByText('DEV MODE').waitFor();
  // The label alone would only prove a change on the screen. This request proves that the app now
  // uses the other servers, and the reload below that the choice is kept.
  await service.waitFor((request) => request.environment === 'dev');
  await page.reload();
  await page.getByText('DEV MODE').waitFor();
});

test('a shared comparison contains the names of its cars', async () => {
  const { page } = await openApp('/car-match/1029/1361', { stored });
  await page.evaluate('navigator.share = async (shared) => { window.shared = shared; }');
  await page.getByRole('button', { name: '공유하기' }).click();
  // Until the app shares something, `JSON.stringify(undefined)` gives `undefined`, so the wait
  // goes on. The result is a single line, because line breaks are escaped, and one pattern can
  // span all shared fields.
  const shared = await page.waitForFunction(() => JSON.stringify((window as { shared?: unknown }).shared));
  assert.match(
    (await shared.jsonValue())!,
    /현대 그랜저 2.5 프리미엄.*VS.*BMW 5시리즈.*car-match\/1029\/1361/,
  );
});
