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
  /** Entries in the browser's local storage, as from an earlier visit. */
  stored?: Record<string, string>;
  /** Routes that replace those of the stand-in service. */
  overrides?: Route[];
  viewport?: { width: number; height: number };
  /** Lets the app treat two fast taps as a double tap. By default, it handles each tap of a test separately. */
  allowsDoubleTaps?: boolean;
  /** Runs before the app loads. Tests use it to add listeners or a fake clock. */
  prepare?: (page: Page) => Promise<void>;
};

/**
 * The app ignores the second of two fast taps, but tests tap faster than any user. This script changes the times of all
 * taps in the page, so that each seems to come at least a second after the previous one.
 */
const SPREAD_TAP_TIMES = `
  let delay = 0;
  addEventListener('pointerdown', (event) => {
    delay += 1000;
    Object.defineProperty(event, 'timeStamp', { value: event.timeStamp + delay });
  }, true);`;

/** All tests of a file share this browser. */
let browser: Promise<Browser> | undefined;
const services: Service[] = [];
const pendingRequests = new WeakMap<BrowserContext, Set<Request>>();

/** Opens the built app at an address, in a new browser session on a phone, and with a new stand-in service. */
export async function openApp(
  address = '/',
  options: Options = {},
): Promise<{ page: Page; service: Service }> {
  browser ??= launchBrowser();
  const service = await startService({ webRoot: WEB_ROOT, overrides: options.overrides });
  services.push(service);
  const viewport = options.viewport ?? PHONE.viewport;
  const context = await (await browser).newContext({ ...PHONE, viewport });
  context.setDefaultTimeout(PATIENCE);
  if (options.member) await signIn(context, service.port, options.member);
  await seedLocalStorage(context, options.stored ?? {});
  if (!options.allowsDoubleTaps) await context.addInitScript(SPREAD_TAP_TIMES);
  trackPendingRequests(context);
  context.on('page', waitForSheetsBeforeTaps);
  const page = await context.newPage();
  await options.prepare?.(page);
  await page.goto(`http://localhost:${service.port}${address}`);
  return { page, service };
}

/**
 * Makes Playwright wait before each tap until no sheet is sliding in. Playwright itself only waits until the tapped element
 * stands still for two frames. On a busy machine that can happen during the animation, and the tap would miss the element.
 */
const waitForSheetsBeforeTaps = (page: Page) =>
  page.addLocatorHandler(page.locator(MOVING_SHEET).first(), async () => {});

const MOVING_SHEET =
  '[role=dialog][aria-modal=true] > [style*="translateY("]:not([style*="translateY(0px)"])';

function trackPendingRequests(context: BrowserContext): void {
  const requests = new Set<Request>();
  pendingRequests.set(context, requests);
  context.on('request', (request) => requests.add(request));
  context.on('requestfinished', (request) => requests.delete(request));
  context.on('requestfailed', (request) => requests.delete(request));
}

/**
 * Waits until the page has rendered and the browser is idle. After that, a test can check that something has not appeared.
 */
export const whenIdle = (page: Page) =>
  page.evaluate(() => new Promise((done) => requestAnimationFrame(() => requestIdleCallback(done))));

/**
 * Waits until all requests are answered, and the answers lead to no further request. Playwright's "networkidle" is only
 * meant for the first load of a page. It would stay true when the app opens another screen.
 */
export async function whenLoaded(page: Page): Promise<void> {
  for (let idleChecks = 0; idleChecks < 3; idleChecks += 1) {
    await whenIdle(page);
    if (pendingRequests.get(page.context())!.size > 0) idleChecks = 0;
  }
}

/** Waits until at most one request is pending: the one that the test itself is holding back. */
export const untilOthersAnswered = (page: Page) =>
  until(
    async () => pendingRequests.get(page.context())!.size <= 1,
    () => 'Other requests are still under way.',
  );

/**
 * Delays a request that creates something until all other requests are answered. Right before it, the app requests the
 * member's existing data. On a busy machine the creating request could be faster, and those data would already contain its
 * result. `request` has the form "POST v7/community/:type".
 */
export function delayUntilOthersAnswered(page: Page, request: string) {
  const [method, path] = request.split(' ') as [string, string];
  return page.route(new RegExp(`${path.replaceAll(/:\w+/g, '[^/]+')}$`), async (route) => {
    if (route.request().method() === method) await untilOthersAnswered(page);
    await route.continue();
  });
}

export { HIDDEN_ENTRY_AD, RETURNING_VISITOR } from '../scripts/browser';

/** Options of `openApp` for a guest who has closed everything that covers the home at the first visit. */
export const VISITOR = { stored: RETURNING_VISITOR };
/** The same options for a signed-in member. */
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

/**
 * The placement of an ad that covers a screen when it opens, also in browsers. The stand-in service only returns it for
 * the community, so tests of the home add it to the answer.
 */
export const ENTRY_AD = { code: 'kvr-entry-02', size: '288*460', count: 1 };
