import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page, Request } from 'playwright-core';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import {
  BROKEN_TEXT,
  FAILURES,
  FALSE_ANSWER,
  MISBEHAVIOURS,
  unreliableServers,
  type Trouble,
} from './misbehavingServers';
import { MEMBER, onPort, SAMPLES, textFor, type Sample } from './sampleAddresses';
import messages from '../service/data/messages.json';

/** A visitor who has closed all that would lie over a screen. */
export const stored = {
  ...RETURNING_VISITOR,
  inapp_disabled: JSON.stringify(messages.inAppMessages.map(({ key }) => key)),
};

const ERROR_SCREEN = '시스템 오류가 발생했습니다.';
/** Longer than the longest pause before a retry. Shorter than the time that a host has to answer: no leap ends its request. */
const LEAP = 4500;
/** A screen that still waits or asks after that many leaps will never end. */
const MAX_LEAPS = 40;
/** What a phone has room for when its reader has enlarged the page to twice its size. */
const ENLARGED = { width: 195, height: 422 };

/**
 * Tests every address under one trouble after the other, and then with sound servers. All that is one run of
 * the app, so a workflow that has died or a bad answer that stays in the cache shows in the last round.
 */
export function testTours(troubles: readonly [Trouble, ...Trouble[]]): void {
  for (const member of [MEMBER, undefined]) {
    void test(`every screen holds for a ${member ? 'member' : 'visitor'}`, async (suite) => {
      const tour = await startTour(troubles[0], member);
      for (const trouble of troubles) {
        await suite.test(`when all servers ${trouble}`, async () => {
          tour.servers.trouble = MISBEHAVIOURS[trouble];
          for (const sample of samplesFor(member)) {
            await tour.visit(sample.address);
            if (isOneOf(FAILURES, trouble)) await tour.judgeFailure(sample, trouble);
          }
          assert.deepEqual(tour.takeFaults(), []);
        });
      }
      await suite.test('and works again without a reload, and on an enlarged page', async () => {
        tour.servers.trouble = undefined;
        await tour.page.setViewportSize(ENLARGED);
        for (const sample of samplesFor(member)) {
          await tour.visit(sample.address);
          await seeSample(tour.page, sample, member).catch(() => tour.note('stays empty'));
          const mains = await tour.page.getByRole('main').count();
          if (mains !== 1) tour.note(`has ${mains} main landmarks`);
          const cutOff = await Promise.all(
            tour.page.frames().map((frame) => frame.evaluate(findTextsCutOff)),
          );
          for (const text of cutOff.flat()) tour.note(`has no room for "${text}"`);
        }
        assert.deepEqual(tour.takeFaults(), []);
      });
      await tour.page.close();
    });
  }
}

const isOneOf = <Item,>(list: readonly Item[], item: unknown): item is Item => list.includes(item as Item);

const samplesFor = (member?: string) => SAMPLES.filter(({ isSignIn }) => !(member && isSignIn));

/** One run of the app that visits many screens while its servers misbehave. Its clock leaps over the pauses between retries. */
async function startTour(trouble: Trouble, member?: string) {
  const servers = unreliableServers();
  const faults = new Set<string>();
  let place = 'the start';
  const note = (fault: string) => void faults.add(`${place}: ${fault}`);
  const traffic = new Traffic();

  async function prepare(page: Page): Promise<void> {
    // Only now, since the member had to sign in first.
    servers.trouble = MISBEHAVIOURS[trouble];
    traffic.watch(page);
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    // React logs what was thrown. Failed requests are logged too, but without arguments.
    page.on('console', (line) => line.type() === 'error' && line.args().length > 0 && note(line.text()));
    await page.clock.install();
  }
  const { page, service } = await openApp('/', { stored, prepare, member, overrides: servers.overrides });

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
      // A hosted page loads in real time. One that is closed meanwhile rejects, which is no fault.
      // What the app tries out in a frame of its own ends with the clock.
      const pages = page.frames().filter((frame) => frame.parentFrame() === page.mainFrame());
      const hosted = pages.filter((frame) => frame.url() !== 'about:srcdoc');
      if (isWaiting) await Promise.allSettled(hosted.map((frame) => frame.waitForLoadState()));
    }
    note('never stops loading');
  }

  /** Goes back to an address from the one above it, as after a reload: the app stays, and opens the screen by its address. */
  async function visit(address: string): Promise<void> {
    place = address;
    // Back would close an open dialog instead.
    const dialogs = page.locator('[role=dialog], [role=alertdialog]');
    if (await dialogs.count()) {
      await page.keyboard.press('Escape');
      await dialogs.waitFor({ state: 'detached' });
    }
    await page.evaluate(
      (to) => {
        for (const entry of [to, '/']) history.pushState({}, '', entry);
      },
      onPort(address, service.port),
    );
    // The app may still be taking a step of its own, and writes to the history after it.
    await page.waitForURL(({ pathname }) => pathname === '/');
    await page.goBack();
    await settle();
  }

  /** No failure looks like an answer: a screen has what it exists for, or says that it could not be loaded. */
  async function judgeFailure(sample: Sample, trouble: Trouble): Promise<void> {
    const { text } = await page.evaluate(readScreen);
    for (const line of text.split('\n')) {
      // What a visitor is told without asking a server is true.
      const isKnown = !member && line === sample.visitorSees;
      if (FALSE_ANSWER.test(line) && !isKnown) note(`claims "${line}"`);
    }
    // A browser can't tell the error page of another host from any other page.
    if (sample.pageShows && trouble !== 'cannot be reached') return;
    const retry = page.getByRole('button', { name: /^다시 / }).filter({ visible: true });
    if (sample.needsNoServer || (await retry.count()) > 0) return;
    if (!text.includes(textFor(sample, member))) note('neither shows nor offers to load what it exists for');
  }

  // Without a graphics card, painting takes more time than all the rest. The layout stays as it is.
  await page.addStyleTag({ content: 'body { opacity: 0 }' });
  await page.getByRole('tab').first().waitFor();
  await settle();

  function takeFaults(): string[] {
    const found = [...faults];
    faults.clear();
    return found;
  }
  return { page, servers, visit, judgeFailure, note, takeFaults };
}

/** Waits for what the sample's screen shows. */
export async function seeSample(page: Page, sample: Sample, member?: string): Promise<void> {
  const text = textFor(sample, member);
  const named = page.getByText(text).or(page.getByLabel(text)).or(page.getByTitle(text));
  await named.filter({ visible: true }).first().waitFor();
  if (sample.pageShows) await page.frameLocator('iframe').getByText(sample.pageShows).first().waitFor();
}

async function readScreen() {
  await new Promise((done) => requestAnimationFrame(done));
  const isWaiting = [...document.querySelectorAll('[role=progressbar]')].some((spinner) =>
    spinner.checkVisibility(),
  );
  return { text: document.body.innerText, isWaiting };
}

/** Texts that run off a side of the window, where nobody can scroll to their end, or out of their button. */
function findTextsCutOff(): string[] {
  const texts = [...document.querySelectorAll<HTMLElement>('body *')].filter((element) => {
    if (![...element.childNodes].some((node) => node instanceof Text)) return false;
    const { left, right, top, bottom } = element.getBoundingClientRect();
    const button = element.closest('[role=button]')?.getBoundingClientRect();
    if (button && (top < button.top - 1 || bottom > button.bottom + 1)) return element.checkVisibility();
    const isCut = (left < -1 && right > 1) || (left < innerWidth - 1 && right > innerWidth + 1);
    if (!isCut || !element.checkVisibility()) return false;
    for (let around: Element | null = element; around; around = around.parentElement) {
      const { overflowX } = getComputedStyle(around);
      // It can be scrolled to, or it is one of the cards that take turns in a smaller frame.
      if (/auto|scroll/.test(overflowX) || (overflowX !== 'visible' && around.clientWidth < innerWidth))
        return false;
    }
    return true;
  });
  return texts.map((text) => text.innerText);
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
