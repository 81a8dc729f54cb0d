import { gzipSync } from 'node:zlib';

import type { Page } from 'playwright-core';

import { keepFromEarlier, launchBrowser, PHONE, RETURNING_VISITOR } from './browser';
import { startService, type Service } from '../service/server';

export const KB = 1024;
export const FIRST_HOT_KEY = '차량 시세 확인';

export const MOBILE_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};

export const LIMITS = {
  scriptBeforeHome: 378 * KB,
  homePictures: 450 * KB,
  /** In points: what rounding may add up to. */
  fontJump: 2,
  /** Browsers call a page steady below this. */
  layoutShift: 0.1,
};

/** Runs a visit in a browser that has never seen the app, against a service of its own. */
export async function visit<Result>(
  webRoot: string,
  walk: (page: Page, origin: string, service: Service) => Promise<Result>,
  flags?: string[],
): Promise<Result> {
  const service = await startService({ webRoot });
  const browser = await launchBrowser(flags);
  try {
    return await walk(await browser.newPage(PHONE), `http://localhost:${service.port}`, service);
  } finally {
    await browser.close();
    await service.close();
  }
}

/** What the app puts off until after its first screen never starts, however slow this machine is. */
const WITHOUT_LATE_WORK = `
  const startTimer = setTimeout;
  window.setTimeout = (work, delay, ...rest) => (delay >= 3000 ? 0 : startTimer(work, delay, ...rest));`;

/** Compressed bytes of script: what index.html loads, and all that has come when the home tab can be used. */
export const weighScripts = (webRoot: string) =>
  visit(webRoot, async (page, origin) => {
    const scripts: Promise<{ isFirst: boolean; bytes: number }>[] = [];
    page.on('response', (response) => {
      const { pathname } = new URL(response.url());
      if (!pathname.endsWith('.js')) return;
      const isFirst = pathname.includes('/index-');
      scripts.push(response.body().then((body) => ({ isFirst, bytes: gzipSync(body).length })));
    });
    await page.addInitScript({ content: WITHOUT_LATE_WORK });
    await page.goto(origin);
    await waitForWholeHome(page);
    const all = await Promise.all(scripts);
    return { first: sum(all.filter(({ isFirst }) => isFirst)), beforeHome: sum(all) };
  });

/** Bytes of the pictures that a first visit to the home fetches, with its ad, before anybody scrolls. */
export const weighHomePictures = (webRoot: string) =>
  visit(webRoot, async (page, origin) => {
    const pictures = new Map<string, Promise<{ bytes: number }>>();
    page.on('request', (request) => {
      if (request.resourceType() !== 'image' || pictures.has(request.url())) return;
      const weigh = async () => ({ bytes: (await (await request.response())?.body())?.length ?? 0 });
      pictures.set(request.url(), weigh());
    });
    await page.goto(`${origin}/home`);
    await waitForWholeHome(page);
    // The arrival of one picture may start the next.
    for (let known = -1; known < pictures.size; await nextFrames(page)) {
      known = pictures.size;
      await Promise.all(pictures.values());
    }
    return sum(await Promise.all(pictures.values()));
  });

/** The farthest that a text on the home's first screen moves up or down when the fonts arrive, in points. */
export const measureFontJump = (webRoot: string) =>
  visit(webRoot, async (page, origin) => {
    let letFontsThrough = () => {};
    const held = new Promise<void>((resolve) => (letFontsThrough = resolve));
    await page.route('**/*.woff2', (route) => held.then(() => route.continue()));
    await keepFromEarlier(page.context(), RETURNING_VISITOR);
    await page.goto(`${origin}/home`, { waitUntil: 'commit' });
    await waitForWholeHome(page);

    const texts = await page.evaluateHandle(() =>
      [...document.querySelectorAll('div[dir]')].filter(
        (text) => text.getBoundingClientRect().top < innerHeight,
      ),
    );
    const readTops = () => texts.evaluate((all) => all.map((text) => text.getBoundingClientRect().top));
    const before = await readTops();
    if (before.length === 0) throw new Error('No text was found on the home.');
    letFontsThrough();
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    const after = await readTops();
    return Math.max(...after.map((top, index) => Math.abs(top - before[index]!)));
  });

/** Adds up the jumps of the page. Those that follow a tap are no surprise, and do not count. */
const WATCH_SHIFTS = `
  window.layoutShift = 0;
  new PerformanceObserver((list) => {
    for (const shift of list.getEntries()) if (!shift.hadRecentInput) window.layoutShift += shift.value;
  }).observe({ type: 'layout-shift', buffered: true });`;

/** How much a page jumps about while it arrives: the share of the screen that moves, times how far. */
export const measureLayoutShift = (webRoot: string, address: string) =>
  visit(webRoot, async (page, origin) => {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Network.enable');
    await devTools.send('Network.emulateNetworkConditions', MOBILE_NETWORK);
    await keepFromEarlier(page.context(), RETURNING_VISITOR);
    await page.addInitScript({ content: WATCH_SHIFTS });
    await page.goto(origin + address, { waitUntil: 'networkidle', timeout: 120_000 });
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    return page.evaluate<number>('window.layoutShift');
  });

/** Every section has its data, and has had the time to ask for its pictures. */
export async function waitForWholeHome(page: Page): Promise<void> {
  await page.getByText(FIRST_HOT_KEY).waitFor();
  await page.getByText('최근 출시 차량').waitFor();
  await page.waitForFunction(() => !document.querySelector('[aria-busy=true]'));
  await nextFrames(page);
}

async function nextFrames(page: Page): Promise<void> {
  for (let frame = 0; frame < 5; frame += 1) await page.evaluate('new Promise(requestAnimationFrame)');
}

const sum = (files: { bytes: number }[]) => files.reduce((total, { bytes }) => total + bytes, 0);
