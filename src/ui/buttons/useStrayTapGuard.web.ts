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
 * Prevents the controls of the page from getting the events of stray taps. It listens at the window, which gets the
 * events of each tap before any control does. Returns a cleanup function.
 */
function blockStrayTaps(): () => void {
  const strayTaps = createStrayTapDetector();
  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  let isStrayAfterHostedPageTap: TapCheck = () => false;
  let isCurrentTapStray = false;

  /** `pointerdown` is the first event of a tap. Finds out if it is a stray tap, whose events have to be blocked. */
  function handlePointerDown(event: PointerEvent): void {
    const { target, clientX: x, clientY: y, timeStamp: time, isPrimary } = event;
    if (!isPrimary || !(target instanceof Element)) return;
    const tap = { x, y, time, target };
    const control = target.closest(CONTROL_SELECTOR) ?? target;
    isCurrentTapStray = isStrayAfterHostedPageTap(tap) || strayTaps.detectStrayTap(tap, control);
    if (isCurrentTapStray) event.stopImmediatePropagation();
    else shieldNewHostedPage(x, y);
  }

  /** Handles the events that follow `pointerdown`. */
  function blockEventOfStrayTap(event: Event): void {
    // A click from the keyboard or from a script has the detail 0, and belongs to no tap.
    const isClickWithoutTap = event.type === 'click' && (event as MouseEvent).detail === 0;
    if (!isCurrentTapStray || isClickWithoutTap) return;
    event.stopImmediatePropagation();
    // Prevents the browser from focusing an input or following a link.
    if (event.type === 'mousedown' || event.type === 'click') event.preventDefault();
  }

  /** A hosted page may send a message because the user has tapped something in the page. */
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

// Hosted pages are websites that the app shows in iframes. The app gets no events for the taps inside an iframe, so
// these taps need the two functions below.

type TapCheck = (tap: { x: number; y: number; time: number }) => boolean;

/**
 * A tap in a hosted page can open a screen or a dialog of the app. The page sends a message for that, which doesn't say
 * where the tap was. This function gets the message, and returns a check for the next taps: a tap is a stray tap if it
 * follows soon, anywhere in the area of the page, and something covers the page by then.
 */
function createStrayTapCheckForHostedPage({ source, timeStamp }: MessageEvent): TapCheck | undefined {
  const iframe = [...document.querySelectorAll('iframe')].find(
    ({ contentWindow }) => contentWindow === source,
  );
  if (!iframe) return undefined;
  const { left, top, right, bottom } = iframe.getBoundingClientRect();
  const isUncovered = () => document.elementFromPoint((left + right) / 2, (top + bottom) / 2) === iframe;
  if (!isUncovered()) return undefined;
  return ({ x, y, time }) => {
    const isSoonEnough = time - timeStamp < DOUBLE_TAP_MS;
    const isInPageArea = x > left && x < right && y > top && y < bottom;
    return isSoonEnough && isInPageArea && !isUncovered();
  };
}

/**
 * Call this after each tap in the app, because the tap may open a hosted page. If such a page appears at the position
 * of the tap, an invisible box covers that position, and catches the second tap of a double tap. The box is removed
 * when the time for a double tap is over.
 */
function shieldNewHostedPage(x: number, y: number): void {
  const shield = document.createElement('div');
  Object.assign(shield.style, {
    position: 'fixed',
    zIndex: '1',
    left: `${x - MAX_TAP_DISTANCE}px`,
    top: `${y - MAX_TAP_DISTANCE}px`,
    width: `${2 * MAX_TAP_DISTANCE}px`,
    height: `${2 * MAX_TAP_DISTANCE}px`,
  });
  let isOver = false;
  function coverHostedPage(): void {
    if (isOver) return;
    const isHostedPageAtTap = document.elementFromPoint(x, y)?.tagName === 'IFRAME';
    if (isHostedPageAtTap) document.body.append(shield);
    setTimeout(coverHostedPage, 50);
  }
  setTimeout(coverHostedPage, 50);
  setTimeout(() => {
    isOver = true;
    shield.remove();
  }, DOUBLE_TAP_MS);
}
