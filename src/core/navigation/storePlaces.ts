/** Of each place in the store that several screens share, the screen whose data it holds: the key of its route. */
const holders = new Map<string, string>();

export const holdsPlace = (place: string, key: string) => holders.get(place) === key;

/** What lies in the place belongs to this screen from now on. A screen that closes clears only what is still its own. */
export const claimPlace = (place: string, key: string) => void holders.set(place, key);
