import { getLocalStorageData, PERSONAL_KEYS, setLocalStorageValue } from '@/core/state/storage';

const KEY = PERSONAL_KEYS.viewedGrades;
const MAX_COUNT = 30;

/**
 * Returns the IDs of the cars that were viewed on this device, the latest first. Undefined if there is no valid list.
 */
export async function getViewedCarGradeIdList(): Promise<number[] | undefined> {
  const stored = await getLocalStorageData(KEY).catch(() => undefined);
  return Array.isArray(stored) ? stored.map(Number) : undefined;
}

async function addToStart(gradeId: number): Promise<void> {
  const otherIds = (await getViewedCarGradeIdList())?.filter((id) => id !== gradeId) ?? [];
  await setLocalStorageValue(KEY, [gradeId, ...otherIds].slice(0, MAX_COUNT));
}

let lastSave = Promise.resolve();

/**
 * Adds a car to the list of viewed cars on this device. Each save waits for the previous one. Otherwise, two saves at
 * the same time could lose a car.
 */
export function saveViewedCarGradeId(gradeId: number): Promise<void> {
  lastSave = lastSave.then(() => addToStart(gradeId));
  return lastSave;
}
