import { createObservable } from '@/core/state/observable';

// The check-in loads the remote variables. Until the first one since the app's start is over, the screens may show
// default values. Later check-ins usually change nothing, so their state is not recorded.

const firstCheckIn = createObservable<'ahead' | 'under way' | 'over'>('ahead');

/** Call this at every check-in. All but the first one are ignored. */
export function updateFirstCheckIn(state: 'under way' | 'over'): void {
  if (firstCheckIn.get() !== 'over') firstCheckIn.set(state);
}

/** True while the first check-in runs. Its remote variables may soon change what the screens show. */
export const useIsFirstCheckInRunning = () => firstCheckIn.useValue((state) => state === 'under way');
