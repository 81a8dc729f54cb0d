import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { PHONE_CODE_LIFETIME_SECONDS } from './authenticatePhoneSlice';

/** By how many milliseconds the device's clock is ahead of `performance.now()`. */
const readClockLead = () => Date.now() - performance.now();

/**
 * Calls `onTick` every second with the seconds for which an SMS code is still valid. The last call comes with a
 * negative number, one second after the code has expired.
 *
 * `sentAt` is a time of `performance.now()`, because the user or the network may correct the device's clock meanwhile.
 */
export function useCodeCountdown(sentAt: number | undefined, onTick: (secondsLeft: number) => void): void {
  const reportSecondsLeft = useEffectEvent(onTick);
  useEffect(() => {
    if (sentAt === undefined) return;
    // `performance.now()` may stop while the phone sleeps, but the device's clock runs on. So the phone has slept for
    // as long as the device's clock has gained while the app was in the background.
    let isInBackground = false;
    let lastLead = readClockLead();
    let sleepDuration = 0;
    const appState = AppState.addEventListener('change', (state) => {
      const lead = readClockLead();
      if (isInBackground) sleepDuration += Math.max(0, lead - lastLead);
      isInBackground = state !== 'active';
      lastLead = lead;
    });
    const interval = setInterval(() => {
      // Calculated from the time and not by counting seconds, because intervals pause in the background.
      const age = performance.now() + sleepDuration - sentAt;
      const secondsLeft = PHONE_CODE_LIFETIME_SECONDS - Math.round(age / 1000);
      if (secondsLeft < 0) clearInterval(interval);
      reportSecondsLeft(secondsLeft);
    }, 1000);
    return () => {
      clearInterval(interval);
      appState.remove();
    };
  }, [sentAt]);
}
