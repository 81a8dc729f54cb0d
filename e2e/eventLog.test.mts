/*
 * Tests how the app reports user events to its log: in batches, without repeats, and separately
 * for each browser tab. The tests press tabs and buttons, wait until the service has received the
 * matching batch, and then examine the recorded request bodies. getEvents joins the batches in the
 * order in which they arrived, and countPresses looks for one tab's name in them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';

import { MEMBER, openApp } from './appPage.mts';
import { selectTab } from './steps.mts';
import type { Service } from '../service/server';

const LOGS = '/api/orvik/user-event/logs';

type Batch = { events: { timestamp: string; name: string; data: object; sessionId: string }[] };

const getEvents = ({ requests }: Service) =>
  requests.filter(({ url }) => url.pathname === LOGS).flatMap(({ body }) => (body as Batch).events);

const countPresses = (service: Service, tab: string) =>
  getEvents(service).filter(
    ({ name, data }) => name === 'bottomtab_click' && JSON.stringify(data).includes(tab),
  ).length;

test('the app sends events to the event log in batches, and each event once', async () => {
  const { page, service } = await openApp('/', MEMBER);
  await page.getByRole('button', { name: '내차팔기' }).first().waitFor();
  // Wait for two batches of events. The second must not repeat events of the first.
  for (const tabs of [['탐색', '커뮤니티'], ['홈']]) {
    for (const name of tabs) {
      const before = new URL(page.url()).pathname;
      // A message may cover the tab bar, so don't use a real tap.
      await page.getByRole('tab', { name }).dispatchEvent('click');
      // Each press must have changed the page before the next one, because events name the screens
      // that were visited.
      await page.waitForURL(({ pathname }) => pathname !== before);
    }
    await service.waitFor(
      ({ url, body }) => url.pathname === LOGS && JSON.stringify(body).includes(`"${tabs.at(-1)}"`),
    );
  }

  const requests = service.requests.filter(({ url }) => url.pathname === LOGS);
  const events = requests.flatMap(({ body }) => (body as Batch).events);
  // There are fewer requests than events, so at least one request carried several events.
  assert.ok(requests.length < events.length);
  // Ignore the events of the other tabs. Their order depends on which script loads first.
  const steps = events.filter(({ name }) => ['view_home', 'bottomtab_click'].includes(name));
  // The exact list also catches repeats and wrong order. The field "from" names the screen before
  // the one where the tab was pressed: the second press happens on the search screen, which was
  // reached from home. The first press has no such screen, so the field is absent.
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
  // The headers must name the same session as the events in the body, and the device whose id is
  // kept in the browser's storage.
  assert.equal(headers['x-orvik-session-id'], events[0]!.sessionId);
  assert.equal(
    headers['x-orvik-device-id'],
    await page.evaluate(() => localStorage.getItem('deviceIdFromOrvik')),
  );
});

test('an event names the previous screen, also at the second visit', async () => {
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
  // The two events may arrive together or in separate batches, so count the events and not the
  // requests.
  await service.waitFor(() => getOpenings().length === 2);
  const opening = { action: '북마크 탭', from: 'home' };
  assert.deepEqual(getOpenings(), [opening, opening]);
});

test('each browser tab sends only its own events', async () => {
  const { page: one, service } = await openApp('/home', MEMBER);
  // The first tab cannot deliver its event now and has to keep it. The second tab shares the same
  // storage, but must not send the event in its place.
  await one.route(`**${LOGS}`, (route) => route.abort());
  await selectTab(one, '탐색');
  const two = await one.context().newPage();
  await two.goto(one.url());
  await selectTab(two, '커뮤니티');
  await service.waitFor(() => countPresses(service, '커뮤니티') > 0);
  assert.equal(countPresses(service, '탐색'), 0);

  await one.unroute(`**${LOGS}`);
  // Once the way is free, the first tab must deliver the event that it kept.
  await service.waitFor(() => countPresses(service, '탐색') > 0);
  const record = await two.evaluate(() => JSON.parse(localStorage.getItem('persist:root')!));
  // The stored record holds each part as JSON text of its own, hence the second parse. Unsent
  // events must not be stored there, where another tab could load them.
  assert.deepEqual(JSON.parse(record.events).bufferEvents, []);
  assert.deepEqual(
    ['탐색', '커뮤니티'].map((tab) => countPresses(service, tab)),
    [1, 1],
  );
});
