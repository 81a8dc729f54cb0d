import { useEffect, useEffectEvent } from 'react';

/**
 * Tells every second how many are left until `end`, the last time one second after it. By the clock: timers rest while
 * somebody reads the message with the code in another app.
 */
export function useCountdown(end: number | undefined, onTick: (secondsLeft: number) => void): void {
  const tell = useEffectEvent(onTick);
  useEffect(() => {
    if (end === undefined) return;
    const ticking = setInterval(() => {
      const secondsLeft = Math.round((end - Date.now()) / 1000);
      if (secondsLeft < 0) clearInterval(ticking);
      tell(secondsLeft);
    }, 1000);
    return () => clearInterval(ticking);
  }, [end]);
}
