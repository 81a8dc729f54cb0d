import { existsSync } from 'node:fs';
import { availableParallelism, loadavg } from 'node:os';
import { parseArgs } from 'node:util';

import { INTERACTIONS, timeInteraction, timeListPages, measureHeapSizes } from './appPerformance';
import { launchBrowser, PHONE } from './browser';
import { buildBarePage, buildWebApp, WEB_ROOT } from './build';
import {
  FIRST_HOME_BUTTON,
  KB,
  LIMITS,
  measureFontJump,
  measureLayoutShift,
  MOBILE_NETWORK,
  measureHomePictureSize,
  measureScriptSizes,
} from './firstLoad';
import { createLongElectricPriceList, replaceCommentsWithMany } from './largeData';
import { startService, type Service } from '../service/server';

// `npm run bench` measures how fast the web app loads and reacts, and how much memory it uses. It fails if a result is
// over its limit. Loading times depend on the machine. So each of them is divided by the time that a bare page takes: the
// smallest possible React Native page.

const BARE_ROOT = `${WEB_ROOT}-bare-page`;

/** Pages whose parts load one after the other. A part that appears must not move those that are already shown. */
const STEADY_PAGES = ['/home', '/search/0', '/community/13/1132', '/community/13/1125', '/community/cafe'];

/** In milliseconds. A slower reaction doesn't fail the run, because repeated measurements of the same tap differ by 50 ms. */
const REACTION_GOAL = 100;
/** In percent. */
const HEAP_GROWTH_LIMIT = 5;

type PageLoad = {
  name: string;
  address: string;
  /** The page counts as loaded when it shows this text. */
  text: string;
  /** How many times longer than the bare page this page may take. */
  limit?: number;
};

/** A text on the app's first screen. The bare page shows it, too. */
const SPLASH_LINE = '자동차, 고민하고 있다면';
const BARE_PAGE: PageLoad = { name: 'a bare page', address: '/', text: SPLASH_LINE };

const LOAD_TESTS: { title: string; isMobileNetwork: boolean; loads: PageLoad[] }[] = [
  {
    title: 'Mobile network (1.6 Mbit/s, 150 ms), processor slowed four times',
    isMobileNetwork: true,
    loads: [
      { name: '/home, first hot key', address: '/home', text: FIRST_HOME_BUTTON, limit: 2.6 },
      { name: '/bodyType/suv, first car', address: '/bodyType/suv', text: '만원', limit: 3 },
      // This has no limit, because the app shows the splash for a second on purpose.
      { name: '/, first hot key', address: '/', text: FIRST_HOME_BUTTON },
    ],
  },
  {
    title: 'Fast network, processor slowed four times',
    isMobileNetwork: false,
    loads: [{ name: '/, first screen', address: '/', text: SPLASH_LINE, limit: 2.5 }],
  },
];

type LongList = {
  load: PageLoad;
  /** The usual number of rows, and the largest number that the real service has. */
  sizes: [number, number];
  /** Starts a stand-in service whose list has that many rows. */
  startWithRows: (rows: number) => Promise<Service>;
};

const LONG_LISTS: LongList[] = [
  {
    load: { name: 'comments', address: '/community/13/1132', text: '1번째 댓글입니다.' },
    sizes: [50, 3000],
    startWithRows: async (rows) => {
      const service = await startService({ webRoot: WEB_ROOT });
      replaceCommentsWithMany(service, 1132, rows);
      return service;
    },
  },
  {
    load: { name: 'prices of electric cars', address: '/brand/electric/전기차/EV', text: '출고가' },
    sizes: [100, 1800],
    startWithRows: (rows) =>
      startService({ webRoot: WEB_ROOT, overrides: [createLongElectricPriceList(rows)] }),
  },
];
/** How many times longer a long list may take than a short one, until its first row is shown. */
const LONG_LIST_LIMIT = 1.5;

const { values } = parseArgs({
  options: { rounds: { type: 'string', default: '7' }, 'no-build': { type: 'boolean' } },
});
const rounds = Number(values.rounds);
if (!(rounds >= 1)) throw new Error('--rounds takes a number from 1.');
if (!values['no-build']) buildWebApp();
if (!values['no-build'] || !existsSync(BARE_ROOT)) buildBarePage(BARE_ROOT);

const app = await startService({ webRoot: WEB_ROOT });
const bare = await startService({ webRoot: BARE_ROOT });
for (const { title, isMobileNetwork, loads } of LOAD_TESTS) {
  const allBareTimes: number[] = [];
  const results = loads.map(() => ({ times: [] as number[], ratios: [] as number[] }));
  // Compare each page with the bare page right before and right after it. If the machine is busy, that slows both.
  let bareTimeBefore = await timeUntilText(bare.port, BARE_PAGE, isMobileNetwork);
  for (let round = 0; round <= rounds; round += 1) {
    for (const [index, load] of loads.entries()) {
      const time = await timeUntilText(app.port, load, isMobileNetwork);
      const bareTimeAfter = await timeUntilText(bare.port, BARE_PAGE, isMobileNetwork);
      // Round 0 only fills the caches of the service.
      if (round > 0) {
        allBareTimes.push(bareTimeAfter);
        results[index]!.times.push(time);
        results[index]!.ratios.push(time / ((bareTimeBefore + bareTimeAfter) / 2));
      }
      bareTimeBefore = bareTimeAfter;
    }
  }
  console.log(`\n${title}; medians of ${rounds}`);
  printResult(BARE_PAGE.name, formatMedian(allBareTimes));
  for (const [index, { name, limit }] of loads.entries()) {
    const { times, ratios } = results[index]!;
    const ratio = median(ratios);
    const range = `${Math.min(...ratios).toFixed(2)} to ${Math.max(...ratios).toFixed(2)}`;
    printResult(name, `${formatMedian(times)}, ${ratio.toFixed(2)} times (${range})`, ratio, limit);
  }
}
await Promise.all([app.close(), bare.close()]);

console.log('\nThe home');
const scriptSize = (await measureScriptSizes(WEB_ROOT)).beforeHome / KB;
printResult('script (gzip)', `${Math.round(scriptSize)} KB`, scriptSize, LIMITS.scriptBeforeHome / KB);
const pictureSize = (await measureHomePictureSize(WEB_ROOT)) / KB;
printResult(
  'pictures before scrolling',
  `${Math.round(pictureSize)} KB`,
  pictureSize,
  LIMITS.homePictures / KB,
);
const fontJump = await measureFontJump(WEB_ROOT);
printResult('jump when the fonts arrive', `${fontJump.toFixed(1)} points`, fontJump, LIMITS.fontJump);

console.log('\nHow much a page jumps about while it arrives on the mobile network');
for (const address of STEADY_PAGES) {
  const shift = await measureLayoutShift(WEB_ROOT, address);
  printResult(address, shift.toFixed(2), shift, LIMITS.layoutShift);
}

console.log('\nFrom a tap to the change on screen, processor slowed four times; medians of 8');
for (const interaction of INTERACTIONS) {
  const times = (await timeInteraction(WEB_ROOT, interaction)).map(Math.round);
  const range = `${Math.min(...times)} to ${Math.max(...times)}`;
  const verdict = median(times) > REACTION_GOAL ? 'above' : 'within';
  printResult(interaction.name, `${median(times)} ms (${range}), ${verdict} the goal of ${REACTION_GOAL}`);
}

console.log('\nUntil the first row of a long list, processor slowed four times');
for (const { load, sizes, startWithRows } of LONG_LISTS) {
  const services = await Promise.all(sizes.map(startWithRows));
  const timesBySize = services.map(() => [] as number[]);
  for (let round = 0; round <= rounds; round += 1) {
    for (const [index, { port }] of services.entries()) {
      const time = await timeUntilText(port, load, false);
      // Round 0 only fills the caches of the service.
      if (round > 0) timesBySize[index]!.push(time);
    }
  }
  await Promise.all(services.map((service) => service.close()));
  printGrowth(load.name, sizes, timesBySize);
}

console.log('\nFrom the end of a list to its next page, processor slowed four times');
const pageTimes = await timeListPages(WEB_ROOT, 40);
// The list may render the rows of a page in two parts. Then fast and slow pages alternate, and only their mean is
// meaningful.
const mean = (times: number[]) => times.reduce((sum, time) => sum + time, 0) / times.length;
const [firstPagesMean, lastPagesMean] = [mean(pageTimes.slice(0, 10)), mean(pageTimes.slice(-10))];
printGrowth('cafes, by pages', [10, 40], [[firstPagesMean], [lastPagesMean]]);

console.log('\nTwenty rounds through the four tabs and ten posts');
const heapSizes = (await measureHeapSizes(WEB_ROOT)).map((bytes) => bytes / KB / KB);
// Ignore the first ten rounds. The heap always grows there, since scripts load and caches fill.
const [sizeAfter10, sizeAfter20] = [heapSizes[9]!, heapSizes[19]!];
const growth = (100 * (sizeAfter20 - sizeAfter10)) / sizeAfter10;
const heapText = `${sizeAfter10.toFixed(1)} to ${sizeAfter20.toFixed(1)} MB, ${growth.toFixed(1)} % more`;
printResult('heap, round 10 to 20', heapText, growth, HEAP_GROWTH_LIMIT);

console.log(`\nLoad of this machine: ${loadavg()[1]!.toFixed(1)} on ${availableParallelism()} cores`);

/**
 * Loads a page in a new browser, and returns the milliseconds until the app shows the text. The same text in index.html,
 * which browsers show before the app starts, doesn't count.
 */
async function timeUntilText(
  port: number,
  { address, text }: PageLoad,
  isMobileNetwork: boolean,
): Promise<number> {
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage(PHONE);
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await devTools.send('Network.enable');
    if (isMobileNetwork) await devTools.send('Network.emulateNetworkConditions', MOBILE_NETWORK);
    await page.addInitScript({
      content: `window.textShownAt = new Promise((resolve) => requestAnimationFrame(function checkFrame() {
        const hasText = document.getElementById('root')?.textContent.includes(${JSON.stringify(text)});
        if (hasText && !document.getElementById('splash')) resolve(performance.now());
        else requestAnimationFrame(checkFrame);
      }));`,
    });
    await page.goto(`http://localhost:${port}${address}`, { waitUntil: 'commit' });
    const time = await page.waitForFunction<number>('window.textShownAt', undefined, { timeout: 60_000 });
    return await time.jsonValue();
  } finally {
    await browser.close();
  }
}

/** Prints the median times of a short and a long list, and checks how many times longer the long one takes. */
function printGrowth(name: string, sizes: number[], timesBySize: number[][]): void {
  const [shortListTime, longListTime] = timesBySize.map(median) as [number, number];
  const figures = sizes.map((size, index) => `${formatMedian(timesBySize[index]!)} with ${size}`);
  printResult(name, figures.join(', '), longListTime / shortListTime, LONG_LIST_LIMIT);
}

/** Prints one result. If its value is over the limit, the whole run fails at its end. */
function printResult(name: string, figure: string, value = 0, limit?: number): void {
  const isOver = limit !== undefined && value > limit;
  if (isOver) process.exitCode = 1;
  const verdict = limit === undefined ? '' : `${isOver ? 'OVER' : 'within'} ${limit}`;
  console.log(`  ${name.padEnd(28)}${figure.padEnd(38)}${verdict}`.trimEnd());
}

function median(values: number[]): number {
  const sorted = [...values].sort((first, second) => first - second);
  return sorted[Math.floor(values.length / 2)]!;
}

/** Returns the median of some milliseconds as text, in seconds: "1.25 s". */
function formatMedian(times: number[]): string {
  return `${(median(times) / 1000).toFixed(2)} s`;
}
