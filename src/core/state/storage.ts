import AsyncStorage from '@react-native-async-storage/async-storage';

/** The device's key-value store of texts. */
export const storage = AsyncStorage;

/** What somebody has looked for, looked at and put off on this device. Another member has not. */
export const PERSONAL_RECORDS = [
  'recentKeywords',
  'searchHistoryList',
  'viewedCarGradeIdList',
  'runRouletteExpTime',
  'passwordChangeRequestedDate',
];

/** What a JSON key gives while nothing is stored under it. */
export const LOCAL_STORAGE_DEFAULTS = {
  recentKeywords: [] as string[],
  checkedNoticeId: 0,
  blockedUsers: [] as unknown[],
  blockedPosts: [] as unknown[],
  prevAndCurrentScreen: ['Home', null] as [string, string | null],
  isMyCarPricePolicyAgree: false,
  isCafeCreateButtonPressed: false,
  deviceIdFromOrvik: null as string | null,
  device_code: null as string | null,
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
