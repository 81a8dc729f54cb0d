import type { Locator, Page } from 'playwright-core';

import { seedLocalStorage, RETURNING_VISITOR, signIn } from './browser';
import { measureFirstVisit } from './firstLoad';
import { addManyCafes } from './largeData';

// Measures how fast the web app reacts to taps, keys and scrolling, and how much memory it uses.

/** A control whose reaction is measured. `find` gets the number of the round, and can return another control each time. */
export type Interaction = { name: string; address: string; find: (page: Page, round: number) => Locator };

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

const TABS = ['탐색', '커뮤니티', '마이페이지', '홈'];

export const INTERACTIONS: Interaction[] = [
  { name: 'a tab', address: '/home', find: (page, round) => tab(page, TABS[round % TABS.length]!) },
  { name: 'a filter button', address: '/search/1', find: (page) => button(page, 'SUV') },
  { name: 'a like', address: '/community/13/1132', find: (page) => button(page, /^게시글 좋아요/) },
  {
    name: 'a key in the post editor',
    address: '/community/write/1/13',
    find: (page) => page.getByRole('textbox', { name: '내용', exact: true }),
  },
];

/**
 * In milliseconds. After this pause a screen has finished all its work, and a button that ignores double taps accepts the
 * next tap.
 */
const PAUSE = 2500;

/**
 * Defines `measureReaction` in the page. It waits for the next event of a type, such as "keydown", and then until the
 * browser has painted the control in a new state. `window.reactionTime` resolves with the milliseconds between them.
 */
const DEFINE_MEASURE_REACTION = `window.measureReaction = (control, type) => {
  const readState = () => [control.value, control.textContent, control.ariaSelected, control.ariaPressed].join();
  const stateBefore = readState();
  window.reactionTime = new Promise((resolve) => {
    const onEvent = ({ timeStamp }) => requestAnimationFrame(function checkFrame() {
      if (readState() === stateBefore) return requestAnimationFrame(checkFrame);
      // The browser runs this task right after it has painted the frame.
      scheduler.postTask(() => resolve(performance.now() - timeStamp), { priority: 'user-blocking' });
    });
    addEventListener(type, onEvent, { capture: true, once: true });
  });
}`;

/** Opens the address in a new browser as a signed-in member, runs `measure` there, and returns its result. */
const measureAsMember = <Result>(
  webRoot: string,
  address: string,
  measure: (page: Page) => Promise<Result>,
  browserFlags?: string[],
) =>
  measureFirstVisit(
    webRoot,
    async (page, origin) => {
      await signIn(page.context(), Number(new URL(origin).port));
      await seedLocalStorage(page.context(), RETURNING_VISITOR);
      await page.route('**/inapp/messages/enable', (route) => route.abort());
      await page.addInitScript({ content: DEFINE_MEASURE_REACTION });
      await page.goto(origin + address);
      return measure(page);
    },
    browserFlags,
  );

/**
 * Turns off Chrome's optimizing compilers. They store compiled functions in the heap, which would then grow although the
 * app doesn't need more memory.
 */
const NO_COMPILER = ['--js-flags=--no-sparkplug --no-maglev --no-turbofan'];

/**
 * Taps a control eight times, or types eight letters into it. Returns the milliseconds until each change was visible, on
 * a processor that is slowed down four times.
 */
export const timeInteraction = (webRoot: string, { address, find }: Interaction) =>
  measureAsMember(webRoot, address, async (page) => {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await find(page, 0).waitFor();
    await page.waitForTimeout(2 * PAUSE);
    const times: number[] = [];
    for (let round = 0; round < 8; round += 1) {
      const control = find(page, round);
      const isField = await control.evaluate((element) => element.matches('input, textarea'));
      if (isField) await control.focus();
      else await control.scrollIntoViewIfNeeded();
      const { x, y, width, height } = (await control.boundingBox())!;
      await control.evaluate(
        (element, type) => Reflect.get(window, 'measureReaction')(element, type),
        isField ? 'keydown' : 'pointerup',
      );
      // Playwright's own work runs in the page, too, and would add to the measured time. The pauses keep it apart.
      await page.waitForTimeout(PAUSE / 2);
      if (isField) await page.keyboard.press('a');
      else await page.touchscreen.tap(x + width / 2, y + height / 2);
      await page.waitForTimeout(PAUSE / 2);
      const time = await page.waitForFunction<number>('window.reactionTime');
      times.push(await time.jsonValue());
    }
    return times;
  });

/**
 * Defines `timePages` in the page. It scrolls to the end of the list, waits until the next page of rows has loaded there,
 * and repeats this. It returns the milliseconds that each page has taken.
 */
const DEFINE_TIME_PAGES = `window.timePages = async (count) => {
  const isList = ({ clientHeight, scrollHeight }) => clientHeight > 0 && scrollHeight > 2 * clientHeight;
  const list = [...document.querySelectorAll('div')].filter(isList).at(-1);
  const times = [];
  while (times.length < count) {
    const start = performance.now();
    const height = list.scrollHeight;
    while (list.scrollHeight < height + list.clientHeight) {
      // The rows of a page may appear in two parts. Scroll again after the first, or the list would not load more.
      list.scrollTop = list.scrollHeight;
      await new Promise(requestAnimationFrame);
    }
    times.push(performance.now() - start);
  }
  return times;
}`;

/**
 * Scrolls down the list of cafes until `count` further pages of rows have loaded. Returns the milliseconds that each has
 * taken, on a processor that is slowed down four times.
 */
export const timeListPages = (webRoot: string, count: number) =>
  measureFirstVisit(webRoot, async (page, origin, service) => {
    addManyCafes(service, 20 * (count + 5));
    await page.addInitScript({ content: DEFINE_TIME_PAGES });
    await page.goto(`${origin}/community/cafe`);
    await page.getByText('1번째 카페', { exact: true }).waitFor();
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    return page.evaluate<number[]>(`window.timePages(${count})`);
  });

/** Opens the four tabs and ten posts, twenty times. Returns the size of the heap after each round, in bytes. */
export const measureHeapSizes = (webRoot: string) =>
  measureAsMember(webRoot, '/home', measureHeapInEachRound, NO_COMPILER);

async function measureHeapInEachRound(page: Page): Promise<number[]> {
  const devTools = await page.context().newCDPSession(page);
  const sizes: number[] = [];
  for (let round = 0; round < 20; round += 1) {
    for (const name of TABS) {
      await tab(page, name).tap();
      if (name === '커뮤니티') await openPosts(page, 10);
    }
    await page.waitForTimeout(PAUSE);
    await devTools.send('HeapProfiler.collectGarbage');
    sizes.push((await devTools.send('Runtime.getHeapUsage')).usedSize);
  }
  return sizes;
}

/** Opens the first posts of the community tab one after the other, and goes back from each. */
async function openPosts(page: Page, count: number): Promise<void> {
  const posts = page.frameLocator('iframe[src*=new-community]').locator('.post');
  for (let index = 0; index < count; index += 1) {
    await posts.nth(index).tap();
    await button(page, /^게시글 좋아요/).waitFor();
    await button(page, '뒤로 가기').tap();
    await button(page, /^게시글 좋아요/).waitFor({ state: 'detached' });
  }
}
