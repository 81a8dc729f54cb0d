import { useEffect, useEffectEvent, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import type { DesktopControls } from './useDesktopControls';

/** Lets the mouse wheel zoom a picture, and the left and right arrow keys change to another one. */
export function useDesktopControls(view: RefObject<ViewInstance | null>, controls: DesktopControls): void {
  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'ArrowLeft') controls.onPrevious();
    if (event.key === 'ArrowRight') controls.onNext();
  });

  const handleWheel = useEffectEvent((event: WheelEvent) => {
    event.preventDefault(); // A pinch on a trackpad must not zoom the whole page.
    const { left, top } = (event.currentTarget as HTMLElement).getBoundingClientRect();
    const zoomFactor = Math.exp(-event.deltaY / 300); // More than 1 if the user scrolls up, which zooms in.
    controls.onZoom(zoomFactor, { x: event.clientX - left, y: event.clientY - top });
  });

  useEffect(() => {
    const element = view.current as unknown as HTMLElement; // In a browser, the ref of a view is its HTML element.
    element.style.setProperty('touch-action', 'none'); // The browser must not scroll or zoom the page.
    // In Chrome, a quick swipe would start a scroll gesture, and the next tap would only stop it.
    const preventScroll = (event: TouchEvent) => event.preventDefault();
    element.addEventListener('touchmove', preventScroll, { passive: false });
    element.addEventListener('wheel', handleWheel, { passive: false });
    globalThis.addEventListener('keydown', handleKey);
    return () => {
      element.removeEventListener('touchmove', preventScroll);
      element.removeEventListener('wheel', handleWheel);
      globalThis.removeEventListener('keydown', handleKey);
    };
  }, [view]);
}
