import { useEffect, useState } from 'react';

const START = 10_000;

/** Steps of a hundredth of the total, then the last gap digit by digit: the count ends on the total. */
export function nextCount(count: number, total: number): number {
  const remaining = total - count;
  if (remaining <= 0) return count;
  const step = Math.floor(total / 100);
  return count + (remaining > step ? step : 10 ** (String(remaining).length - 1));
}

/** A number that climbs from 10,000 to the total once that is known, one step every `period` ms. */
export function useCountUp(total: number | undefined, period: number): number {
  const [count, setCount] = useState(START);
  const isClimbing = total !== undefined && count < total;

  useEffect(() => {
    if (!isClimbing) return;
    const timer = setInterval(() => setCount((shown) => nextCount(shown, total)), period);
    return () => clearInterval(timer);
  }, [isClimbing, period, total]);

  return count;
}
