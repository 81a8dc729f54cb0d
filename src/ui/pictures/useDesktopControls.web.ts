import { useEffect, useEffectEvent, type RefObject } from 'react';
import type { ViewInstance } from 'react-native';

import type { DesktopControls } from './useDesktopControls';

/** The wheel zooms a picture and the arrow keys turn to the next one. */
export function useDesktopControls(view: RefObject<ViewInstance | null>, controls: DesktopControls): void {
  const turn = useEffectEvent((event: KeyboardEvent) => {
    if (event.key === 'ArrowLeft') controls.onPrevious();
    if (event.key === 'ArrowRight') controls.onNext();
  });

  const zoom = useEffectEvent((event: WheelEvent) => {
    event.preventDefault(); // A trackpad's pinch would zoom the whole page.
    const { left, top } = (event.currentTarget as HTMLElement).getBoundingClientRect();
    controls.onZoom(Math.exp(-event.deltaY / 300), { x: event.clientX - left, y: event.clientY - top });
  });

  useEffect(() => {
    const element = view.current as unknown as HTMLElement; // In a browser, a view is its element.
    element.style.setProperty('touch-action', 'none'); // Fingers move the picture, not the page.
    // Otherwise Chrome takes a quick swipe for a fling, and the next tap only stops that.
    const keepSwipe = (event: TouchEvent) => event.preventDefault();
    element.addEventListener('touchmove', keepSwipe, { passive: false });
    element.addEventListener('wheel', zoom, { passive: false });
    globalThis.addEventListener('keydown', turn);
    return () => {
      element.removeEventListener('touchmove', keepSwipe);
      element.removeEventListener('wheel', zoom);
      globalThis.removeEventListener('keydown', turn);
    };
  }, [view]);
}
