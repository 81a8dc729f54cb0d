import { useEffect } from 'react';
import type { ViewProps } from 'react-native';

import { DOUBLE_TAP_MS, MAX_TAP_DISTANCE, createStrayTapDetector } from './strayTaps';

const CONTROL = 'a, button, input, textarea, select, label, [tabindex]';

const PARTS_OF_A_TAP = [
  ...['pointermove', 'pointerup', 'touchstart', 'touchmove', 'touchend', 'touchcancel'],
  ...['mousedown', 'mousemove', 'mouseup', 'click', 'dblclick'],
] as const;

const NO_PROPS: ViewProps = {};

/** With it, a second tap on the same spot never hits what the first has opened. */
export function useStrayTapGuard(): ViewProps {
  useEffect(watchPage, []);
  return NO_PROPS;
}

/** Hears of every tap before the page does. Returns what ends the watch. */
function watchPage(): () => void {
  const taps = createStrayTapDetector();
  const watch = new AbortController();
  const listen = { capture: true, signal: watch.signal };
  let pageTap: PageTap | undefined;
  let isStray = false;

  function begin(event: PointerEvent): void {
    const { target, clientX: x, clientY: y, timeStamp: time, isPrimary } = event;
    if (!isPrimary || !(target instanceof Element)) return;
    const press = { x, y, time, target };
    isStray = !!pageTap?.isRepeatedBy(press) || taps.isStray(press, target.closest(CONTROL) ?? target);
    if (isStray) event.stopImmediatePropagation();
    else coverPages(x, y);
  }

  function swallow(event: Event): void {
    // A click that comes from the keyboard or from a script has no count.
    if (!isStray || (event.type === 'click' && (event as MouseEvent).detail === 0)) return;
    event.stopImmediatePropagation();
    // Otherwise a field would take the focus, and a link would be followed.
    if (event.type === 'mousedown' || event.type === 'click') event.preventDefault();
  }

  window.addEventListener('pointerdown', begin, listen);
  window.addEventListener('pointercancel', taps.forget, listen);
  for (const part of PARTS_OF_A_TAP) window.addEventListener(part, swallow, listen);
  window.addEventListener('message', (event) => (pageTap = findPageTap(event) ?? pageTap), listen);
  return () => watch.abort();
}

// Hosted pages are frames, and the app hears nothing of what is tapped in there.

type PageTap = { isRepeatedBy: (press: { x: number; y: number; time: number }) => boolean };

/** A page posts a message when a tap in it shall open something of the app. Where the tap was, it does not tell. */
function findPageTap({ source, timeStamp }: MessageEvent): PageTap | undefined {
  const frame = [...document.querySelectorAll('iframe')].find(
    ({ contentWindow }) => contentWindow === source,
  );
  if (!frame) return undefined;
  const { left, top, right, bottom } = frame.getBoundingClientRect();
  const isInFront = () => document.elementFromPoint((left + right) / 2, (top + bottom) / 2) === frame;
  if (!isInFront()) return undefined;
  return {
    isRepeatedBy: ({ x, y, time }) =>
      time - timeStamp < DOUBLE_TAP_MS && x > left && x < right && y > top && y < bottom && !isInFront(),
  };
}

/** Should a tap bring up a hosted page, a box lies over that spot until nobody taps a second time. */
function coverPages(x: number, y: number): void {
  const box = document.createElement('div');
  const [left, top, size] = [x - MAX_TAP_DISTANCE, y - MAX_TAP_DISTANCE, 2 * MAX_TAP_DISTANCE].map(
    (length) => `${length}px`,
  );
  Object.assign(box.style, { position: 'fixed', zIndex: '1', left, top, width: size, height: size });
  const look = setInterval(() => {
    if (document.elementFromPoint(x, y)?.tagName === 'IFRAME') document.body.append(box);
  }, 50);
  setTimeout(() => {
    clearInterval(look);
    box.remove();
  }, DOUBLE_TAP_MS);
}
