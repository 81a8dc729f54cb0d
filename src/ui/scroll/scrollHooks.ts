import { useEffect, useRef, useState } from 'react';

/**
 * Returns the direction in which the content of a list last moved: 'up' if the user scrolls towards the end of the
 * list, and 'down' if the user scrolls back.
 */
export function useScrollDirection() {
  const [direction, setDirection] = useState<'up' | 'down'>('up');
  const previousOffset = useRef(0);

  function onScroll({ nativeEvent }: { nativeEvent: { contentOffset: { y: number } } }): void {
    const { y } = nativeEvent.contentOffset;
    const isAtTop = y <= 0;
    if (isAtTop)
      setDirection('up'); // As before the first scroll.
    else if (y !== previousOffset.current) setDirection(y > previousOffset.current ? 'up' : 'down');
    previousOffset.current = y;
  }

  /** Call this if the list starts at its top again without a scroll event. */
  function reset(): void {
    previousOffset.current = 0;
    setDirection('up');
  }

  /**
   * Call this if new content above the visible rows has pushed them down. Returns the offset to which the list has to
   * scroll, so that the user sees the same rows again. Undefined: the list stays at its top, and shows the new content.
   * With `leavesTop`, a list at its top scrolls, too.
   */
  function updateOffsetAfterGrowth(addedHeight: number, leavesTop = false): number | undefined {
    const isAtTop = previousOffset.current <= 0;
    if (isAtTop && !leavesTop) return undefined;
    // Store the new offset before the list scrolls. Otherwise `onScroll` would take this movement for one of the user.
    previousOffset.current = Math.max(previousOffset.current + addedHeight, 0);
    return previousOffset.current;
  }

  return { direction, onScroll, reset, updateOffsetAfterGrowth };
}

/** False during the first render, true from then on. */
export function useIsMounted(): boolean {
  const [isMounted, setIsMounted] = useState(false);
  // eslint-disable-next-line react-hooks/set-state-in-effect -- Callers need a second render.
  useEffect(() => setIsMounted(true), []);
  return isMounted;
}
