import { createObservable } from '@/core/state/observable';

/** Later check-ins of a run replace variables that the device service has sent before. */
const first = createObservable<'ahead' | 'under way' | 'over'>('ahead');

export function noteCheckIn(step: 'under way' | 'over'): void {
  if (first.get() !== 'over') first.set(step);
}

/** True while the compiled variables may be about to give way to those of the server. */
export const useIsFirstCheckIn = () => first.useValue((step) => step === 'under way');
