import { useSyncExternalStore } from 'react';

/** Later check-ins of a run replace variables that the device service has sent before. */
let first: 'ahead' | 'under way' | 'over' = 'ahead';
const watchers = new Set<() => void>();

export function noteCheckIn(step: 'under way' | 'over'): void {
  if (first === 'over') return;
  first = step;
  watchers.forEach((tell) => tell());
}

function watch(onChange: () => void): () => void {
  watchers.add(onChange);
  return () => watchers.delete(onChange);
}

/** True while the compiled variables may be about to give way to those of the server. */
export const useIsFirstCheckIn = () => useSyncExternalStore(watch, () => first === 'under way');
