import { Platform } from 'react-native';

import type { ServerEnvironment } from '@/core/config/environment';
import { codePush } from '@/platform/codePush';

import { appManifest } from './appManifest';

/** Deployments and restarts of the over-the-air updates. The web build has none: nothing happens there. */
export const restartHelper = {
  getDeploymentKey(environment: ServerEnvironment): string {
    const { ios, android } = appManifest.codePush.deploymentKeys;
    return (Platform.OS === 'ios' ? ios : android)[environment === 'pro' ? 'production' : 'staging'];
  },

  /** Removes all installed updates: the next launch runs the script that the app was shipped with. */
  clearUpdate: () => codePush.clearUpdates(),

  /** Lets a restart run that was held back meanwhile. */
  allowRestart: () => codePush.allowRestart(),
  /** Holds back the restart that an immediate install asks for. */
  disallowRestart: () => codePush.disallowRestart(),
};
