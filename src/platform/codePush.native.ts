import kit from '@code-push-next/react-native-code-push';

import type { CodePush, InstalledRelease, SyncStatus } from './codePush';
import { tellKit } from './kitCall';

function readStatus(status: kit.SyncStatus): SyncStatus {
  if (status === kit.SyncStatus.UP_TO_DATE) return 'upToDate';
  return status === kit.SyncStatus.UPDATE_INSTALLED ? 'updateInstalled' : 'other';
}

async function getRelease(state: kit.UpdateState): Promise<InstalledRelease | null> {
  const release = await kit.getUpdateMetadata(state);
  return release && { label: release.label, appVersion: release.appVersion };
}

export const codePush: CodePush = {
  wrap: (root) => {
    try {
      return kit({
        checkFrequency: kit.CheckFrequency.ON_APP_RESUME,
        rollbackRetryOptions: { delayInHours: 1, maxRetryAttempts: 100 },
      })(root);
    } catch (failure) {
      console.warn('The app runs without over-the-air updates.', failure);
      return root;
    }
  },
  checkForUpdate: async (deploymentKey) => kit.checkForUpdate(deploymentKey),
  sync: async ({ deploymentKey, installMode, minimumBackgroundDuration }, onStatusChange) => {
    const { IMMEDIATE, ON_NEXT_RESUME } = kit.InstallMode;
    await kit.sync(
      {
        deploymentKey,
        installMode: installMode === 'immediate' ? IMMEDIATE : ON_NEXT_RESUME,
        minimumBackgroundDuration,
      },
      (status) => onStatusChange(readStatus(status)),
    );
  },
  getRunningRelease: async () => getRelease(kit.UpdateState.RUNNING),
  getLatestRelease: async () => getRelease(kit.UpdateState.LATEST),
  allowRestart: () => tellKit(() => kit.allowRestart()),
  disallowRestart: () => tellKit(() => kit.disallowRestart()),
  clearUpdates: () => tellKit(() => kit.clearUpdates()),
};
