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

/** Makes the app ignore stray taps: see `strayTaps.ts`. In a browser, the outermost view needs no props for that. */
export function useStrayTapGuard(): ViewProps {
  useEffect(blockStrayTaps, []);
  return NO_PROPS;
}

/**
 * Blocks stray taps: second taps of a double tap that would press another button than the first one. It listens at the
 * window, which gets all events before the buttons do. Returns a cleanup function.
 */
function blockStrayTaps(): () => void {
  const strayTaps = createStrayTapDetector();
  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  /** Returns true for the second tap of a double tap whose first tap was in a hosted page. */
  let isStrayAfterHostedPageTap: TapCheck = () => false;
  let isCurrentTapStray = false;

  /** Handles the first event of each tap, and finds out if the tap is a stray tap. */
  function handlePointerDown(event: PointerEvent): void {
    const { target, clientX: x, clientY: y, timeStamp: time, isPrimary } = event;
    if (!isPrimary || !(target instanceof Element)) return;
    const tap = { x, y, time, target };
    const control = target.closest(CONTROL_SELECTOR) ?? target;
    isCurrentTapStray = isStrayAfterHostedPageTap(tap) || strayTaps.detectStrayTap(tap, control);
    if (isCurrentTapStray) event.stopImmediatePropagation();
    else shieldHostedPageFromSecondTap(x, y);
  }

  /** Handles the later events of each tap. */
  function blockEventOfStrayTap(event: Event): void {
    // A click has the detail 0 if a key or a script has caused it. So it is not part of a tap.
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

// Hosted pages are websites that the app shows in iframes. The app gets no events for taps inside an iframe. The two
// functions below handle double taps whose first or second tap is in such a page.

type TapCheck = (tap: { x: number; y: number; time: number }) => boolean;

/**
 * For a double tap that begins in a hosted page. After the first tap, the page may send a message to open a screen of
 * the app. Call this with the message. The returned function checks each later tap: it returns true for the second tap
 * of the double tap, if that would hit the new screen.
 */
function createStrayTapCheckForHostedPage({ source, timeStamp }: MessageEvent): TapCheck | undefined {
  const iframe = [...document.querySelectorAll('iframe')].find(
    ({ contentWindow }) => contentWindow === source,
  );
  if (!iframe) return undefined;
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
 * For a double tap that ends in a hosted page, because the first tap has opened this page. Call this after each tap. If
 * a hosted page appears at the position of the tap, an invisible box covers that position, and catches the second tap.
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
