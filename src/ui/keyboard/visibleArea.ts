import { useSyncExternalStore } from 'react';

// Browsers don't report when the on-screen keyboard opens. But then a smaller part of the page is visible, and
// `visualViewport` has the position and the height of that part.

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
  // Zooming in makes the visible part smaller, too. The product is its height without the zoom.
  const unzoomedHeight = getVisibleHeight() * (visualViewport?.scale ?? 1);
  return getPageHeight() - unzoomedHeight > KEYBOARD_MIN_HEIGHT;
}

/** The part of the page that the keyboard doesn't cover, in pixels. */
export const useVisibleArea = () => ({
  top: useSyncExternalStore(subscribe, getVisibleTop),
  height: useSyncExternalStore(subscribe, getVisibleHeight),
});

export const useHasKeyboard = () => useSyncExternalStore(subscribe, isKeyboardOpen);
