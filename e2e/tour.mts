import type { Page, Request } from 'playwright-core';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import { BROKEN_TEXT } from './misbehavingServers';
import { onPort } from './sampleAddresses';
import messages from '../service/data/messages.json';
import type { Route } from '../service/http';

const stored = {
  ...RETURNING_VISITOR,
  inapp_disabled: JSON.stringify(messages.inAppMessages.map(({ key }) => key)),
};

const ERROR_SCREEN = '시스템 오류가 발생했습니다.';
/** Longer than the longest pause before a retry. */
const LEAP = 5000;
/** A screen that still waits or asks after that many leaps will never end. */
const MAX_LEAPS = 40;

/** One run of the app that visits many screens. Its clock leaps over the pauses between retries. */
export async function startTour(options: { member?: string; overrides?: Route[] }) {
  const faults = new Set<string>();
  let place = 'the start';
  const note = (fault: string) => void faults.add(`${place}: ${fault}`);
  const traffic = new Traffic();

  async function prepare(page: Page): Promise<void> {
    traffic.watch(page);
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    // React logs what was thrown. Failed requests are logged too, but without arguments.
    page.on('console', (line) => line.type() === 'error' && line.args().length > 0 && note(line.text()));
    await page.clock.install();
  }
  const { page, service } = await openApp('/', { stored, prepare, ...options });

  /** Lets time pass until nothing is asked or awaited any more, and notes what is wrong meanwhile. */
  async function settle(): Promise<void> {
    for (let leaps = 0; leaps < MAX_LEAPS; leaps += 1) {
      await traffic.whenQuiet();
      const asked = traffic.count;
      await page.clock.fastForward(LEAP);
      const { text, isWaiting } = await page.evaluate(readScreen);
      const broken = text.split('\n').find((line) => BROKEN_TEXT.test(line));
      if (broken) note(`shows "${broken}"`);
      if (text.includes(ERROR_SCREEN)) {
        note('shows the error screen');
        return page.getByRole('button', { name: '다음에 접속하기' }).click();
      }
      if (!isWaiting && traffic.count === asked) return;
    }
    note('never stops loading');
  }

  /** Goes to an address as the browser's history does, without loading the app again. */
  async function visit(address: string): Promise<void> {
    place = address;
    await page.evaluate((to) => {
      history.pushState(null, '', to);
      dispatchEvent(new PopStateEvent('popstate'));
    }, onPort(address, service.port));
    await settle();
  }

  await page.getByRole('tab').first().waitFor();
  await settle();
  return { page, service, visit, settle, note, faults: () => [...faults] };
}

async function readScreen() {
  await new Promise((done) => requestAnimationFrame(done));
  const isWaiting = [...document.querySelectorAll('[role=progressbar]')].some((spinner) => spinner.checkVisibility());
  return { text: document.body.innerText, isWaiting };
}

/** The app's requests. Pictures and the event log come and go by themselves, so they do not count. */
class Traffic {
  count = 0;
  private readonly open = new Set<Request>();
  private onQuiet?: () => void;

  watch(page: Page): void {
    page.on('request', (request) => {
      if (request.resourceType() === 'image' || request.url().includes('user-event/logs')) return;
      if (request.frame() !== page.mainFrame() && !request.isNavigationRequest()) return;
      this.open.add(request);
      this.count += 1;
    });
    const close = (request: Request) => this.open.delete(request) && this.open.size === 0 && this.onQuiet?.();
    page.on('requestfinished', close);
    page.on('requestfailed', close);
  }

  async whenQuiet(): Promise<void> {
    if (this.open.size > 0) await new Promise<void>((resolve) => (this.onQuiet = resolve));
  }
}
