import { getLocalStorageData, PERSONAL_KEYS, setLocalStorageValue } from '@/core/state/storage';

const KEY = PERSONAL_KEYS.viewedGrades;
const MOST_KEPT = 30;

/** The grades viewed on this device, the newest first. Nothing while no list is stored, or none that can be read. */
export async function getViewedCarGradeIdList(): Promise<number[] | undefined> {
  const stored = await getLocalStorageData(KEY).catch(() => undefined);
  return Array.isArray(stored) ? stored.map(Number) : undefined;
}

async function putFirst(gradeId: number): Promise<void> {
  const others = (await getViewedCarGradeIdList())?.filter((id) => id !== gradeId) ?? [];
  await setLocalStorageValue(KEY, [gradeId, ...others].slice(0, MOST_KEPT));
}

let lastSave = Promise.resolve();

/** Saves take turns: two that read the list at once would lose one of their grades. */
export function saveViewedCarGradeId(gradeId: number): Promise<void> {
  lastSave = lastSave.then(() => putFirst(gradeId));
  return lastSave;
}
