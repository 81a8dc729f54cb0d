import type { ServerEnvironment } from '@/core/config/environment';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { codePush, type SyncOptions, type SyncStatus } from '@/platform/codePush';
import { device } from '@/platform/device';
import { Toast } from '@/ui/overlays/Toast';

import { restartHelper } from './restartHelper';

/** The service names releases v1, v2 …: only the number counts. */
const labelRest = (label: string) => label.slice(1);

/** Keeps which version runs and which one waits, for the servers and for the settings screen. */
export async function recordAppVersions(): Promise<void> {
  const [running, latest] = await Promise.all([
    callSdkForResult(() => codePush.getRunningRelease()),
    callSdkForResult(() => codePush.getLatestRelease()),
  ]);
  // A new version from the store begins without any release.
  const { appVersion, label } = running ?? latest ?? { appVersion: device.appVersion, label: '' };
  const number = labelRest(label);
  await storage.setItem(SHARED_KEYS.appVersion, number ? `${appVersion}.${number}` : appVersion);
  await storage.setItem(SHARED_KEYS.runningRelease, number);
  if (latest) await storage.setItem(SHARED_KEYS.latestRelease, labelRest(latest.label));
}

export function onSyncStatusChange(status: SyncStatus): void {
  if (status === 'other') return;
  void recordAppVersions();
  if (status !== 'updateInstalled') return;
  restartHelper.allowRestart();
  setTimeout(() => Toast.show('앱이 최신 버전으로 업데이트 되었습니다.'), 1500);
}

/** A sync that fails changes nothing: the next activation tries again. */
async function sync(environment: ServerEnvironment, install: Omit<SyncOptions, 'deploymentKey'>) {
  const deploymentKey = restartHelper.getDeploymentKey(environment);
  await codePush.sync({ deploymentKey, ...install }, onSyncStatusChange).catch(() => undefined);
}

/** Installs at once, which restarts the app unless restarts are held back. */
export const forcedCodePushSync = (environment: ServerEnvironment) =>
  sync(environment, { installMode: 'immediate' });

/** Installs when the user comes back after five minutes or more, so that nobody is interrupted. */
const optionalCodePushSync = (environment: ServerEnvironment) =>
  sync(environment, { installMode: 'onNextResume', minimumBackgroundDuration: 300 });

export async function checkOverTheAirUpdate(environment: ServerEnvironment): Promise<void> {
  const release = await codePush.checkForUpdate(restartHelper.getDeploymentKey(environment));
  const current = await storage.getItem(SHARED_KEYS.runningRelease);
  const isMissing = release?.isMandatory && labelRest(release.label) !== current;
  if (isMissing || release?.failedInstall) await forcedCodePushSync(environment);
  else await optionalCodePushSync(environment);
}
