import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { PHONE_CODE_LIFETIME_SECONDS } from './authenticatePhoneSlice';

/** Returns the difference between `Date.now()` and `performance.now()`, in milliseconds. */
const getClockDifference = () => Date.now() - performance.now();

/**
 * Measures how long the phone sleeps. During the sleep, `performance.now()` may stand still, but `Date.now()` runs on.
 * So the difference between them grows by the duration of the sleep.
 */
function measureSleep() {
  // The phone can only sleep while the app is in the background.
  let isInBackground = false;
  let lastDifference = getClockDifference();
  let sleepDuration = 0;
  const appState = AppState.addEventListener('change', (state) => {
    const difference = getClockDifference();
    if (isInBackground) sleepDuration += Math.max(0, difference - lastDifference);
    isInBackground = state !== 'active';
    lastDifference = difference;
  });
  return { getSleepDuration: () => sleepDuration, stopMeasuring: () => appState.remove() };
}

/**
 * Calls `onTick` every second with the seconds for which an SMS code is still valid. The last call has a negative
 * number: the code has expired.
 *
 * `sentAt` is the time of `performance.now()` when the code was sent. The device's clock would be unreliable, because
 * the user or the network may correct it during the countdown.
 */
export function useCodeCountdown(sentAt: number | undefined, onTick: (secondsLeft: number) => void): void {
  const reportSecondsLeft = useEffectEvent(onTick);
  useEffect(() => {
    if (sentAt === undefined) return;
    const { getSleepDuration, stopMeasuring } = measureSleep();
    const interval = setInterval(() => {
      // Don't count the seconds here: the interval pauses while the app is in the background.
      const ageOfCode = performance.now() + getSleepDuration() - sentAt;
      const secondsLeft = PHONE_CODE_LIFETIME_SECONDS - Math.round(ageOfCode / 1000);
      if (secondsLeft < 0) clearInterval(interval);
      reportSecondsLeft(secondsLeft);
    }, 1000);
    return () => {
      clearInterval(interval);
      stopMeasuring();
    };
  }, [sentAt]);
}
