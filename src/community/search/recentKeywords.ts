import { getLocalStorageData, PERSONAL_KEYS, setLocalStorageValue } from '@/core/state/storage';

const KEY = PERSONAL_KEYS.recentKeywords;
const MAX_KEYWORDS = 10;

/** Returns the keywords that the user has searched for, the newest first. */
export async function getRecentKeywordsInLocal(): Promise<string[]> {
  const stored: unknown = await getLocalStorageData(KEY).catch(() => []);
  const keywords = Array.isArray(stored) ? stored.filter((keyword) => typeof keyword === 'string') : [];
  return [...new Set(keywords)].slice(0, MAX_KEYWORDS);
}

/** Adds the keyword at the top of the list, or moves it there. */
export async function updateRecentKeywordsAtLocal(keyword: string): Promise<void> {
  const keywords = new Set([keyword, ...(await getRecentKeywordsInLocal())]);
  await setLocalStorageValue(KEY, [...keywords].slice(0, MAX_KEYWORDS));
}

export const clearRecentKeywordsAtLocal = () => setLocalStorageValue(KEY, []);
