import { useSyncExternalStore } from 'react';

// Browsers don't report when the on-screen keyboard opens. But then a smaller part of the page is visible, and
// `visualViewport` has the position and the height of that part.

/** The keyboard counts as open if it covers more than this many pixels of the page. */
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
  // Zooming in also makes the visible part smaller. So calculate the height that this part would have without zoom.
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
