import { useEffect, useState } from 'react';

/** Returns a function that runs an action, and then ignores all further actions for `delay` milliseconds. */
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
