import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page, Route } from 'playwright-core';

import { MEMBER, openApp } from './appPage.mts';
import { until } from './patience.mts';
import { showTab } from './steps.mts';
import type { Service } from '../service/server';

const LOGS = '/api/orvik/user-event/logs';

type Batch = { events: { timestamp: string; name: string; data: object; sessionId: string }[] };

const getEvents = ({ requests }: Service) =>
  requests.filter(({ url }) => url.pathname === LOGS).flatMap(({ body }) => (body as Batch).events);

const countPresses = (service: Service, tab: string) =>
  getEvents(service).filter(
    ({ name, data }) => name === 'bottomtab_click' && JSON.stringify(data).includes(tab),
  ).length;

async function openTab(neighbour: Page): Promise<Page> {
  const tab = await neighbour.context().newPage();
  await tab.goto(neighbour.url());
  return tab;
}

const whenKept = (page: Page, tab: string) =>
  page.waitForFunction(
    (text) =>
      Object.entries(localStorage).some(([key, kept]) => key.startsWith('events/') && kept.includes(text)),
    tab,
  );

test('what a member does reaches the event log in batches, each event once', async () => {
  const { page, service } = await openApp('/', MEMBER);
  await page.getByRole('button', { name: '내차팔기' }).first().waitFor();
  // Two flushes: the second holds nothing that was sent before.
  for (const tabs of [['탐색', '커뮤니티'], ['홈']]) {
    for (const name of tabs) {
      const before = new URL(page.url()).pathname;
      // A message of the screen may lie over the bar.
      await page.getByRole('tab', { name }).dispatchEvent('click');
      await page.waitForURL(({ pathname }) => pathname !== before);
    }
    await service.waitFor(
      ({ url, body }) => url.pathname === LOGS && JSON.stringify(body).includes(`"${tabs.at(-1)}"`),
    );
  }

  const requests = service.requests.filter(({ url }) => url.pathname === LOGS);
  const events = requests.flatMap(({ body }) => (body as Batch).events);
  assert.ok(requests.length < events.length);
  // What the other tabs report depends on how soon their scripts arrive.
  const steps = events.filter(({ name }) => ['view_home', 'bottomtab_click'].includes(name));
  assert.deepEqual(
    steps.map(({ name, data }) => [name, data]),
    [
      ['view_home', { from: 'splash' }],
      ['bottomtab_click', { action: '탐색' }],
      ['bottomtab_click', { action: '커뮤니티', from: 'home' }],
      ['bottomtab_click', { action: '홈', from: 'search' }],
    ],
  );
  assert.match(events[0]!.sessionId, /^sid\|\d{13}$/);
  assert.match(events[0]!.timestamp, /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/);
  const { headers } = requests[0]!;
  assert.equal(headers['x-orvik-session-id'], events[0]!.sessionId);
  assert.equal(
    headers['x-orvik-device-id'],
    await page.evaluate(() => localStorage.getItem('deviceIdFromOrvik')),
  );
});

test('a record without a place of its own names the screen before, whenever that is opened again', async () => {
  const { page, service } = await openApp('/', MEMBER);
  for (let visit = 1; visit <= 2; visit += 1) {
    await page.getByRole('button', { name: '관심 차량', exact: true }).click();
    await page.getByRole('tab', { name: '북마크' }).waitFor();
    await page.goBack();
  }
  const isOpening = ({ name }: { name: string }) => name === 'home_liked_car_detail_click';
  const getOpenings = () =>
    service.requests
      .filter(({ url }) => url.pathname === LOGS)
      .flatMap(({ body }) => (body as Batch).events.filter(isOpening).map(({ data }) => data));
  await service.waitFor(() => getOpenings().length === 2);
  const opening = { action: '북마크 탭', from: 'home' };
  assert.deepEqual(getOpenings(), [opening, opening]);
});

test('each event has one sender, whichever tabs of a browser open and close', async () => {
  const { page: one, service } = await openApp('/home', MEMBER);
  // The first tab can't report what is pressed there, but keeps it. A request that waits would leave when it closes.
  await one.route(`**${LOGS}`, (route) => route.abort());
  await showTab(one, '탐색');
  await whenKept(one, '탐색');
  const two = await openTab(one);
  await showTab(two, '커뮤니티');
  await service.waitFor(() => countPresses(service, '커뮤니티') > 0);
  assert.equal(countPresses(service, '탐색'), 0);

  await one.close();
  const three = await openTab(two);
  await service.waitFor(() => countPresses(service, '탐색') > 0);
  await openTab(two);
  await showTab(three, '마이페이지');
  await service.waitFor(() => countPresses(service, '마이페이지') > 0);
  assert.deepEqual(
    ['탐색', '커뮤니티'].map((tab) => countPresses(service, tab)),
    [1, 1],
  );
});

test('the record of all tabs tells of the event log, but hands no event and no pause of one tab to another', async () => {
  const { page, service } = await openApp('/home', MEMBER);
  await page.route(`**${LOGS}`, () => undefined);
  await showTab(page, '탐색');
  await whenKept(page, '탐색');
  const log = await page.evaluate(() => {
    const record = JSON.parse(localStorage.getItem('persist:root')!);
    const events = JSON.parse(record.events);
    const paused = { ...events, failedBatches: 9, resumeTime: Date.now() + 250_000 };
    localStorage.setItem('persist:root', JSON.stringify({ ...record, events: JSON.stringify(paused) }));
    return events;
  });
  assert.match(log.sessionId, /^sid\|\d{13}$/);
  assert.deepEqual([log.bufferEvents, log.isSendingEvents, log.leaveTime], [[], false, 0]);

  const other = await openTab(page);
  await showTab(other, '커뮤니티');
  await service.waitFor(() => countPresses(service, '커뮤니티') > 0);
  assert.equal(countPresses(service, '탐색'), 0);
});

test('what closed tabs have left arrives whole, though it is more than a batch can hold', async () => {
  const { page, service } = await openApp('/home', MEMBER);
  const numbers = Array.from({ length: 108 }, (_, number) => number);
  await page.evaluate((all) => {
    const left = all.map((number) => ({ timestamp: '', name: 'left', data: { number } }));
    localStorage.setItem('events/1', JSON.stringify(left.slice(0, 54)));
    localStorage.setItem('events/2', JSON.stringify(left.slice(54)));
  }, numbers);
  const getLeft = () => getEvents(service).filter(({ name }) => name === 'left');
  while (getLeft().length < numbers.length) {
    const before = getLeft().length;
    const tab = await openTab(page);
    await service.waitFor(() => getLeft().length > before);
    await tab.close();
  }
  const arrived = getLeft().map(({ data }) => (data as { number: number }).number);
  assert.deepEqual(
    arrived.sort((a, b) => a - b),
    numbers,
  );
});

for (const [meanwhile, isTakenOver] of [
  ['nobody has', false],
  ['another tab has', true],
] as const) {
  test(`a page that the back button brings back goes on with its events if ${meanwhile} taken them over`, async () => {
    const { page, service } = await openApp('/home', MEMBER);
    const turn = (type: string) =>
      page.evaluate((name) => dispatchEvent(new PageTransitionEvent(name, { persisted: true })), type);
    const sending = new Promise<Route>((hold) => {
      void page.route(`**${LOGS}`, (route) =>
        route.request().postData()?.includes('탐색') ? hold(route) : route.continue(),
      );
    });
    await showTab(page, '탐색');
    const request = await sending;

    // It is left while it sends, and the answer comes after the return.
    await turn('pagehide');
    // A browser keeps no page that has a lock.
    await until(
      () => page.evaluate(async () => (await navigator.locks.query()).held!.length === 0),
      () => 'The page still has a lock.',
    );
    if (isTakenOver) {
      await openTab(page);
      await service.waitFor(() => countPresses(service, '탐색') > 0);
    }
    await turn('pageshow');
    await showTab(page, '커뮤니티');
    await whenKept(page, '커뮤니티');
    await request.fulfill({ headers: { 'access-control-allow-origin': '*' }, json: {} });
    await page.unroute(`**${LOGS}`);
    await service.waitFor(() => countPresses(service, '커뮤니티') > 0);

    // It has its events for itself again.
    const other = await openTab(page);
    await showTab(other, '마이페이지');
    await service.waitFor(() => countPresses(service, '마이페이지') > 0);
    assert.deepEqual(
      ['탐색', '커뮤니티'].map((tab) => countPresses(service, tab)),
      [Number(isTakenOver), 1],
    );
  });
}
