import { useEffect, useState } from 'react';

/**
 * Prevents an action from running several times in a row. After `preventSerialClicksWrapper` has run one action, it
 * ignores all others until `delay` milliseconds have passed.
 */
export function usePreventSerialClicks(delay = 2000) {
  const [isPreventing, setIsPreventing] = useState(false);

  useEffect(() => {
    if (!isPreventing) return;
    const timer = setTimeout(() => setIsPreventing(false), delay);
    return () => clearTimeout(timer);
  }, [isPreventing, delay]);

  function preventSerialClicksWrapper(action: () => void): void {
    if (isPreventing) return;
    action();
    setIsPreventing(true);
  }

  return { preventSerialClicksWrapper, isPreventing };
}
