import { useEffect, useState } from 'react';

/** Runs an action and ignores the following ones until the delay is over. */
export function usePreventSerialClicks(delay = 2000) {
  const [isPreventing, setIsPreventing] = useState(false);

  useEffect(() => {
    if (!isPreventing) return;
    const release = setTimeout(() => setIsPreventing(false), delay);
    return () => clearTimeout(release);
  }, [isPreventing, delay]);

  function preventSerialClicksWrapper(action: () => void): void {
    if (isPreventing) return;
    action();
    setIsPreventing(true);
  }

  return { preventSerialClicksWrapper, isPreventing };
}
