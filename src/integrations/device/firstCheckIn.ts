import { createObservable } from '@/core/state/observable';

// At a check-in, the app registers the device with the server, and the server returns the remote variables. Until the
// first check-in after the app's start has ended, the screens may show default values. Later check-ins usually change
// nothing, so this module records only the state of the first one.

const firstCheckIn = createObservable<'ahead' | 'under way' | 'over'>('ahead');

/** Call this when any check-in begins and ends. Once the first check-in has ended, further calls have no effect. */
export function updateFirstCheckIn(state: 'under way' | 'over'): void {
  if (firstCheckIn.get() !== 'over') firstCheckIn.set(state);
}

/** True while the first check-in runs. Its remote variables may soon change what the screens show. */
export const useIsFirstCheckInRunning = () => firstCheckIn.useValue((state) => state === 'under way');
