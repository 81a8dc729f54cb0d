import * as Application from 'expo-application';
import * as Haptics from 'expo-haptics';
import { getAdvertisingIdAsync, requestTrackingPermissionsAsync } from 'expo-tracking-transparency';
import { BackHandler, Platform } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';

import { packageManifest } from '@/core/config/packageManifest';

import { callSdk } from './callSdk';
import type { Device } from './device';

/** The height of the status bar on an iPhone without a notch. */
const STATUS_BAR_WITHOUT_NOTCH = 20;

export const device: Device = {
  osVersion: String(Platform.Version),
  appVersion: Application.nativeApplicationVersion ?? packageManifest.version,
  hasNotch: Platform.OS === 'ios' && (initialWindowMetrics?.insets.top ?? 0) > STATUS_BAR_WITHOUT_NOTCH,
  getAdvertisingId: getAdvertisingIdAsync,
  requestTrackingPermission: async () => (await requestTrackingPermissionsAsync()).granted,
  vibrateBriefly: () => callSdk(() => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light)),
  exitApp: () => BackHandler.exitApp(),
};
