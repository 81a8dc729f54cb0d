import type { Locator, Page } from 'playwright-core';

import { keepFromEarlier, RETURNING_VISITOR, signIn } from './browser';
import { visit } from './firstLoad';
import { fillCafes } from './largeData';

/** A control on the screen at `address`. */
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

/** Long enough for a screen to come to rest, and for a button that ignores double taps to listen again. */
const REST = 2500;

/** Notes the time from the next event of a type until the control has been painted in a new state. */
const WATCH = `window.watch = (control, type) => {
  const read = () => [control.value, control.textContent, control.ariaSelected, control.ariaPressed].join();
  const before = read();
  window.reaction = new Promise((resolve) => {
    const start = ({ timeStamp }) => requestAnimationFrame(function look() {
      if (read() === before) return requestAnimationFrame(look);
      // This is the first task after the frame has been painted.
      scheduler.postTask(() => resolve(performance.now() - timeStamp), { priority: 'user-blocking' });
    });
    addEventListener(type, start, { capture: true, once: true });
  });
}`;

const asMember = <Result>(
  webRoot: string,
  address: string,
  walk: (page: Page) => Promise<Result>,
  flags?: string[],
) =>
  visit(
    webRoot,
    async (page, origin) => {
      await signIn(page.context(), Number(new URL(origin).port));
      await keepFromEarlier(page.context(), RETURNING_VISITOR);
      await page.route('**/inapp/messages/enable', (route) => route.abort());
      await page.addInitScript({ content: WATCH });
      await page.goto(origin + address);
      return walk(page);
    },
    flags,
  );

/** The engine goes on compiling what runs often, and keeps that in the heap too. */
const NO_COMPILER = ['--js-flags=--no-sparkplug --no-maglev --no-turbofan'];

/** Milliseconds from each of eight taps or keys to the change on screen, on a processor slowed four times. */
export const timeInteraction = (webRoot: string, { address, find }: Interaction) =>
  asMember(webRoot, address, async (page) => {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await find(page, 0).waitFor();
    await page.waitForTimeout(2 * REST);
    const times: number[] = [];
    for (let round = 0; round < 8; round += 1) {
      const control = find(page, round);
      const isField = await control.evaluate((element) => element.matches('input, textarea'));
      await (isField ? control.focus() : control.scrollIntoViewIfNeeded());
      const { x, y, width, height } = (await control.boundingBox())!;
      await control.evaluate(
        (element, type) => Reflect.get(window, 'watch')(element, type),
        isField ? 'keydown' : 'pointerup',
      );
      // Playwright's checks and queries run in the page. They have to stay out of the time that is measured.
      await page.waitForTimeout(REST / 2);
      await (isField ? page.keyboard.press('a') : page.touchscreen.tap(x + width / 2, y + height / 2));
      await page.waitForTimeout(REST / 2);
      times.push(await (await page.waitForFunction<number>('window.reaction')).jsonValue());
    }
    return times;
  });

/** The reader swipes to the very end, and there again as soon as the list has grown. */
const READ_PAGES = `window.readPages = async (count) => {
  const isList = ({ clientHeight, scrollHeight }) => clientHeight > 0 && scrollHeight > 2 * clientHeight;
  const list = [...document.querySelectorAll('div')].filter(isList).at(-1);
  const times = [];
  while (times.length < count) {
    const start = performance.now();
    const height = list.scrollHeight;
    list.scrollTop = height;
    while (list.scrollHeight < height + list.clientHeight) await new Promise(requestAnimationFrame);
    times.push(performance.now() - start);
  }
  return times;
}`;

/** Milliseconds until each of the next pages of cafes has come, on a processor slowed four times. */
export const timeNextPages = (webRoot: string, count: number) =>
  visit(webRoot, async (page, origin, service) => {
    fillCafes(service, 20 * (count + 5));
    await page.addInitScript({ content: READ_PAGES });
    await page.goto(`${origin}/community/cafe`);
    await page.getByText('1번째 카페', { exact: true }).waitFor();
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    return page.evaluate<number[]>(`window.readPages(${count})`);
  });

/** Bytes of the heap after each of twenty rounds through the four tabs and ten posts. */
export const weighHeap = (webRoot: string) => asMember(webRoot, '/home', readRoundAfterRound, NO_COMPILER);

async function readRoundAfterRound(page: Page): Promise<number[]> {
  const devTools = await page.context().newCDPSession(page);
  const sizes: number[] = [];
  for (let round = 0; round < 20; round += 1) {
    for (const name of TABS) {
      await tab(page, name).tap();
      if (name === '커뮤니티') await readPosts(page, 10);
    }
    await page.waitForTimeout(REST);
    await devTools.send('HeapProfiler.collectGarbage');
    sizes.push((await devTools.send('Runtime.getHeapUsage')).usedSize);
  }
  return sizes;
}

async function readPosts(page: Page, count: number): Promise<void> {
  const posts = page.frameLocator('iframe[src*=new-community]').locator('.post');
  for (let index = 0; index < count; index += 1) {
    await posts.nth(index).tap();
    await button(page, /^게시글 좋아요/).waitFor();
    await button(page, '뒤로 가기').tap();
    await button(page, /^게시글 좋아요/).waitFor({ state: 'detached' });
  }
}
