import { useEffect } from 'react';
import type { ViewProps } from 'react-native';

import { createStrayTapDetector, DOUBLE_TAP_MS, MAX_TAP_DISTANCE } from './strayTaps';

const CONTROL_SELECTOR = 'a, button, input, textarea, select, label, [tabindex]';

/** The events that a browser can fire for one tap, after `pointerdown`. */
const LATER_TAP_EVENTS = [
  ...['pointermove', 'pointerup', 'touchstart', 'touchmove', 'touchend', 'touchcancel'],
  ...['mousedown', 'mousemove', 'mouseup', 'click', 'dblclick'],
] as const;

const NO_PROPS: ViewProps = {};

/**
 * Makes the app ignore stray taps: see `strayTaps.ts`. The result is empty, because only phones need props for that.
 */
export function useStrayTapGuard(): ViewProps {
  useEffect(blockStrayTaps, []);
  return NO_PROPS;
}

/**
 * Blocks each stray tap: the second tap of a double tap, if it would press another button than the first tap. Returns a
 * cleanup function.
 */
function blockStrayTaps(): () => void {
  const strayTaps = createStrayTapDetector();
  const listening = new AbortController();
  // With `capture`, the window gets all events before the buttons do.
  const options = { capture: true, signal: listening.signal };
  /** Returns true for the second tap of a double tap whose first tap was in a hosted page. */
  let isStrayAfterHostedPageTap: TapCheck = () => false;
  let isCurrentTapStray = false;

  /** Runs for the first event of each tap. Finds out if the tap is a stray tap, and blocks the event if it is. */
  function handlePointerDown(event: PointerEvent): void {
    const { target, clientX: x, clientY: y, timeStamp: time, isPrimary } = event;
    if (!isPrimary || !(target instanceof Element)) return;
    const tap = { x, y, time, target };
    const control = target.closest(CONTROL_SELECTOR) ?? target;
    isCurrentTapStray = isStrayAfterHostedPageTap(tap) || strayTaps.detectStrayTap(tap, control);
    if (isCurrentTapStray) event.stopImmediatePropagation();
    else shieldHostedPageFromSecondTap(x, y); // In case this tap opens a hosted page.
  }

  /** Blocks the events that follow the first event of a stray tap, such as `click`. */
  function blockEventOfStrayTap(event: Event): void {
    // `detail` is 0 if a key or a script has caused the click.
    const isClickWithoutTap = event.type === 'click' && (event as MouseEvent).detail === 0;
    if (!isCurrentTapStray || isClickWithoutTap) return;
    event.stopImmediatePropagation();
    // Prevents the browser from focusing an input or following a link.
    if (event.type === 'mousedown' || event.type === 'click') event.preventDefault();
  }

  /** A message from a hosted page may mean that the user has tapped something in the page. */
  function handleMessage(event: MessageEvent): void {
    isStrayAfterHostedPageTap = createStrayTapCheckForHostedPage(event) ?? isStrayAfterHostedPageTap;
  }

  window.addEventListener('pointerdown', handlePointerDown, options);
  // The browser cancels a touch that scrolls the page.
  window.addEventListener('pointercancel', strayTaps.forgetPreviousTap, options);
  for (const type of LATER_TAP_EVENTS) window.addEventListener(type, blockEventOfStrayTap, options);
  window.addEventListener('message', handleMessage, options);
  return () => listening.abort();
}

// Hosted pages are websites that the app shows in iframes. The app gets no events for taps inside an iframe. So the two
// functions below handle double taps whose first or second tap is in a hosted page.

type TapCheck = (tap: { x: number; y: number; time: number }) => boolean;

/**
 * Call this with each message. A message from a hosted page can open a screen above the page. If the user has tapped
 * the page twice, the second tap then hits that screen. The returned function returns true for such a tap.
 */
function createStrayTapCheckForHostedPage({ source, timeStamp }: MessageEvent): TapCheck | undefined {
  const iframe = [...document.querySelectorAll('iframe')].find(
    ({ contentWindow }) => contentWindow === source,
  );
  if (!iframe) return undefined; // The message is not from a hosted page.
  const { left, top, right, bottom } = iframe.getBoundingClientRect();
  const isPageVisible = () => document.elementFromPoint((left + right) / 2, (top + bottom) / 2) === iframe;
  if (!isPageVisible()) return undefined; // Something covers the page already, so the user hasn't tapped it.
  return ({ x, y, time }) => {
    const isSoonEnough = time - timeStamp < DOUBLE_TAP_MS;
    // The message doesn't say where the first tap was, so the second one can be anywhere in the page's area.
    const isInPageArea = x > left && x < right && y > top && y < bottom;
    return isSoonEnough && isInPageArea && !isPageVisible(); // The new screen covers the page.
  };
}

/**
 * Call this after each tap. If the tap opens a hosted page, an invisible box covers the page at the position of the tap
 * for a moment. This box catches the second tap of a double tap.
 */
function shieldHostedPageFromSecondTap(x: number, y: number): void {
  const shield = document.createElement('div');
  Object.assign(shield.style, {
    position: 'fixed',
    zIndex: '1',
    left: `${x - MAX_TAP_DISTANCE}px`,
    top: `${y - MAX_TAP_DISTANCE}px`,
    width: `${2 * MAX_TAP_DISTANCE}px`,
    height: `${2 * MAX_TAP_DISTANCE}px`,
  });
  let isDoubleTapOver = false;
  function coverHostedPage(): void {
    if (isDoubleTapOver) return;
    const isHostedPageAtTap = document.elementFromPoint(x, y)?.tagName === 'IFRAME';
    if (isHostedPageAtTap) document.body.append(shield);
    setTimeout(coverHostedPage, 50); // The page may appear later, so look again soon.
  }
  setTimeout(coverHostedPage, 50);
  setTimeout(() => {
    isDoubleTapOver = true;
    shield.remove();
  }, DOUBLE_TAP_MS);
}
