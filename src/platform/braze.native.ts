import kit from '@braze/react-native-sdk';
import { Platform } from 'react-native';

import { askKit } from '@/core/askKit';
import { settings } from '@/core/settings';

import type { Braze } from './braze';
import { tellKit } from './kitCall';

const apiKey = Platform.OS === 'ios' ? settings.braze.iosKey : settings.braze.androidKey;
if (apiKey) tellKit(() => kit.initialize(apiKey, settings.braze.endpoint));

export const braze: Braze = {
  logEvent: (name, properties) => tellKit(() => kit.logCustomEvent(name, properties)),
  setUserId: (id) => tellKit(() => kit.changeUser(id)),
  setCustomUserAttributes: (attributes) =>
    tellKit(() => {
      for (const [name, value] of Object.entries(attributes)) kit.setCustomUserAttribute(name, value);
    }),
  // With one part missing Android's kit drops them all, so a missing part is sent as an empty text.
  setAttributionData: ({ network, campaign, adGroup, creative }) =>
    tellKit(() => kit.setAttributionData(network ?? '', campaign ?? '', adGroup ?? '', creative ?? '')),
  registerPushToken: (token) => tellKit(() => kit.registerPushToken(token)),
  getInstallTrackingId: () =>
    askKit(
      () =>
        new Promise<string>((resolve, reject) => {
          kit.getDeviceId((failure, id) => (id ? resolve(id) : reject(failure)));
        }),
    ),
  getInitialUrl: () =>
    askKit(
      () =>
        new Promise<string | null>((resolve) => {
          kit.getInitialPushPayload((payload) => resolve(payload?.url ?? null));
        }),
    ),
};
