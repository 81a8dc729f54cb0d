import { Platform } from 'react-native';

import type { ServerEnvironment } from '@/core/config/environment';
import { codePush } from '@/platform/codePush';

import { appManifest } from './appManifest';

/**
 * For over-the-air updates: new scripts that the app downloads itself, without the app store. To run them, the app
 * restarts. Browsers have no such updates, so these functions do nothing there.
 */
export const restartHelper = {
  getDeploymentKey(environment: ServerEnvironment): string {
    const { ios, android } = appManifest.codePush.deploymentKeys;
    return (Platform.OS === 'ios' ? ios : android)[environment === 'pro' ? 'production' : 'staging'];
  },

  /** Removes all installed updates. At its next start the app runs the script of the version from the app store. */
  clearUpdate: () => codePush.clearUpdates(),

  /** Lets updates restart the app again. If an update has been waiting for this, the restart begins at once. */
  allowRestart: () => codePush.allowRestart(),
  /** Prevents updates from restarting the app, until `allowRestart` is called. */
  disallowRestart: () => codePush.disallowRestart(),
};
