import { gzipSync } from 'node:zlib';

import type { Page } from 'playwright-core';

import { seedLocalStorage, launchBrowser, PHONE, RETURNING_VISITOR } from './browser';
import { startService, type Service } from '../service/server';

// Measures what a first visit to the web app loads, and how steady its pages are meanwhile.

export const KB = 1024;
/** The text of the first large button on the home. */
export const FIRST_HOME_BUTTON = '차량 시세 확인';

/** 150 ms of latency, and 1.6 Mbit/s for downloads. Chrome expects bytes per second. */
export const MOBILE_NETWORK = {
  offline: false,
  latency: 150,
  downloadThroughput: 1_600_000 / 8,
  uploadThroughput: 750_000 / 8,
};

export const LIMITS = {
  scriptBeforeHome: 376 * KB,
  homePictures: 450 * KB,
  /** In points. Texts may move this far only because positions are rounded. */
  fontJump: 2,
  /** The highest "cumulative layout shift" that browsers rate as good. */
  layoutShift: 0.1,
};

/**
 * Starts a stand-in service and a new browser, in which nothing of the app is cached or stored. Runs `measure` with an
 * empty page, and returns its result.
 */
export async function measureFirstVisit<Result>(
  webRoot: string,
  measure: (page: Page, origin: string, service: Service) => Promise<Result>,
  browserFlags?: string[],
): Promise<Result> {
  const service = await startService({ webRoot });
  const browser = await launchBrowser(browserFlags);
  try {
    return await measure(await browser.newPage(PHONE), `http://localhost:${service.port}`, service);
  } finally {
    await browser.close();
    await service.close();
  }
}

/**
 * Ignores timers of three seconds and more. The app uses them to load further scripts after its first screen. On a slow
 * machine, these would load while the first screen does, and count as part of it.
 */
const IGNORE_LONG_TIMERS = `
  const startTimer = setTimeout;
  window.setTimeout = (work, delay, ...rest) => (delay >= 3000 ? 0 : startTimer(work, delay, ...rest));`;

/**
 * Returns the compressed size of two sets of scripts, in bytes. `first` is the app's main script, and `beforeHome` are
 * all scripts that load until the home can be used.
 */
export const measureScriptSizes = (webRoot: string) =>
  measureFirstVisit(webRoot, async (page, origin) => {
    const scripts: Promise<{ isMain: boolean; bytes: number }>[] = [];
    page.on('response', (response) => {
      const { pathname } = new URL(response.url());
      if (!pathname.endsWith('.js')) return;
      const isMain = pathname.includes('/index-');
      scripts.push(response.body().then((body) => ({ isMain, bytes: gzipSync(body).length })));
    });
    await page.addInitScript({ content: IGNORE_LONG_TIMERS });
    await page.goto(origin);
    await waitForLoadedHome(page);
    const loadedScripts = await Promise.all(scripts);
    const mainScripts = loadedScripts.filter(({ isMain }) => isMain);
    return { first: sumBytes(mainScripts), beforeHome: sumBytes(loadedScripts) };
  });

/** Returns the size of all pictures that the home loads at a first visit, in bytes. The visitor doesn't scroll. */
export const measureHomePictureSize = (webRoot: string) =>
  measureFirstVisit(webRoot, async (page, origin) => {
    const pictures = new Map<string, Promise<{ bytes: number }>>();
    page.on('request', (request) => {
      if (request.resourceType() !== 'image' || pictures.has(request.url())) return;
      const readSize = async () => {
        const response = await request.response();
        const body = await response?.body();
        return { bytes: body?.length ?? 0 };
      };
      pictures.set(request.url(), readSize());
    });
    await page.goto(`${origin}/home`);
    await waitForLoadedHome(page);
    // The app may request further pictures when one has loaded. Repeat until there are no new requests.
    let countBefore = -1;
    while (pictures.size > countBefore) {
      countBefore = pictures.size;
      await Promise.all(pictures.values());
      await waitForFrames(page);
    }
    return sumBytes(await Promise.all(pictures.values()));
  });

/**
 * Returns how far texts on the home move up or down when the fonts have loaded, in points. Until then the browser shows
 * them in another font. Only the text that moves farthest counts.
 */
export const measureFontJump = (webRoot: string) =>
  measureFirstVisit(webRoot, async (page, origin) => {
    let releaseFonts = () => {};
    const fontsReleased = new Promise<void>((resolve) => {
      releaseFonts = resolve;
    });
    await page.route('**/*.woff2', (route) => fontsReleased.then(() => route.continue()));
    await seedLocalStorage(page.context(), RETURNING_VISITOR);
    await page.goto(`${origin}/home`, { waitUntil: 'commit' });
    await waitForLoadedHome(page);

    const texts = await page.evaluateHandle(() =>
      [...document.querySelectorAll('div[dir]')].filter(
        (text) => text.getBoundingClientRect().top < innerHeight,
      ),
    );
    const readTops = () => texts.evaluate((all) => all.map((text) => text.getBoundingClientRect().top));
    const topsBefore = await readTops();
    if (topsBefore.length === 0) throw new Error('No text was found on the home.');
    releaseFonts();
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    const topsAfter = await readTops();
    return Math.max(...topsAfter.map((top, index) => Math.abs(top - topsBefore[index]!)));
  });

/** Adds up all layout shifts of the page. A shift right after a tap doesn't count, because the user expects a change. */
const SUM_LAYOUT_SHIFTS = `
  window.layoutShift = 0;
  new PerformanceObserver((list) => {
    for (const shift of list.getEntries()) if (!shift.hadRecentInput) window.layoutShift += shift.value;
  }).observe({ type: 'layout-shift', buffered: true });`;

/**
 * Returns how much the parts of a page move while it loads, as "cumulative layout shift": the share of the screen that
 * moves, times the share of the screen that it moves by.
 */
export const measureLayoutShift = (webRoot: string, address: string) =>
  measureFirstVisit(webRoot, async (page, origin) => {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Network.enable');
    await devTools.send('Network.emulateNetworkConditions', MOBILE_NETWORK);
    await seedLocalStorage(page.context(), RETURNING_VISITOR);
    await page.addInitScript({ content: SUM_LAYOUT_SHIFTS });
    await page.goto(origin + address, { waitUntil: 'networkidle', timeout: 120_000 });
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    return page.evaluate<number>('window.layoutShift');
  });

/** Waits until each section of the home shows its data and has requested its pictures. */
export async function waitForLoadedHome(page: Page): Promise<void> {
  await page.getByText(FIRST_HOME_BUTTON).waitFor();
  await page.getByText('최근 출시 차량').waitFor();
  await page.waitForFunction(() => !document.querySelector('[aria-busy=true]'));
  await waitForFrames(page);
}

/** Waits for five frames, in which the app renders what it has just received. */
async function waitForFrames(page: Page): Promise<void> {
  for (let frame = 0; frame < 5; frame += 1) await page.evaluate('new Promise(requestAnimationFrame)');
}

const sumBytes = (files: { bytes: number }[]) => files.reduce((total, { bytes }) => total + bytes, 0);
