import { getLocalStorageData, PERSONAL_KEYS, setLocalStorageValue, storage } from '@/core/state/storage';

import type { AutocompleteCar } from './types';

const KEY = PERSONAL_KEYS.searchHistory;
const MAX_COUNT = 10;

/**
 * Returns the cars that the user has selected in the keyword search, the latest first. Undefined if there is no valid
 * list.
 */
export async function readSearchHistory(): Promise<AutocompleteCar[] | undefined> {
  const stored = await getLocalStorageData(KEY).catch(() => undefined);
  return Array.isArray(stored) ? stored : undefined;
}

/** Adds a car as the first entry. An older entry with the same car stays. */
export async function addToSearchHistory(car: AutocompleteCar): Promise<void> {
  await setLocalStorageValue(KEY, [car, ...((await readSearchHistory()) ?? [])].slice(0, MAX_COUNT));
}

export const clearSearchHistory = () => storage.removeItem(KEY);
