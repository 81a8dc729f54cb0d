import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { PHONE_CODE_LIFETIME_SECONDS } from './authenticatePhoneSlice';

/** Returns the difference between the device's clock and `performance.now()`, in milliseconds. */
const getClockDifference = () => Date.now() - performance.now();

/**
 * Calls `onTick` every second with the seconds for which an SMS code is still valid. The last call comes with a
 * negative number, one second after the code has expired.
 *
 * `sentAt` is when the code was sent, as a time of `performance.now()`. The device's clock would be unreliable, because
 * the user or the network may correct it during the countdown.
 */
export function useCodeCountdown(sentAt: number | undefined, onTick: (secondsLeft: number) => void): void {
  const reportSecondsLeft = useEffectEvent(onTick);
  useEffect(() => {
    if (sentAt === undefined) return;
    // `performance.now()` may stop while the phone sleeps, but the device's clock runs on. So the difference between
    // the two clocks grows by the duration of the sleep. The phone can only sleep while the app is in the background.
    let isInBackground = false;
    let lastDifference = getClockDifference();
    let sleepDuration = 0;
    const appState = AppState.addEventListener('change', (state) => {
      const difference = getClockDifference();
      if (isInBackground) sleepDuration += Math.max(0, difference - lastDifference);
      isInBackground = state !== 'active';
      lastDifference = difference;
    });
    const interval = setInterval(() => {
      // Calculate the age from the time. Counting the calls would be wrong, because intervals pause in the background.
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
