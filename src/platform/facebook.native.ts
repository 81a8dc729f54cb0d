import { AppEventsLogger, AppLink, Settings } from 'react-native-fbsdk-next';

import { askKit } from '@/core/askKit';

import type { Facebook } from './facebook';
import { tellKit } from './kitCall';

export const facebook: Facebook = {
  initialize: () => tellKit(() => Settings.initializeSDK()),
  setAdvertiserTrackingEnabled: async (isEnabled) => {
    await askKit(() => Settings.setAdvertiserTrackingEnabled(isEnabled));
  },
  logCompletedRegistration: (method) =>
    tellKit(() => {
      const { AppEvents, AppEventParams } = AppEventsLogger;
      AppEventsLogger.logEvent(AppEvents.CompletedRegistration, {
        [AppEventParams.RegistrationMethod]: method,
      });
    }),
  fetchDeferredAppLink: async () => AppLink.fetchDeferredAppLink(),
};
