import { AppEventsLogger, AppLink, Settings, type Params } from 'react-native-fbsdk-next';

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
  logEvent: (name, data = {}) => tellSdk(() => AppEventsLogger.logEvent(name, data as Params)),
  fetchDeferredAppLink: async () => AppLink.fetchDeferredAppLink(),
};
