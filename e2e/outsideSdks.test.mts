import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page } from 'playwright-core';

import { MEMBER, openApp, VISITOR } from './appPage.mts';
import { waitForHostedPage } from './hostedPage.mts';
import type { LoggedRequest } from '../service/server';

declare const told: { name: string; data: { action?: string } }[];

type Report = {
  environment: string;
  exception?: { values: { value: string }[] };
};

/** Returns the error reports in a request. Each line of its body is JSON, and there may be several reports. */
const readReports = ({ role, body }: LoggedRequest): Report[] =>
  role !== 'errors'
    ? []
    : String(body)
        .split('\n')
        .filter(Boolean)
        .map((line) => JSON.parse(line) as Report);

test('uncaught errors are reported, also those from before the SDK for crash reports has loaded', async () => {
  const { page, service } = await openApp('/home', VISITOR);
  await page.evaluate(
    () =>
      void setTimeout(() => {
        throw new Error('early');
      }),
  );
  const isAbout = (text: string) => (request: LoggedRequest) =>
    readReports(request).some(({ exception }) => exception?.values[0]?.value === text);
  const early = await service.waitFor(isAbout('early'));
  assert.equal(readReports(early).find(({ exception }) => exception)?.environment, 'production');

  await page.evaluate(
    () =>
      void setTimeout(() => {
        throw new Error('late');
      }),
  );
  await service.waitFor(isAbout('late'));
});

test('crash reports contain the addresses of opened pages, but not the tokens in them', async () => {
  const { page, service } = await openApp('/tos', MEMBER);
  // The SDK only records one visit in five. This random number makes it record this one.
  await page.addInitScript(() => (Math.random = () => 0.1));
  const address = `http://www.kavrin.localhost:${service.port}/sell-my-car`;
  // The SDK reports the pages that have loaded before it starts. So let the page load first.
  await page.route('**/errorReporterSdk-*', async (script) => {
    await waitForHostedPage(page, '/sell-my-car');
    await script.continue();
  });
  await page.goto(`http://localhost:${service.port}/web/${encodeURIComponent(address)}/a`);
  const { body } = await service.waitFor(
    (request) => request.role === 'errors' && String(request.body).includes(`${address}?`),
  );
  assert.match(String(body), /sell-my-car\?token=\*\*\*/);
  assert.doesNotMatch(String(body), /kavrin-member/);
});

test('a crash report contains no tokens from the address or from recent requests', async () => {
  const { page, service } = await openApp('/tos?token=secret-1', VISITOR);
  await page.waitForFunction(() => '__SENTRY__' in window);
  await page.evaluate(async () => {
    history.replaceState(null, '', '/tos?token=secret-1');
    await fetch('/asked?token=secret-2');
    setTimeout(() => {
      throw new Error('broken');
    });
  });
  const { body } = await service.waitFor(
    (request) => request.role === 'errors' && String(request.body).includes('broken'),
  );
  assert.match(String(body), /tos\?token=\*\*\*/);
  assert.doesNotMatch(String(body), /secret-/);
});

/**
 * Replaces Airbridge's SDK and records its events. The real one sends each event on its own, so they may arrive in
 * another order.
 */
const RECORDER = `
  const told = [];
  window.airbridge = { events: { send: (name, data) => told.push({ name, data }) } };`;

test('events from before the analytics SDK has loaded are sent to it in their order', async () => {
  const prepare = async (page: Page) => {
    const recorder = { contentType: 'text/javascript', body: RECORDER };
    await page.route('**/tracker.js', (script) => script.fulfill(recorder));
  };
  const { page } = await openApp('/home', { ...VISITOR, prepare });
  for (const name of ['탐색', '커뮤니티']) await page.getByRole('tab', { name, exact: true }).click();
  const actions = await page.waitForFunction(() => {
    const clicks = typeof told === 'undefined' ? [] : told.filter(({ name }) => name === 'bottomtab_click');
    return clicks.length === 2 && clicks.map(({ data }) => data.action);
  });
  assert.deepEqual(await actions.jsonValue(), ['탐색', '커뮤니티']);
});
