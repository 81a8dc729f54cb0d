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
  // With one part missing Android's SDK drops them all, so a missing part is sent as an empty text.
  setAttributionData: ({ network, campaign, adGroup, creative }) =>
    callSdk(() => sdk.setAttributionData(network ?? '', campaign ?? '', adGroup ?? '', creative ?? '')),
  registerPushToken: (fcmToken) =>
    callSdk(async () => {
      // On iOS Braze sends through Apple, and reads whatever it is given as an APNs token.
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
