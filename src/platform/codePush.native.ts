import sdk from '@code-push-next/react-native-code-push';

import { callSdk } from './callSdk';
import type { CodePush, InstalledRelease, SyncStatus } from './codePush';

function toSyncStatus(status: sdk.SyncStatus): SyncStatus {
  if (status === sdk.SyncStatus.UP_TO_DATE) return 'upToDate';
  return status === sdk.SyncStatus.UPDATE_INSTALLED ? 'updateInstalled' : 'other';
}

async function getRelease(state: sdk.UpdateState): Promise<InstalledRelease | null> {
  const release = await sdk.getUpdateMetadata(state);
  return release && { label: release.label, appVersion: release.appVersion };
}

type StartupTiming = { startTime?: number; executeJavaScriptBundleEntryPointStart?: number };

export const codePush: CodePush = {
  wrap: (root) => {
    try {
      return sdk({
        checkFrequency: sdk.CheckFrequency.ON_APP_RESUME,
        // If an update crashes, the SDK returns to the previous release. These options let it try the update again.
        rollbackRetryOptions: { delayInHours: 1, maxRetryAttempts: 100 },
      })(root);
    } catch (failure) {
      console.warn('The app runs without over-the-air updates.', failure);
      return root;
    }
  },
  checkForUpdate: async (deploymentKey) => sdk.checkForUpdate(deploymentKey),
  sync: async ({ deploymentKey, installMode, minimumBackgroundDuration }, onStatusChange) => {
    const { IMMEDIATE, ON_NEXT_RESUME } = sdk.InstallMode;
    await sdk.sync(
      {
        deploymentKey,
        installMode: installMode === 'immediate' ? IMMEDIATE : ON_NEXT_RESUME,
        minimumBackgroundDuration,
      },
      (status) => onStatusChange(toSyncStatus(status)),
    );
  },
  getRunningRelease: async () => getRelease(sdk.UpdateState.RUNNING),
  getLatestRelease: async () => getRelease(sdk.UpdateState.LATEST),
  allowRestart: () => callSdk(() => sdk.allowRestart()),
  disallowRestart: () => callSdk(() => sdk.disallowRestart()),
  restartApp: () => callSdk(() => sdk.restartApp()),
  clearUpdates: () => callSdk(() => sdk.clearUpdates()),
  hasRestarted: () => {
    const { rnStartupTiming: timing = {} } = performance as { rnStartupTiming?: StartupTiming };
    // React Native records both times when the system starts the app. A restart of the script deletes the second one.
    return !!timing.startTime && !timing.executeJavaScriptBundleEntryPointStart;
  },
};
