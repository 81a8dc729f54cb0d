import { existsSync } from 'node:fs';
import { availableParallelism, loadavg } from 'node:os';
import { parseArgs } from 'node:util';

import { launchBrowser, PHONE } from './browser';
import { buildBarePage, buildWebApp, WEB_ROOT } from './build';
import {
  FIRST_HOT_KEY,
  KB,
  LIMITS,
  measureFontJump,
  measureLayoutShift,
  MOBILE_NETWORK,
  weighHomePictures,
  weighScripts,
} from './firstLoad';
import { INTERACTIONS, timeInteraction, timeNextPages, weighHeap } from './inUse';
import { electricPrices, fillComments } from './largeData';
import { startService, type Service } from '../service/server';

const BARE_ROOT = `${WEB_ROOT}-bare-page`;

/** Pages whose parts arrive one after the other. */
const STEADY_PAGES = ['/home', '/search/0', '/community/13/1132', '/community/13/1125', '/community/cafe'];

/** In milliseconds. Only a goal: the same tap varies by half of it from one run to the next. */
const REACTION_GOAL = 100;
/** In percent. */
const HEAP_GROWTH_LIMIT = 5;

/** `text` is what the visitor waits for. `limit` is in times of what the bare page takes. */
type Load = { name: string; address: string; text: string; limit?: number };

const SPLASH_LINE = '자동차, 고민하고 있다면';
const BARE: Load = { name: 'a bare page', address: '/', text: SPLASH_LINE };

const RACES: { title: string; isMobileNetwork: boolean; loads: Load[] }[] = [
  {
    title: 'Mobile network (1.6 Mbit/s, 150 ms), processor slowed four times',
    isMobileNetwork: true,
    loads: [
      { name: '/home, first hot key', address: '/home', text: FIRST_HOT_KEY, limit: 2.6 },
      { name: '/bodyType/suv, first car', address: '/bodyType/suv', text: '만원', limit: 3 },
      // The splash stays for a second on purpose.
      { name: '/, first hot key', address: '/', text: FIRST_HOT_KEY },
    ],
  },
  {
    title: 'Fast network, processor slowed four times',
    isMobileNetwork: false,
    loads: [{ name: '/, first screen', address: '/', text: SPLASH_LINE, limit: 2.5 }],
  },
];

type LongList = {
  load: Load;
  /** The usual number of rows, and one that the real service has somewhere. */
  sizes: [number, number];
  start: (rows: number) => Promise<Service>;
};

const LONG_LISTS: LongList[] = [
  {
    load: { name: 'comments', address: '/community/13/1132', text: '1번째 댓글입니다.' },
    sizes: [50, 3000],
    start: async (rows) => {
      const service = await startService({ webRoot: WEB_ROOT });
      fillComments(service, 1132, rows);
      return service;
    },
  },
  {
    load: { name: 'prices of electric cars', address: '/brand/electric/전기차/EV', text: '출고가' },
    sizes: [100, 1800],
    start: (rows) => startService({ webRoot: WEB_ROOT, overrides: [electricPrices(rows)] }),
  },
];
/** How many times longer the first row may take in the longer list. */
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
for (const { title, isMobileNetwork, loads } of RACES) {
  const bareTimes: number[] = [];
  const runs = loads.map(() => ({ times: [] as number[], ratios: [] as number[] }));
  // Each load is held against the bare page right before and after it, so that a busy machine slows both alike.
  // Round 0 fills the caches of the service.
  let before = await time(bare.port, BARE, isMobileNetwork);
  for (let round = 0; round <= rounds; round += 1) {
    for (const [index, load] of loads.entries()) {
      const taken = await time(app.port, load, isMobileNetwork);
      const after = await time(bare.port, BARE, isMobileNetwork);
      if (round > 0) {
        bareTimes.push(after);
        runs[index]!.times.push(taken);
        runs[index]!.ratios.push(taken / ((before + after) / 2));
      }
      before = after;
    }
  }
  console.log(`\n${title}; medians of ${rounds}`);
  report(BARE.name, seconds(bareTimes));
  for (const [index, { name, limit }] of loads.entries()) {
    const { times, ratios } = runs[index]!;
    const spread = `${Math.min(...ratios).toFixed(2)} to ${Math.max(...ratios).toFixed(2)}`;
    report(name, `${seconds(times)}, ${median(ratios).toFixed(2)} times (${spread})`, median(ratios), limit);
  }
}
await Promise.all([app.close(), bare.close()]);

console.log('\nThe home');
const script = (await weighScripts(WEB_ROOT)).beforeHome / KB;
report('script (gzip)', `${Math.round(script)} KB`, script, LIMITS.scriptBeforeHome / KB);
const pictures = (await weighHomePictures(WEB_ROOT)) / KB;
report('pictures before scrolling', `${Math.round(pictures)} KB`, pictures, LIMITS.homePictures / KB);
const jump = await measureFontJump(WEB_ROOT);
report('jump when the fonts arrive', `${jump.toFixed(1)} points`, jump, LIMITS.fontJump);

console.log('\nHow much a page jumps about while it arrives on the mobile network');
for (const address of STEADY_PAGES) {
  const shift = await measureLayoutShift(WEB_ROOT, address);
  report(address, shift.toFixed(2), shift, LIMITS.layoutShift);
}

console.log('\nFrom a tap to the change on screen, processor slowed four times; medians of 8');
for (const interaction of INTERACTIONS) {
  const times = (await timeInteraction(WEB_ROOT, interaction)).map(Math.round);
  const spread = `${Math.min(...times)} to ${Math.max(...times)}`;
  const verdict = median(times) > REACTION_GOAL ? 'above' : 'within';
  report(interaction.name, `${median(times)} ms (${spread}), ${verdict} the goal of ${REACTION_GOAL}`);
}

console.log('\nUntil the first row of a long list, processor slowed four times');
for (const { load, sizes, start } of LONG_LISTS) {
  const services = await Promise.all(sizes.map(start));
  const times = services.map(() => [] as number[]);
  for (let round = 0; round <= rounds; round += 1) {
    for (const [index, { port }] of services.entries()) {
      const taken = await time(port, load, false);
      if (round > 0) times[index]!.push(taken);
    }
  }
  await Promise.all(services.map((service) => service.close()));
  reportGrowth(load.name, sizes, times);
}

console.log('\nFrom the end of a list to its next page, processor slowed four times');
const pageTimes = await timeNextPages(WEB_ROOT, 40);
// The rows of a page may come in two parts, so single times alternate.
const mean = (times: number[]) => [times.reduce((sum, one) => sum + one, 0) / times.length];
reportGrowth('cafes, by pages', [10, 40], [mean(pageTimes.slice(0, 10)), mean(pageTimes.slice(-10))]);

console.log('\nTwenty rounds through the four tabs and ten posts');
const heap = (await weighHeap(WEB_ROOT)).map((bytes) => bytes / KB / KB);
// In the first rounds the scripts arrive and the caches fill.
const [warm, last] = [heap[9]!, heap[19]!];
const growth = (100 * (last - warm)) / warm;
const sizes = `${warm.toFixed(1)} to ${last.toFixed(1)} MB, ${growth.toFixed(1)} % more`;
report('heap, round 10 to 20', sizes, growth, HEAP_GROWTH_LIMIT);

console.log(`\nLoad of this machine: ${loadavg()[1]!.toFixed(1)} on ${availableParallelism()} cores`);

/** Milliseconds until the app shows the text, in a new browser. The splash in index.html does not count. */
async function time(port: number, { address, text }: Load, isMobileNetwork: boolean): Promise<number> {
  const browser = await launchBrowser();
  try {
    const page = await browser.newPage(PHONE);
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await devTools.send('Network.enable');
    if (isMobileNetwork) await devTools.send('Network.emulateNetworkConditions', MOBILE_NETWORK);
    await page.addInitScript({
      content: `window.shown = new Promise((resolve) => requestAnimationFrame(function look() {
        const hasText = document.getElementById('root')?.textContent.includes(${JSON.stringify(text)});
        if (hasText && !document.getElementById('splash')) resolve(performance.now());
        else requestAnimationFrame(look);
      }));`,
    });
    await page.goto(`http://localhost:${port}${address}`, { waitUntil: 'commit' });
    return await (
      await page.waitForFunction<number>('window.shown', undefined, { timeout: 60_000 })
    ).jsonValue();
  } finally {
    await browser.close();
  }
}

function reportGrowth(name: string, sizes: number[], times: number[][]): void {
  const [small, large] = times.map(median) as [number, number];
  const figures = sizes.map((size, index) => `${seconds(times[index]!)} with ${size}`);
  report(name, figures.join(', '), large / small, LONG_LIST_LIMIT);
}

function report(name: string, figure: string, value = 0, limit?: number): void {
  const isOver = limit !== undefined && value > limit;
  if (isOver) process.exitCode = 1;
  const verdict = limit === undefined ? '' : `${isOver ? 'OVER' : 'within'} ${limit}`;
  console.log(`  ${name.padEnd(28)}${figure.padEnd(38)}${verdict}`.trimEnd());
}

function median(all: number[]): number {
  return [...all].sort((one, other) => one - other)[Math.floor(all.length / 2)]!;
}

function seconds(times: number[]): string {
  return `${(median(times) / 1000).toFixed(2)} s`;
}
