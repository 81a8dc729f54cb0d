import { SHARED_KEYS, storage } from '@/core/state/storage';
import { compareUpperVersion, getAppVersionInfo, needUpdate } from '@/integrations/updates/appVersionCheck';

/** A newer version lies in the store, or has been downloaded and waits for a restart. */
export type UpdateMode = 'store' | 'restart';

export type VersionState = { version: string; update?: UpdateMode };

export const UNKNOWN_VERSION: VersionState = { version: '' };

/** `announced` is the newest version of which the remote variables know. Without an answer nothing is offered. */
export async function checkVersion(announced: string | undefined): Promise<VersionState> {
  const reply = await getAppVersionInfo().catch(() => undefined);
  const recommended = reply?.data?.data?.versions?.[1]?.value;
  if (typeof recommended !== 'string') return UNKNOWN_VERSION;

  const version = (await storage.getItem(SHARED_KEYS.appVersion)) ?? '';
  if (needUpdate(recommended) || (announced && compareUpperVersion(announced))) {
    return { version, update: 'store' };
  }
  const running = await storage.getItem(SHARED_KEYS.runningRelease);
  const downloaded = await storage.getItem(SHARED_KEYS.latestRelease);
  return running && running !== downloaded ? { version, update: 'restart' } : { version };
}
