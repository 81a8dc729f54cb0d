import { SHARED_KEYS, storage } from '@/core/state/storage';
import { compareUpperVersion, getAppVersionInfo, needUpdate } from '@/integrations/updates/appVersionCheck';

/** How to get the newer version: from the app store, or by a restart if the app has downloaded it already. */
export type UpdateMode = 'store' | 'restart';

export type VersionState = { version: string; update?: UpdateMode };

export const UNKNOWN_VERSION: VersionState = { version: '' };

/**
 * Finds out if there is an update. `announcedVersion` is the newest version in the remote variables. If the server
 * doesn't answer, the result contains no update.
 */
export async function checkForUpdate(announcedVersion: string | undefined): Promise<VersionState> {
  const reply = await getAppVersionInfo().catch(() => undefined);
  const recommended = reply?.data?.data?.versions?.[1]?.value;
  if (typeof recommended !== 'string') return UNKNOWN_VERSION;

  const version = (await storage.getItem(SHARED_KEYS.appVersion)) ?? '';
  const isNewerInStore =
    needUpdate(recommended) || (announcedVersion && compareUpperVersion(announcedVersion));
  if (isNewerInStore) return { version, update: 'store' };

  const runningRelease = await storage.getItem(SHARED_KEYS.runningRelease);
  const downloadedRelease = await storage.getItem(SHARED_KEYS.latestRelease);
  const needsRestart = runningRelease && runningRelease !== downloadedRelease;
  return needsRestart ? { version, update: 'restart' } : { version };
}
