import { SHARED_KEYS, storage } from '@/core/state/storage';
import { compareUpperVersion, getAppVersionInfo, needUpdate } from '@/integrations/updates/appVersionCheck';

/** How to install the update: from the app store, or by a restart if the app has downloaded the update already. */
export type UpdateMode = 'store' | 'restart';

export type VersionState = { version: string; update?: UpdateMode };

export const UNKNOWN_VERSION: VersionState = { version: '' };

/**
 * Returns the version of the app, and how to install an update if there is one. `announcedVersion` is the newest
 * version according to the server's settings for the app (the remote variables).
 */
export async function checkForUpdate(announcedVersion: string | undefined): Promise<VersionState> {
  const reply = await getAppVersionInfo().catch(() => undefined);
  // The reply contains two versions: first the oldest one that still works, then the recommended one.
  const recommended = reply?.data?.data?.versions?.[1]?.value;
  if (typeof recommended !== 'string') return UNKNOWN_VERSION;

  const version = (await storage.getItem(SHARED_KEYS.appVersion)) ?? '';
  const isNewerInStore =
    needUpdate(recommended) || (announcedVersion && compareUpperVersion(announcedVersion));
  if (isNewerInStore) return { version, update: 'store' };

  // Some updates don't come from the store: the app downloads them itself, and runs them after a restart.
  const runningRelease = await storage.getItem(SHARED_KEYS.runningRelease);
  const downloadedRelease = await storage.getItem(SHARED_KEYS.latestRelease);
  const needsRestart = runningRelease && runningRelease !== downloadedRelease;
  return needsRestart ? { version, update: 'restart' } : { version };
}
