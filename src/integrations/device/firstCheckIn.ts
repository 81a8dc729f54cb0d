import { createObservable } from '@/core/state/observable';

// At a check-in, the app registers the device with the server, and the server returns the remote variables. Before the
// first check-in after the app's start, the screens may only have default values. This module records the state of that
// first check-in, so that the screens can wait for it.

const firstCheckIn = createObservable<'ahead' | 'under way' | 'over'>('ahead');

/** Call this when a check-in begins, and when it ends. After the end of the first check-in, this does nothing. */
export function updateFirstCheckIn(state: 'under way' | 'over'): void {
  if (firstCheckIn.get() !== 'over') firstCheckIn.set(state);
}

/** True during the first check-in after the app's start, which may change the remote variables. */
export const useIsFirstCheckInRunning = () => firstCheckIn.useValue((state) => state === 'under way');
