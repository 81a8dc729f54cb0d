import { useEffect, useState } from 'react';

const START_COUNT = 10_000;

/**
 * Returns the next number of a count that ends exactly at the total. The count first grows by 1 % of the total. At the
 * end it grows by powers of ten: with 320 left, by 100 three times and by 10 twice.
 */
export function getNextShownCount(shownCount: number, total: number): number {
  const remaining = total - shownCount;
  if (remaining <= 0) return shownCount;
  const step = Math.floor(total / 100);
  if (remaining > step) return shownCount + step;
  const digits = String(remaining).length;
  return shownCount + 10 ** (digits - 1);
}

/**
 * Returns a number that grows from 10,000 to the total, with one step per interval. It stays at 10,000 while the total
 * is undefined.
 */
export function useCountUp(total: number | undefined, intervalMs: number): number {
  const [count, setCount] = useState(START_COUNT);
  const isCounting = total !== undefined && count < total;

  useEffect(() => {
    if (!isCounting) return;
    const timer = setInterval(() => setCount((current) => getNextShownCount(current, total)), intervalMs);
    return () => clearInterval(timer);
  }, [isCounting, intervalMs, total]);

  return count;
}
