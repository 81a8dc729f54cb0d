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
 * Listens at the window, so that it gets the events of each tap before any control does. Returns a cleanup function.
 */
function blockStrayTaps(): () => void {
  const strayTaps = createStrayTapDetector();
  const listening = new AbortController();
  const options = { capture: true, signal: listening.signal };
  let hostedPageTap: HostedPageTap | undefined;
  let isCurrentTapStray = false;

  function handlePointerDown(event: PointerEvent): void {
    const { target, clientX: x, clientY: y, timeStamp: time, isPrimary } = event;
    if (!isPrimary || !(target instanceof Element)) return;
    const tap = { x, y, time, target };
    isCurrentTapStray =
      !!hostedPageTap?.isFollowedByStray(tap) ||
      strayTaps.checkTap(tap, target.closest(CONTROL_SELECTOR) ?? target);
    if (isCurrentTapStray) event.stopImmediatePropagation();
    else shieldNewHostedPage(x, y);
  }

  function blockEventOfStrayTap(event: Event): void {
    // A click from the keyboard or from a script has the detail 0, and belongs to no tap.
    const isClickWithoutTap = event.type === 'click' && (event as MouseEvent).detail === 0;
    if (!isCurrentTapStray || isClickWithoutTap) return;
    event.stopImmediatePropagation();
    // Prevents the browser from focusing an input or following a link.
    if (event.type === 'mousedown' || event.type === 'click') event.preventDefault();
  }

  function handleMessage(event: MessageEvent): void {
    hostedPageTap = findHostedPageTap(event) ?? hostedPageTap;
  }

  window.addEventListener('pointerdown', handlePointerDown, options);
  window.addEventListener('pointercancel', strayTaps.forgetPreviousTap, options);
  for (const type of LATER_TAP_EVENTS) window.addEventListener(type, blockEventOfStrayTap, options);
  window.addEventListener('message', handleMessage, options);
  return () => listening.abort();
}

// The app shows hosted pages in iframes, and gets no events for the taps inside an iframe. So these taps need two rules
// of their own.

type HostedPageTap = { isFollowedByStray: (tap: { x: number; y: number; time: number }) => boolean };

/**
 * The first rule is for a tap in a hosted page that opens a screen or a dialog of the app. The page asks for that in a
 * message, which doesn't say where the tap was. So if something covers the page now, a second tap anywhere in the area
 * of the page is a stray tap.
 */
function findHostedPageTap({ source, timeStamp }: MessageEvent): HostedPageTap | undefined {
  const iframe = [...document.querySelectorAll('iframe')].find(
    ({ contentWindow }) => contentWindow === source,
  );
  if (!iframe) return undefined;
  const { left, top, right, bottom } = iframe.getBoundingClientRect();
  const isUncovered = () => document.elementFromPoint((left + right) / 2, (top + bottom) / 2) === iframe;
  if (!isUncovered()) return undefined;
  return {
    isFollowedByStray: ({ x, y, time }) => {
      const isSoonEnough = time - timeStamp < DOUBLE_TAP_MS;
      const isInPageArea = x > left && x < right && y > top && y < bottom;
      return isSoonEnough && isInPageArea && !isUncovered();
    },
  };
}

/**
 * The second rule is for a tap in the app that opens a hosted page. An invisible box above the page catches a second
 * tap on the same spot. The box is removed when the time for a double tap is over.
 */
function shieldNewHostedPage(x: number, y: number): void {
  const shield = document.createElement('div');
  const [left, top, size] = [x - MAX_TAP_DISTANCE, y - MAX_TAP_DISTANCE, 2 * MAX_TAP_DISTANCE].map(
    (length) => `${length}px`,
  );
  Object.assign(shield.style, { position: 'fixed', zIndex: '1', left, top, width: size, height: size });
  const pageCheck = setInterval(() => {
    const isHostedPageAtTap = document.elementFromPoint(x, y)?.tagName === 'IFRAME';
    if (isHostedPageAtTap) document.body.append(shield);
  }, 50);
  setTimeout(() => {
    clearInterval(pageCheck);
    shield.remove();
  }, DOUBLE_TAP_MS);
}
