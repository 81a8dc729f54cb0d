import AsyncStorage from '@react-native-async-storage/async-storage';

type Entry = [key: string, value: string | null];

/** What the device has refused to write, with what stood there instead. */
const unwritten = new Map<string, { value: string | null; over: string | null }>();

let report: (failure: unknown) => void = () => undefined;

/** The reporter needs to know the servers, and these are read from here: it is handed over at start. */
export function attachStorageErrorReporter(reportRefusal: typeof report): void {
  report = reportRefusal;
}

/** Another browser tab may have written there since. Then that counts. */
function newest([key, stored]: Entry): Entry {
  const own = unwritten.get(key);
  return [key, own?.over === stored ? own.value : stored];
}

async function multiGet(keys: string[]): Promise<Entry[]> {
  const stored = await AsyncStorage.multiGet(keys).catch(() => keys.map((key): Entry => [key, null]));
  return stored.map(newest);
}

async function getItem(key: string): Promise<string | null> {
  return newest([key, await AsyncStorage.getItem(key).catch(() => null)])[1];
}

async function write(key: string, value: string | null): Promise<void> {
  try {
    await (value === null ? AsyncStorage.removeItem(key) : AsyncStorage.setItem(key, value));
    unwritten.delete(key);
  } catch (failure) {
    // One report tells as much as all.
    if (unwritten.size === 0) report(failure);
    unwritten.set(key, { value, over: await AsyncStorage.getItem(key).catch(() => null) });
  }
}

/**
 * The device's key-value store of texts. It refuses nothing: a browser may deny its storage, and any may be full. What
 * can't be written lasts as long as the app runs.
 */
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

/** The keys that several parts of the app read or write. Any other stands in the one file that uses it. */
export const SHARED_KEYS = {
  deviceId: 'deviceIdFromOrvik',
  deviceCode: 'device_code',
  appVersion: 'app_version',
  runningRelease: 'current_codepush_version',
  latestRelease: 'latest_codepush_version',
  hasTemporaryPassword: 'isTemporaryPassword',
} as const;

/** What somebody has looked for, looked at and put off on this device. Another member has not. */
export const PERSONAL_KEYS = {
  recentKeywords: 'recentKeywords',
  searchHistory: 'searchHistoryList',
  viewedGrades: 'viewedCarGradeIdList',
  rouletteSkipDay: 'runRouletteExpTime',
  passwordChangePutOff: 'passwordChangeRequestedDate',
} as const;

/** What a JSON key gives while nothing is stored under it. */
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

export async function getLocalStorageData<Key extends keyof Defaults>(key: Key): Promise<Defaults[Key]>;
export async function getLocalStorageData(key: string): Promise<unknown>;
export async function getLocalStorageData(key: string): Promise<unknown> {
  const text = await storage.getItem(key);
  if (text) return JSON.parse(text);
  const value = LOCAL_STORAGE_DEFAULTS[key as keyof Defaults];
  // A fresh list each time, so that no caller can change the defaults.
  return Array.isArray(value) ? [...value] : value;
}

export const setLocalStorageValue = (key: string, value: unknown) =>
  storage.setItem(key, JSON.stringify(value));
