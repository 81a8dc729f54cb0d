/*
 * Passes app events to the Facebook SDK on phones. Calls without a result go through `callSdk`,
 * while reading the deferred link leaves a failure to the caller.
 */
import { AppEventsLogger, AppLink, Settings, type Params } from 'react-native-fbsdk-next';

import { callSdkForResult } from '@/platform/callSdkForResult';

import { callSdk } from './callSdk';
import type { Facebook } from './facebook';

export const facebook: Facebook = {
  initialize: () => callSdk(() => Settings.initializeSDK()),
  setAdvertiserTrackingEnabled: async (isEnabled) => {
    await callSdkForResult(() => Settings.setAdvertiserTrackingEnabled(isEnabled));
  },
  logCompletedRegistration: (method) =>
    callSdk(() => {
      const { AppEvents, AppEventParams } = AppEventsLogger;
      AppEventsLogger.logEvent(AppEvents.CompletedRegistration, {
        [AppEventParams.RegistrationMethod]: method,
      });
    }),
  logEvent: (name, data = {}) => callSdk(() => AppEventsLogger.logEvent(name, data as Params)),
  // Not wrapped in `callSdk`: `async` turns even an error thrown at once into a rejection, which
  // the `Facebook` type promises.
  fetchDeferredAppLink: async () => AppLink.fetchDeferredAppLink(),
};
