import { useEffect, useRef, useState } from 'react';

/**
 * Returns the direction in which the content of a list last moved. The content moves 'up' when the user scrolls towards
 * the end of the list, and 'down' when the user scrolls back. At the top of the list, the direction is always 'up'.
 */
export function useScrollDirection() {
  const [direction, setDirection] = useState<'up' | 'down'>('up');
  const previousOffset = useRef(0);

  function onScroll({ nativeEvent }: { nativeEvent: { contentOffset: { y: number } } }): void {
    const { y } = nativeEvent.contentOffset;
    // This is the direction of the content: it moves up while the offset grows.
    if (y <= 0) setDirection('up');
    else if (y !== previousOffset.current) setDirection(y > previousOffset.current ? 'up' : 'down');
    previousOffset.current = y;
  }

  /** Call this if the list starts at its top again without a scroll event. */
  function reset(): void {
    previousOffset.current = 0;
    setDirection('up');
  }

  /**
   * Call this if the content above the visible rows has grown by `distance`. Returns the offset to which the list has
   * to scroll, so that the user sees the same rows as before. This movement doesn't change the direction. A list that
   * is at its top stays there, and the result is undefined. With `leavesTop`, such a list scrolls as well.
   */
  function compensateGrowth(distance: number, leavesTop = false): number | undefined {
    const isAtTop = previousOffset.current <= 0;
    if (isAtTop && !leavesTop) return undefined;
    previousOffset.current = Math.max(previousOffset.current + distance, 0);
    return previousOffset.current;
  }

  return { direction, onScroll, reset, compensateGrowth };
}

/** False during the first render, true from then on. */
export function useIsMounted(): boolean {
  const [isMounted, setIsMounted] = useState(false);
  // eslint-disable-next-line react-hooks/set-state-in-effect -- Callers need a second render.
  useEffect(() => setIsMounted(true), []);
  return isMounted;
}
