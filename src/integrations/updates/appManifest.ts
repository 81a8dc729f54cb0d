/*
 * Gathers the app's names, link scheme and update keys in one constant.
 */
import { settings } from '@/core/config/settings';

export const appManifest = {
  name: 'kavrin',
  displayName: 'kavrin',
  scheme: 'kavrin',
  codePush: { deploymentKeys: settings.updateDeployments },
} as const;
