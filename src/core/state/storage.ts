import AsyncStorage from '@react-native-async-storage/async-storage';

/**
 * Stores texts on the device. Reading and writing never fail: if the storage is full, or the browser denies access, the
 * value stays in memory until the app ends.
 */

type Entry = [key: string, value: string | null];

/** The values that could not be written, by key. `storedValue` is the older value that is still on the device. */
const unwritten = new Map<string, { value: string | null; storedValue: string | null }>();

let reportError: (failure: unknown) => void = () => undefined;

/** Sets the function that reports write errors. This file can't import the error reporter, which depends on it. */
export function attachStorageErrorReporter(reporter: typeof reportError): void {
  reportError = reporter;
}

/** Returns the latest value of a key. `storedValue` is the one on the device, which may be outdated. */
function getUnwrittenOrStoredValue(key: string, storedValue: string | null): string | null {
  const unwrittenEntry = unwritten.get(key);
  if (!unwrittenEntry) return storedValue;
  // If the value on the device has changed since the failed write, another browser tab has written a newer one.
  const isStorageUnchanged = unwrittenEntry.storedValue === storedValue;
  return isStorageUnchanged ? unwrittenEntry.value : storedValue;
}

async function multiGet(keys: string[]): Promise<Entry[]> {
  const entries = await AsyncStorage.multiGet(keys).catch(() => keys.map((key): Entry => [key, null]));
  return entries.map(([key, storedValue]) => [key, getUnwrittenOrStoredValue(key, storedValue)]);
}

async function getItem(key: string): Promise<string | null> {
  return getUnwrittenOrStoredValue(key, await AsyncStorage.getItem(key).catch(() => null));
}

/** Stores a text on the device. Null removes the key. If writing fails, the value stays in memory. */
async function write(key: string, value: string | null): Promise<void> {
  try {
    await (value === null ? AsyncStorage.removeItem(key) : AsyncStorage.setItem(key, value));
    unwritten.delete(key);
  } catch (failure) {
    // Report only the first error. The next ones most likely have the same cause.
    if (unwritten.size === 0) reportError(failure);
    unwritten.set(key, { value, storedValue: await AsyncStorage.getItem(key).catch(() => null) });
  }
}

export const storage = {
  getItem,
  multiGet,
  setItem: write,
  removeItem: (key: string) => write(key, null),
  async multiRemove(keys: string[]): Promise<void> {
    await Promise.all(keys.map((key) => write(key, null)));
  },
  async getAllKeys(): Promise<string[]> {
    const stored = await AsyncStorage.getAllKeys().catch(() => []);
    const entries = await multiGet([...new Set([...stored, ...unwritten.keys()])]);
    return entries.flatMap(([key, value]) => (value === null ? [] : [key]));
  },
  async clear(): Promise<void> {
    unwritten.clear();
    await AsyncStorage.clear();
  },
};

/** Keys that several parts of the app use. Other keys are declared in the file that uses them. */
export const SHARED_KEYS = {
  deviceId: 'deviceIdFromOrvik',
  deviceCode: 'device_code',
  appVersion: 'app_version',
  runningRelease: 'current_codepush_version',
  latestRelease: 'latest_codepush_version',
  hasTemporaryPassword: 'isTemporaryPassword',
} as const;

/** Keys of personal data, such as recent searches. `watchMember.ts` removes them when another member signs in. */
export const PERSONAL_KEYS = {
  recentKeywords: 'recentKeywords',
  searchHistory: 'searchHistoryList',
  viewedGrades: 'viewedCarGradeIdList',
  rouletteSkipDay: 'runRouletteExpTime',
  passwordChangePostponedAt: 'passwordChangeRequestedDate',
} as const;

/** What `getLocalStorageData` returns while nothing is stored under a key. */
const LOCAL_STORAGE_DEFAULTS = {
  recentKeywords: [] as string[],
  checkedNoticeId: 0,
  blockedUsers: [] as unknown[],
  blockedPosts: [] as unknown[],
  prevAndCurrentScreen: ['Home', null] as [string, string | null],
  isMyCarPricePolicyAgree: false,
  isCafeCreateButtonPressed: false,
  [SHARED_KEYS.deviceId]: null as string | null,
  [SHARED_KEYS.deviceCode]: null as string | null,
};

type Defaults = typeof LOCAL_STORAGE_DEFAULTS;

/** Reads a value that `setLocalStorageValue` has stored as JSON. Rejects if the stored text is no JSON. */
export async function getLocalStorageData<Key extends keyof Defaults>(key: Key): Promise<Defaults[Key]>;
export async function getLocalStorageData(key: string): Promise<unknown>;
export async function getLocalStorageData(key: string): Promise<unknown> {
  const text = await storage.getItem(key);
  if (text) return JSON.parse(text);
  const defaultValue = LOCAL_STORAGE_DEFAULTS[key as keyof Defaults];
  // Copy a list, because the caller may change it.
  return Array.isArray(defaultValue) ? [...defaultValue] : defaultValue;
}

export const setLocalStorageValue = (key: string, value: unknown) =>
  storage.setItem(key, JSON.stringify(value));
