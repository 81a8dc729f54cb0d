import type { Frame, Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import { until } from './patience.mts';
import { press } from './steps.mts';

// These tests work the pages through the panel for developers.
process.env.PAGE_PANEL = '1';

type Options = Parameters<typeof openApp>[1] & { title?: string };

/** Opens a page of the service's site, or of another, in the app's general web screen. */
export async function openPage(pageAddress: string, { title = '이벤트', ...options }: Options = {}) {
  const { page, service } = await openApp('/tos', { stored: RETURNING_VISITOR, ...options });
  const host = `http://www.kavrin.localhost:${service.port}`;
  const url = pageAddress.startsWith('/')
    ? host + pageAddress
    : pageAddress.replaceAll('PORT', String(service.port));
  // The hosted page may never end loading.
  const address = `http://localhost:${service.port}/web/${encodeURIComponent(url)}/${title}`;
  await page.goto(address, { waitUntil: 'domcontentloaded' });
  return { page, host, service };
}

/** Waits for the page on top to be at this address and loaded. */
export async function frameOf(page: Page, address: string | RegExp): Promise<Frame> {
  const frame = await until(
    () => page.frames().findLast((one) => one !== page.mainFrame() && one.url().match(address)),
    () => `No page at ${address}: ${page.frames().map((one) => one.url())}`,
  );
  await frame.waitForLoadState();
  return frame;
}

/** What the consultation's page does when a guest has sent it: the box opens. */
export async function consultAsGuest(page: Page, guestToken: string): Promise<void> {
  await press(page, '구매상담');
  const form = await frameOf(page, '/consulting');
  const message = JSON.stringify({ target: 'estimateList', guestToken });
  await form.evaluate((text) => window.parent.postMessage(text, '*'), message);
  await page.locator('iframe').waitFor({ state: 'detached' });
}

/** Opens a screen that has no address, by the message that a page would send. */
export async function openRoute(
  page: Page,
  navTarget: string,
  navParams: object,
  sender = '/event',
): Promise<void> {
  const frame = await frameOf(page, sender);
  const message = JSON.stringify({ target: 'navigateInApp', navTarget, navParams });
  await frame.evaluate((text) => window.parent.postMessage(text, '*'), message);
}
