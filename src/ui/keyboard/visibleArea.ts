import { useSyncExternalStore } from 'react';

// Browsers don't report when the on-screen keyboard opens. But then a smaller part of the page is visible, and
// `visualViewport` has the position and the height of that part.

/** In pixels. If less of the page is covered, the keyboard counts as closed. */
const KEYBOARD_MIN_HEIGHT = 150;

function subscribe(onChange: () => void): () => void {
  const events = ['resize', 'scroll'];
  events.forEach((event) => visualViewport?.addEventListener(event, onChange));
  return () => events.forEach((event) => visualViewport?.removeEventListener(event, onChange));
}

const getPageHeight = () => document.documentElement.clientHeight;
const getVisibleTop = () => visualViewport?.offsetTop ?? 0;
const getVisibleHeight = () => visualViewport?.height ?? getPageHeight();

function isKeyboardOpen(): boolean {
  // When the user zooms in, the visible part gets smaller, too. So calculate the height that it would have without
  // zoom.
  const unzoomedHeight = getVisibleHeight() * (visualViewport?.scale ?? 1);
  return getPageHeight() - unzoomedHeight > KEYBOARD_MIN_HEIGHT;
}

/** The part of the page that the keyboard doesn't cover, in pixels. */
export const useVisibleArea = () => ({
  top: useSyncExternalStore(subscribe, getVisibleTop),
  height: useSyncExternalStore(subscribe, getVisibleHeight),
});

/** True while the on-screen keyboard is open. */
export const useIsKeyboardOpen = () => useSyncExternalStore(subscribe, isKeyboardOpen);
