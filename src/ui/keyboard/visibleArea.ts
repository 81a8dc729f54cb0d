import { useSyncExternalStore } from 'react';

const KEYBOARD_MIN_HEIGHT = 150;

function watch(onChange: () => void): () => void {
  const events = ['resize', 'scroll'];
  events.forEach((event) => visualViewport?.addEventListener(event, onChange));
  return () => events.forEach((event) => visualViewport?.removeEventListener(event, onChange));
}

const getPageHeight = () => document.documentElement.clientHeight;
const getTop = () => visualViewport?.offsetTop ?? 0;
const getHeight = () => visualViewport?.height ?? getPageHeight();

/** Phone browsers don't report their keyboard. It shows only in how much of the page stays visible. */
const hasKeyboard = () => getPageHeight() - getHeight() * (visualViewport?.scale ?? 1) > KEYBOARD_MIN_HEIGHT;

export const useVisibleArea = () => ({
  top: useSyncExternalStore(watch, getTop),
  height: useSyncExternalStore(watch, getHeight),
});

export const useHasKeyboard = () => useSyncExternalStore(watch, hasKeyboard);
