import { getLocalStorageData, PERSONAL_KEYS, setLocalStorageValue, storage } from '@/core/state/storage';

import type { AutocompleteCar } from './types';

const KEY = PERSONAL_KEYS.searchHistory;
const MOST_KEPT = 10;

/** The picks made on this device, the newest first. Nothing while no list is stored, or none that can be read. */
export async function readSearchHistory(): Promise<AutocompleteCar[] | undefined> {
  const stored = await getLocalStorageData(KEY).catch(() => undefined);
  return Array.isArray(stored) ? stored : undefined;
}

/** A model year that is picked again is listed again. */
export async function addToSearchHistory(car: AutocompleteCar): Promise<void> {
  await setLocalStorageValue(KEY, [car, ...((await readSearchHistory()) ?? [])].slice(0, MOST_KEPT));
}

export const clearSearchHistory = () => storage.removeItem(KEY);
