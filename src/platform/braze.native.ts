import sdk from '@braze/react-native-sdk';
import { Platform } from 'react-native';

import { settings } from '@/core/config/settings';
import { askSdk } from '@/platform/askSdk';
import { pushMessaging } from '@/platform/push';

import type { Braze } from './braze';
import { tellSdk } from './tellSdk';

const apiKey = Platform.OS === 'ios' ? settings.braze.iosKey : settings.braze.androidKey;
if (apiKey) tellSdk(() => sdk.initialize(apiKey, settings.braze.endpoint));

export const braze: Braze = {
  logEvent: (name, properties) => tellSdk(() => sdk.logCustomEvent(name, properties)),
  setUserId: (id) => tellSdk(() => sdk.changeUser(id)),
  setCustomUserAttributes: (attributes) =>
    tellSdk(() => {
      for (const [name, value] of Object.entries(attributes)) sdk.setCustomUserAttribute(name, value);
    }),
  // With one part missing Android's SDK drops them all, so a missing part is sent as an empty text.
  setAttributionData: ({ network, campaign, adGroup, creative }) =>
    tellSdk(() => sdk.setAttributionData(network ?? '', campaign ?? '', adGroup ?? '', creative ?? '')),
  registerPushToken: (fcmToken) =>
    tellSdk(async () => {
      // On iOS Braze sends through Apple, and reads whatever it is given as an APNs token.
      const token = Platform.OS === 'ios' ? await pushMessaging.getApnsToken() : fcmToken;
      if (token) sdk.registerPushToken(token);
    }),
  getInstallTrackingId: () =>
    askSdk(
      () =>
        new Promise<string>((resolve, reject) => {
          sdk.getDeviceId((failure, id) => (id ? resolve(id) : reject(failure)));
        }),
    ),
  getInitialUrl: () =>
    askSdk(
      () =>
        new Promise<string | null>((resolve) => {
          sdk.getInitialPushPayload((payload) => resolve(payload?.url ?? null));
        }),
    ),
  onPushOpened: (listener) => {
    let subscription: { remove(): void } | undefined;
    tellSdk(() => {
      subscription = sdk.addListener(sdk.Events.PUSH_NOTIFICATION_EVENT, ({ payload_type, url }) => {
        if (payload_type === 'push_opened') listener(url);
      });
    });
    return () => subscription?.remove();
  },
};
