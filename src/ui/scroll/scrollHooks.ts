import { useEffect, useRef, useState } from 'react';

/** Which way the content last moved: 'up' as the user reads on. At the top it is always 'up'. */
export function useScrollDirection() {
  const [direction, setDirection] = useState<'up' | 'down'>('up');
  const previous = useRef(0);

  function onScroll({ nativeEvent }: { nativeEvent: { contentOffset: { y: number } } }): void {
    const { y } = nativeEvent.contentOffset;
    if (y <= 0) setDirection('up');
    else if (y !== previous.current) setDirection(y > previous.current ? 'up' : 'down');
    previous.current = y;
  }

  /** For a list that starts anew at its top. */
  function reset(): void {
    previous.current = 0;
    setDirection('up');
  }

  /**
   * For a list that moves by itself, which is no direction. Gives the new place, which may lie before the start. A list
   * at its top has none, unless it `leavesTop`.
   */
  function compensateGrowth(distance: number, leavesTop = false): number | undefined {
    if (previous.current <= 0 && !leavesTop) return undefined;
    previous.current = Math.max(previous.current + distance, 0);
    return previous.current;
  }

  return { direction, onScroll, reset, shift: compensateGrowth };
}

/** False during the first render, true from then on. */
export function useIsMounted(): boolean {
  const [isMounted, setIsMounted] = useState(false);
  // eslint-disable-next-line react-hooks/set-state-in-effect -- Callers want the second render.
  useEffect(() => setIsMounted(true), []);
  return isMounted;
}
