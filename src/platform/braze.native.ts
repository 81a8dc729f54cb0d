import sdk from '@braze/react-native-sdk';
import { Platform } from 'react-native';

import { settings } from '@/core/config/settings';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { pushMessaging } from '@/platform/push';

import type { Braze } from './braze';
import { callSdk } from './callSdk';

const apiKey = Platform.OS === 'ios' ? settings.braze.iosKey : settings.braze.androidKey;
if (apiKey) callSdk(() => sdk.initialize(apiKey, settings.braze.endpoint));

export const braze: Braze = {
  logEvent: (name, properties) => callSdk(() => sdk.logCustomEvent(name, properties)),
  setUserId: (id) => callSdk(() => sdk.changeUser(id)),
  setCustomUserAttributes: (attributes) =>
    callSdk(() => {
      for (const [name, value] of Object.entries(attributes)) sdk.setCustomUserAttribute(name, value);
    }),
  // If one value is missing, Android's SDK ignores all four. So an empty text replaces a missing value.
  setAttributionData: ({ network, campaign, adGroup, creative }) =>
    callSdk(() => sdk.setAttributionData(network ?? '', campaign ?? '', adGroup ?? '', creative ?? '')),
  registerPushToken: (fcmToken) =>
    callSdk(async () => {
      // On iOS Braze sends its messages through Apple's push service (APNs), so it needs the token of that service.
      const token = Platform.OS === 'ios' ? await pushMessaging.getApnsToken() : fcmToken;
      if (token) sdk.registerPushToken(token);
    }),
  getInstallTrackingId: () =>
    callSdkForResult(
      () =>
        new Promise<string>((resolve, reject) => {
          sdk.getDeviceId((failure, id) => (id ? resolve(id) : reject(failure)));
        }),
    ),
  getInitialUrl: () =>
    callSdkForResult(
      () =>
        new Promise<string | null>((resolve) => {
          sdk.getInitialPushPayload((payload) => resolve(payload?.url ?? null));
        }),
    ),
  onPushOpened: (listener) => {
    let subscription: { remove(): void } | undefined;
    callSdk(() => {
      subscription = sdk.addListener(sdk.Events.PUSH_NOTIFICATION_EVENT, ({ payload_type, url }) => {
        if (payload_type === 'push_opened') listener(url);
      });
    });
    return () => subscription?.remove();
  },
};
