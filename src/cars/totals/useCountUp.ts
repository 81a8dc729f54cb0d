import { useEffect, useState } from 'react';

const START_COUNT = 10_000;

/** Returns the next number of an animation that counts up to the total. */
export function getNextAnimatedNumber(current: number, total: number): number {
  const remaining = total - current;
  if (remaining <= 0) return current;
  const onePercent = Math.floor(total / 100);
  if (remaining > onePercent) return current + onePercent;
  // The last steps are powers of ten. With 320 remaining: 100, 100, 100, 10, 10.
  const digits = String(remaining).length;
  return current + 10 ** (digits - 1);
}

/** Returns a number that counts up from 10,000 to the total. The total is undefined until it is loaded. */
export function useCountUp(total: number | undefined, intervalMs: number): number {
  const [count, setCount] = useState(START_COUNT);
  const isCounting = total !== undefined && count < total;

  useEffect(() => {
    if (!isCounting) return;
    const timer = setInterval(() => setCount((current) => getNextAnimatedNumber(current, total)), intervalMs);
    return () => clearInterval(timer);
  }, [isCounting, intervalMs, total]);

  return count;
}
