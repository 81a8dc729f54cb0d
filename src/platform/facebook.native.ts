import { AppEventsLogger, AppLink, Settings } from 'react-native-fbsdk-next';

import { askSdk } from '@/platform/askSdk';

import type { Facebook } from './facebook';
import { tellSdk } from './tellSdk';

export const facebook: Facebook = {
  initialize: () => tellSdk(() => Settings.initializeSDK()),
  setAdvertiserTrackingEnabled: async (isEnabled) => {
    await askSdk(() => Settings.setAdvertiserTrackingEnabled(isEnabled));
  },
  logCompletedRegistration: (method) =>
    tellSdk(() => {
      const { AppEvents, AppEventParams } = AppEventsLogger;
      AppEventsLogger.logEvent(AppEvents.CompletedRegistration, {
        [AppEventParams.RegistrationMethod]: method,
      });
    }),
  fetchDeferredAppLink: async () => AppLink.fetchDeferredAppLink(),
};
