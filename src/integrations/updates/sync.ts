import type { ServerEnvironment } from '@/core/config/environment';
import { SHARED_KEYS, storage } from '@/core/state/storage';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { codePush, type SyncOptions, type SyncStatus } from '@/platform/codePush';
import { device } from '@/platform/device';
import { Toast } from '@/ui/overlays/Toast';

import { restartHelper } from './restartHelper';

/** Removes the letter from the name of a release: "v12" becomes "12". */
const getReleaseNumber = (label: string) => label.slice(1);

/** Stores which release of the app is running, and which one was installed last. Requests and the settings use this. */
export async function recordAppVersions(): Promise<void> {
  const [running, latest] = await Promise.all([
    callSdkForResult(() => codePush.getRunningRelease()),
    callSdkForResult(() => codePush.getLatestRelease()),
  ]);
  // Both are null if the app has not installed any over-the-air update yet.
  const { appVersion, label } = running ?? latest ?? { appVersion: device.appVersion, label: '' };
  const runningNumber = getReleaseNumber(label);
  const fullVersion = runningNumber ? `${appVersion}.${runningNumber}` : appVersion;
  await storage.setItem(SHARED_KEYS.appVersion, fullVersion);
  await storage.setItem(SHARED_KEYS.runningRelease, runningNumber);
  if (latest) await storage.setItem(SHARED_KEYS.latestRelease, getReleaseNumber(latest.label));
}

/** Called during an over-the-air update, whenever its status changes. After the installation, lets the app restart. */
export function onSyncStatusChange(status: SyncStatus): void {
  if (status === 'other') return;
  void recordAppVersions();
  if (status !== 'updateInstalled') return;
  restartHelper.allowRestart();
  setTimeout(() => Toast.show('앱이 최신 버전으로 업데이트 되었습니다.'), 1500);
}

/** Downloads and installs the latest release. Failures are ignored, because the app checks for updates again later. */
async function installUpdate(
  environment: ServerEnvironment,
  installOptions: Omit<SyncOptions, 'deploymentKey'>,
) {
  const deploymentKey = restartHelper.getDeploymentKey(environment);
  await codePush.sync({ deploymentKey, ...installOptions }, onSyncStatusChange).catch(() => undefined);
}

/** Installs an update at once. That restarts the app, unless `restartHelper.disallowRestart` was called. */
export const forcedCodePushSync = (environment: ServerEnvironment) =>
  installUpdate(environment, { installMode: 'immediate' });

/**
 * Installs an update when the app returns to the foreground after five minutes or more. So the restart doesn't
 * interrupt the user.
 */
const optionalCodePushSync = (environment: ServerEnvironment) =>
  installUpdate(environment, { installMode: 'onNextResume', minimumBackgroundDuration: 300 });

/**
 * Installs the latest release, usually when the app returns from the background. A mandatory release is installed at
 * once, and also a release whose first installation has failed.
 */
export async function checkOverTheAirUpdate(environment: ServerEnvironment): Promise<void> {
  const release = await codePush.checkForUpdate(restartHelper.getDeploymentKey(environment));
  const runningRelease = await storage.getItem(SHARED_KEYS.runningRelease);
  const lacksMandatoryRelease = release?.isMandatory && getReleaseNumber(release.label) !== runningRelease;
  if (lacksMandatoryRelease || release?.failedInstall) await forcedCodePushSync(environment);
  else await optionalCodePushSync(environment);
}
