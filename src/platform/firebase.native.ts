/*
 * Forwards calls to the Firebase modules on phones, and asks for the module's instance inside each
 * call. Failures reach the caller as rejected promises, except in `getValue`, which has to answer
 * at once and falls back to `notSet`.
 */
import { getAnalytics, logEvent, setUserProperty } from '@react-native-firebase/analytics';
import { getId, getInstallations } from '@react-native-firebase/installations';
import {
  fetchAndActivate,
  getRemoteConfig,
  getValue,
  setConfigSettings,
} from '@react-native-firebase/remote-config';

import type { Firebase, RemoteValue } from './firebase';

/**
 * The source 'static' marks these as values from neither the server nor the app's defaults.
 */
const notSet: RemoteValue = {
  asString: () => '',
  asBoolean: () => false,
  asNumber: () => 0,
  getSource: () => 'static',
};

export const firebase: Firebase = {
  getInstallationId: async () => getId(getInstallations()),
  setConfigSettings: async (settings) => setConfigSettings(getRemoteConfig(), settings),
  fetchAndActivate: async () => fetchAndActivate(getRemoteConfig()),
  getValue: (key) => {
    try {
      // The `try` also covers a failing `getRemoteConfig`, but not later calls on the returned
      // value.
      return getValue(getRemoteConfig(), key);
    } catch {
      // Screens read these values while they render, so an error here would break the screen.
      return notSet;
    }
  },
  logEvent: async (name, parameters) => logEvent(getAnalytics(), name, parameters),
  logScreenView: async (parameters) => logEvent(getAnalytics(), 'screen_view', parameters),
  setUserProperty: async (name, value) => setUserProperty(getAnalytics(), name, value),
};
