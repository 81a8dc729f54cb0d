import * as Application from 'expo-application';
import * as Haptics from 'expo-haptics';
import { getAdvertisingId, requestTrackingPermissionsAsync } from 'expo-tracking-transparency';
import { BackHandler, Platform } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';

import { packageManifest } from '@/core/config/packageManifest';

import type { Device } from './device';
import { tellSdk } from './tellSdk';

/** The status bar of an iPhone without a notch. */
const PLAIN_STATUS_BAR = 20;

/** The call keeps the script waiting for the system, so it is made when nothing else is to be done. */
const readAdvertisingId = () =>
  new Promise<string | null>((resolve) => {
    requestIdleCallback(() => resolve((async () => getAdvertisingId())()), { timeout: 1000 });
  });

export const device: Device = {
  osVersion: String(Platform.Version),
  appVersion: Application.nativeApplicationVersion ?? packageManifest.version,
  hasNotch: Platform.OS === 'ios' && (initialWindowMetrics?.insets.top ?? 0) > PLAIN_STATUS_BAR,
  getAdvertisingId: readAdvertisingId,
  requestTrackingPermission: async () => (await requestTrackingPermissionsAsync()).granted,
  tapLightly: () => tellSdk(() => Haptics.impactAsync(Haptics.ImpactFeedbackStyle.Light)),
  exitApp: () => BackHandler.exitApp(),
};
