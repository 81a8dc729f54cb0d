import assert from 'node:assert/strict';
import { after } from 'node:test';

import type { Browser, BrowserContext, Page, Request } from 'playwright-core';

import { PATIENCE, until } from './patience.mts';
import { seedLocalStorage, launchBrowser, PHONE, RETURNING_VISITOR, signIn } from '../scripts/browser';
import { WEB_ROOT } from '../scripts/build';
import type { Route } from '../service/http';
import { startService, type Service } from '../service/server';

type Options = {
  /** E-mail address of the member who is signed in. */
  member?: string;
  /** What the browser kept from an earlier visit. */
  stored?: Record<string, string>;
  /** Answers of the test's own. */
  overrides?: Route[];
  viewport?: { width: number; height: number };
  /** Two taps right after each other are a double tap, as they are for users. */
  isHasty?: boolean;
  /** Runs before the app is loaded: for listeners and a fake clock. */
  prepare?: (page: Page) => Promise<void>;
};

/** Tests tap faster than any finger. So each tap says that it comes a second after the one before. */
const PATIENT_FINGER = `
  let pause = 0;
  addEventListener('pointerdown', (event) => {
    const timeStamp = event.timeStamp + (pause += 1000);
    Object.defineProperty(event, 'timeStamp', { value: timeStamp });
  }, true);`;

let browser: Promise<Browser> | undefined;
const services: Service[] = [];
const underWay = new WeakMap<BrowserContext, Set<Request>>();

/** Opens the built app at an address, on a phone and with a stand-in service of its own. */
export async function openApp(
  address = '/',
  options: Options = {},
): Promise<{ page: Page; service: Service }> {
  browser ??= launchBrowser();
  const service = await startService({ webRoot: WEB_ROOT, overrides: options.overrides });
  services.push(service);
  const context = await (
    await browser
  ).newContext({ ...PHONE, ...(options.viewport && { viewport: options.viewport }) });
  context.setDefaultTimeout(PATIENCE);
  if (options.member) await signIn(context, service.port, options.member);
  await seedLocalStorage(context, options.stored ?? {});
  if (!options.isHasty) await context.addInitScript(PATIENT_FINGER);
  watchRequests(context);
  context.on('page', waitForSheets);
  const page = await context.newPage();
  await options.prepare?.(page);
  await page.goto(`http://localhost:${service.port}${address}`);
  return { page, service };
}

/**
 * Nobody taps a menu that still slides in. On a busy machine it can stand still for two frames on its way, and a tap would
 * begin on a row and end above it.
 */
const waitForSheets = (page: Page) =>
  page.addLocatorHandler(page.locator(RISING_SHEET).first(), async () => {});

const RISING_SHEET =
  '[role=dialog][aria-modal=true] > [style*="translateY("]:not([style*="translateY(0px)"])';

function watchRequests(context: BrowserContext): void {
  const requests = new Set<Request>();
  underWay.set(context, requests);
  context.on('request', (request) => requests.add(request));
  context.on('requestfinished', (request) => requests.delete(request));
  context.on('requestfailed', (request) => requests.delete(request));
}

/** Waits until the page has rendered, and done all that it had to do. For showing that something stays away. */
export const whenIdle = (page: Page) =>
  page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestIdleCallback(done))));

/**
 * Waits until nothing is loading, and nothing follows from what has come. Playwright's "networkidle" tells of the first
 * load only, and stays true when the next screen opens.
 */
export async function whenLoaded(page: Page): Promise<void> {
  for (let quiet = 0; quiet < 3; quiet += 1) {
    await whenIdle(page);
    if (underWay.get(page.context())!.size > 0) quiet = 0;
  }
}

/** Waits until a request that is being held is the only one under way. */
export const untilAlone = (page: Page) =>
  until(
    async () => underWay.get(page.context())!.size <= 1,
    () => 'Other requests are still under way.',
  );

/**
 * For a request that creates something, written like its line in the service. What its member had before is read a moment
 * ahead, and on a busy machine the request could overtake that. So it waits for the others.
 */
export function sendLast(page: Page, line: string) {
  const [method, path] = line.split(' ') as [string, string];
  return page.route(new RegExp(`${path.replaceAll(/:\w+/g, '[^/]+')}$`), async (route) => {
    if (route.request().method() === method) await untilAlone(page);
    await route.continue();
  });
}

export { HIDDEN_ENTRY_AD, RETURNING_VISITOR } from '../scripts/browser';

/** Options of `openApp` for someone who has been here before. */
export const VISITOR = { stored: RETURNING_VISITOR };
export const MEMBER = { ...VISITOR, member: 'hong@example.com' };

after(async () => {
  await (await browser)?.close();
  await Promise.all(services.map((service) => service.close()));
  assert.deepEqual(
    services.flatMap((service) => service.unknownRequests),
    [],
    'The service has no route for some requests.',
  );
});

/** The place of an ad that browsers show too. The stand-in has it booked for the community only. */
export const ENTRY_AD = { code: 'kvr-entry-02', size: '288*460', count: 1 };
