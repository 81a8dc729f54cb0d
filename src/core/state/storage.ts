import AsyncStorage from '@react-native-async-storage/async-storage';

/** The device's key-value store of texts. */
export const storage = AsyncStorage;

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

/** A failed write is ignored: what is kept here is convenience, never the only copy. */
export async function setLocalStorageValue(key: string, value: unknown): Promise<void> {
  await storage.setItem(key, JSON.stringify(value)).catch(() => undefined);
}
