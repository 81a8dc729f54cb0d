import { useSyncExternalStore } from 'react';

/** Of each place in the store that several screens share, the screen whose data it holds: the key of its route. */
const holders = new Map<string, string>();
const listeners = new Set<() => void>();

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const holdsPlace = (place: string, key: string) => holders.get(place) === key;

/** What lies in the place belongs to this screen from now on. A screen that closes clears only what is still its own. */
export function claimPlace(place: string, key: string): void {
  holders.set(place, key);
  listeners.forEach((tell) => tell());
}

/** For what a screen shows of the place. */
export const useHoldsPlace = (place: string, key: string) =>
  useSyncExternalStore(subscribe, () => holdsPlace(place, key));
