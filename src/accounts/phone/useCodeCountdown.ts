import { useEffect, useEffectEvent } from 'react';

import { CODE_LIFETIME } from './authenticatePhoneSlice';

/**
 * Tells every second how many are left to a code, the last time one second after its end. By the clock: timers rest
 * while the message is read in another app.
 */
export function useCodeCountdown(sentAt: number | undefined, onTick: (secondsLeft: number) => void): void {
  const tell = useEffectEvent(onTick);
  useEffect(() => {
    if (sentAt === undefined) return;
    const ticking = setInterval(() => {
      const secondsLeft = CODE_LIFETIME - Math.round((Date.now() - sentAt) / 1000);
      if (secondsLeft < 0) clearInterval(ticking);
      tell(secondsLeft);
    }, 1000);
    return () => clearInterval(ticking);
  }, [sentAt]);
}
