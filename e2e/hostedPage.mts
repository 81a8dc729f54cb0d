import type { Frame, Page } from 'playwright-core';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import { until } from './patience.mts';
import { press } from './steps.mts';

// Adds a panel to the stand-in service's pages. Its buttons send the messages that real pages send to the app.
process.env.PAGE_PANEL = '1';

type Options = Parameters<typeof openApp>[1] & { title?: string };

/**
 * Opens a hosted page in the app's general web screen. `pageAddress` is a path on the site of the stand-in service, or a
 * whole address, in which "PORT" stands for the port of the service.
 */
export async function openHostedPage(pageAddress: string, { title = '이벤트', ...options }: Options = {}) {
  const { page, service } = await openApp('/tos', { stored: RETURNING_VISITOR, ...options });
  const host = `http://www.kavrin.localhost:${service.port}`;
  const url = pageAddress.startsWith('/')
    ? host + pageAddress
    : pageAddress.replaceAll('PORT', String(service.port));
  // Don't wait for the hosted page inside the screen, because some tests use pages that never finish loading.
  const address = `http://localhost:${service.port}/web/${encodeURIComponent(url)}/${title}`;
  await page.goto(address, { waitUntil: 'domcontentloaded' });
  return { page, host, service };
}

/**
 * Waits until a hosted page at this address has loaded, and returns its frame. If several match, it takes the newest
 * one.
 */
export async function waitForHostedPage(page: Page, address: string | RegExp): Promise<Frame> {
  const isHostedPage = (frame: Frame) => frame !== page.mainFrame() && frame.url().match(address);
  const frame = await until(
    () => page.frames().findLast(isHostedPage),
    () => `No page at ${address}: ${page.frames().map((one) => one.url())}`,
  );
  await frame.waitForLoadState();
  return frame;
}

/**
 * Sends the message that the consultation page sends after a guest has submitted its form. The app then opens the guest's
 * list of estimates.
 */
export async function finishConsultationAsGuest(page: Page, guestToken: string): Promise<void> {
  await press(page, '구매상담');
  const form = await waitForHostedPage(page, '/consulting');
  const message = JSON.stringify({ target: 'estimateList', guestToken });
  await form.evaluate((text) => window.parent.postMessage(text, '*'), message);
  await page.locator('iframe').waitFor({ state: 'detached' });
}

/**
 * Opens a screen that has no address, as a hosted page does: it sends a message to the app. The hosted page at
 * `pageAddress` must be open.
 */
export async function openScreenFromPage(
  page: Page,
  navTarget: string,
  navParams: object,
  pageAddress = '/event',
): Promise<void> {
  const frame = await waitForHostedPage(page, pageAddress);
  const message = JSON.stringify({ target: 'navigateInApp', navTarget, navParams });
  await frame.evaluate((text) => window.parent.postMessage(text, '*'), message);
}
