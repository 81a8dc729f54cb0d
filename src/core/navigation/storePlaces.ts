import { createObservable } from '../state/observable';

/** Of each place in the store that several screens share, the one whose data it holds: by the key of its route, or by an id. */
const holders = createObservable<Readonly<Record<string, string>>>({});

export const holderOf = (place: string) => holders.get()[place] ?? '';

export const holdsPlace = (place: string, key: string) => holderOf(place) === key;

/** What lies in the place belongs to this screen from now on. A screen that closes clears only what is still its own. */
export const claimPlace = (place: string, key: string) => holders.set({ ...holders.get(), [place]: key });

/** For what a screen shows of the place. */
export const useHoldsPlace = (place: string, key: string) => holders.useValue((held) => held[place] === key);
