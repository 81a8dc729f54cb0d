import assert from 'node:assert/strict';
import { test } from 'node:test';

import type { Page, Request } from 'playwright-core';

import { openApp, RETURNING_VISITOR } from './appPage.mts';
import {
  BROKEN_TEXT,
  FAILURES,
  FALSE_ANSWER,
  INCOMPLETE_ANSWERS,
  LOAD_FAILURE,
  MISBEHAVIOURS,
  createMisbehavingServers,
  type Trouble,
} from './misbehavingServers';
import { MEMBER, replacePort, SAMPLES, getExpectedText, type Sample } from './sampleAddresses';
import messages from '../service/data/messages.json';

/** The browser's storage after the user has closed everything that covers a screen at the first visit. */
export const stored = {
  ...RETURNING_VISITOR,
  inapp_disabled: JSON.stringify(messages.inAppMessages.map(({ key }) => key)),
};

const ERROR_SCREEN = '시스템 오류가 발생했습니다.';
/**
 * Milliseconds by which the tests move the app's clock forward. They are longer than the longest pause before a retry, but
 * shorter than the timeout of a request.
 */
const CLOCK_STEP = 4500;
/** A screen that still loads after this many steps counts as a screen that never stops loading. */
const MAX_CLOCK_STEPS = 40;
/** The size of the page on a phone whose user has zoomed the browser to 200 %. */
const ENLARGED = { width: 195, height: 422 };

/**
 * Opens every screen while the servers fail in one way, then while they fail in the next way, and at last while they work.
 * The app is never reloaded in between. So the last round also finds sagas that have crashed, and wrong answers that are
 * still in the cache.
 */
export function testAllScreens(troubles: readonly [Trouble, ...Trouble[]]): void {
  for (const member of [MEMBER, undefined]) {
    void test(`every screen holds for a ${member ? 'member' : 'visitor'}`, async (suite) => {
      const tour = await startTour(troubles[0], member);
      for (const trouble of troubles) {
        await suite.test(`when all servers ${trouble}`, async () => {
          tour.servers.trouble = MISBEHAVIOURS[trouble];
          for (const sample of samplesFor(member)) {
            await tour.visit(sample.address);
            if (isOneOf(FAILURES, trouble)) await tour.checkFailure(sample, trouble);
            if (isOneOf(INCOMPLETE_ANSWERS, trouble)) await tour.checkIncomplete();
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
            tour.page.frames().map((frame) => frame.evaluate(findCutOffTexts)),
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

/**
 * Starts the app with servers that fail. Returns functions that open one screen after the other and collect what is wrong.
 * The app has a fake clock, so that the tests don't have to wait for the pauses between its retries.
 */
async function startTour(trouble: Trouble, member?: string) {
  const servers = createMisbehavingServers();
  const faults = new Set<string>();
  let currentAddress = 'the start';
  const note = (fault: string) => void faults.add(`${currentAddress}: ${fault}`);
  const traffic = new RequestTracker();

  /** Runs before the app loads: begins to record faults, and makes the servers fail. */
  async function prepare(page: Page): Promise<void> {
    // The servers must not fail earlier, because the member had to sign in first.
    servers.trouble = MISBEHAVIOURS[trouble];
    traffic.watch(page);
    page.on('pageerror', (error) => note(error.stack ?? error.message));
    page.on('console', (message) => {
      // The browser itself logs failed requests, without arguments. These are expected here.
      const isFromApp = message.args().length > 0;
      if (message.type() === 'error' && isFromApp) note(message.text());
    });
    await page.clock.install();
  }
  const { page, service } = await openApp('/', { stored, prepare, member, overrides: servers.overrides });

  /** Moves the clock forward until the screen has finished loading. Meanwhile, it notes everything that is wrong there. */
  async function waitUntilLoaded(): Promise<void> {
    for (let steps = 0; steps < MAX_CLOCK_STEPS; steps += 1) {
      await traffic.whenQuiet();
      const requestsBefore = traffic.count;
      await page.clock.fastForward(CLOCK_STEP);
      const { text, isWaiting } = await page.evaluate(readScreen);
      const broken = text.split('\n').find((line) => BROKEN_TEXT.test(line));
      if (broken) note(`shows "${broken}"`);
      if (text.includes(ERROR_SCREEN)) {
        note('shows the error screen');
        return page.getByRole('button', { name: '다음에 접속하기' }).click();
      }
      if (!isWaiting && traffic.count === requestsBefore) return;
      // The fake clock doesn't make hosted pages load faster, so wait for them. If the app closes a page meanwhile, the
      // promise rejects, which is no fault. Frames at "about:srcdoc" are no hosted pages: the app uses them for checks.
      const frames = page.frames().filter((frame) => frame.parentFrame() === page.mainFrame());
      const hostedPages = frames.filter((frame) => frame.url() !== 'about:srcdoc');
      if (isWaiting) await Promise.allSettled(hostedPages.map((frame) => frame.waitForLoadState()));
    }
    note('never stops loading');
  }

  /**
   * Opens the screen with this address without reloading the app. It adds the address to the browser's history, with
   * another entry after it, and goes back. The app then opens the screen that belongs to the address.
   */
  async function visit(address: string): Promise<void> {
    currentAddress = address;
    // If a dialog is open, going back would only close the dialog.
    const dialogs = page.locator('[role=dialog], [role=alertdialog]');
    if (await dialogs.count()) {
      await page.keyboard.press('Escape');
      await dialogs.waitFor({ state: 'detached' });
    }
    await page.evaluate(
      (to) => {
        for (const entry of [to, '/']) history.pushState({}, '', entry);
      },
      replacePort(address, service.port),
    );
    // The app itself may still be changing the history. Wait until it has finished.
    await page.waitForURL(({ pathname }) => pathname === '/');
    await page.goBack();
    await waitUntilLoaded();
  }

  /**
   * Checks the screen after its servers have failed. It must show its content, or say that loading has failed and offer to
   * try again. It must not look as if the servers had answered that there is nothing.
   */
  async function checkFailure(sample: Sample, trouble: Trouble): Promise<void> {
    const { text } = await page.evaluate(readScreen);
    for (const line of text.split('\n')) {
      // Guests may see such a text without any request, such as "there are no linked accounts". Then it is true.
      const isTrueForGuests = !member && line === sample.visitorSees;
      if (FALSE_ANSWER.test(line) && !isTrueForGuests) note(`claims "${line}"`);
    }
    // If a hosted page answers with an error, the app can't know that: the page belongs to another origin.
    if (sample.pageShows && trouble !== 'cannot be reached') return;
    const retry = page.getByRole('button', { name: /^다시 / }).filter({ visible: true });
    if (sample.needsNoServer || (await retry.count()) > 0) return;
    if (!text.includes(getExpectedText(sample, member)))
      note('neither shows nor offers to load what it exists for');
  }

  /** Checks the screen after answers that lack single fields. No section may be missing only for that. */
  async function checkIncomplete(): Promise<void> {
    const { text } = await page.evaluate(readScreen);
    for (const line of text.split('\n')) {
      if (LOAD_FAILURE.test(line)) note(`says "${line}"`);
    }
  }

  // Make everything transparent. Without a graphics card, painting takes most of the time. This doesn't change the layout.
  await page.addStyleTag({ content: 'body { opacity: 0 }' });
  await page.getByRole('tab').first().waitFor();
  await waitUntilLoaded();

  /** Returns the faults that were found since the last call. */
  function takeFaults(): string[] {
    const found = [...faults];
    faults.clear();
    return found;
  }
  return { page, servers, visit, checkFailure, note, takeFaults, checkIncomplete };
}

/** Waits until the screen shows the expected text of the sample, also in its hosted page. */
export async function seeSample(page: Page, sample: Sample, member?: string): Promise<void> {
  const text = getExpectedText(sample, member);
  const named = page.getByText(text).or(page.getByLabel(text)).or(page.getByTitle(text));
  await named.filter({ visible: true }).first().waitFor();
  if (sample.pageShows) await page.frameLocator('iframe').getByText(sample.pageShows).first().waitFor();
}

/** Runs in the page. Returns the text of the screen, and whether a loading sign is visible. */
async function readScreen() {
  await new Promise((done) => requestAnimationFrame(done));
  const isWaiting = [...document.querySelectorAll('[role=progressbar]')].some((spinner) =>
    spinner.checkVisibility(),
  );
  return { text: document.body.innerText, isWaiting };
}

/**
 * Runs in the page. Returns all texts that are higher than their button, or that continue beyond the left or right edge of
 * the window where the user can't scroll to them.
 */
function findCutOffTexts(): string[] {
  const texts = [...document.querySelectorAll<HTMLElement>('body *')].filter((element) => {
    if (![...element.childNodes].some((node) => node instanceof Text)) return false;
    const { left, right, top, bottom } = element.getBoundingClientRect();
    const button = element.closest('[role=button]')?.getBoundingClientRect();
    const isHigherThanButton = button && (top < button.top - 1 || bottom > button.bottom + 1);
    if (isHigherThanButton) return element.checkVisibility();
    const isCutLeft = left < -1 && right > 1;
    const isCutRight = left < innerWidth - 1 && right > innerWidth + 1;
    if (!(isCutLeft || isCutRight) || !element.checkVisibility()) return false;
    for (let ancestor: Element | null = element; ancestor; ancestor = ancestor.parentElement) {
      const { overflowX } = getComputedStyle(ancestor);
      const canScroll = /auto|scroll/.test(overflowX);
      // Cards that are shown one after the other lie next to each other in a frame that shows only one of them.
      const isInFrame = overflowX !== 'visible' && ancestor.clientWidth < innerWidth;
      if (canScroll || isInFrame) return false;
    }
    return true;
  });
  return texts.map((text) => text.innerText);
}

/** Counts the app's requests. Requests for pictures and for the event log don't count, because no screen waits for them. */
class RequestTracker {
  count = 0;
  private readonly pending = new Set<Request>();
  private onQuiet?: () => void;

  watch(page: Page): void {
    page.on('request', (request) => {
      if (request.resourceType() === 'image' || request.url().includes('user-event/logs')) return;
      if (request.frame() !== page.mainFrame() && !request.isNavigationRequest()) return;
      this.pending.add(request);
      this.count += 1;
    });
    const onEnd = (request: Request) => {
      const wasPending = this.pending.delete(request);
      if (wasPending && this.pending.size === 0) this.onQuiet?.();
    };
    page.on('requestfinished', onEnd);
    page.on('requestfailed', onEnd);
  }

  /** Waits until no request is pending. */
  async whenQuiet(): Promise<void> {
    if (this.pending.size === 0) return;
    await new Promise<void>((resolve) => {
      this.onQuiet = resolve;
    });
  }
}
