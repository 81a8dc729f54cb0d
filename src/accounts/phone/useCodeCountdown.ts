import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { PHONE_CODE_LIFETIME_SECONDS } from './authenticatePhoneSlice';

/** How far the device's clock is ahead of the one that nobody sets. */
const readLead = () => Date.now() - performance.now();

/**
 * Tells every second how many are left to a code, the last time one second after its end. `sentAt` is a time of
 * `performance.now()`, since the device's clock may be corrected. Timers rest while the message is read in another app.
 */
export function useCodeCountdown(sentAt: number | undefined, onTick: (secondsLeft: number) => void): void {
  const tell = useEffectEvent(onTick);
  useEffect(() => {
    if (sentAt === undefined) return;
    // That clock may stand still while the phone sleeps. The device's goes on.
    let [isAway, lead, slept] = [false, readLead(), 0];
    const appState = AppState.addEventListener('change', (state) => {
      if (isAway) slept += Math.max(0, readLead() - lead);
      [isAway, lead] = [state !== 'active', readLead()];
    });
    const ticking = setInterval(() => {
      const secondsLeft =
        PHONE_CODE_LIFETIME_SECONDS - Math.round((performance.now() + slept - sentAt) / 1000);
      if (secondsLeft < 0) clearInterval(ticking);
      tell(secondsLeft);
    }, 1000);
    return () => {
      clearInterval(ticking);
      appState.remove();
    };
  }, [sentAt]);
}
