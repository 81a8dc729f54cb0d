/*
 * Connects the app to Firebase Cloud Messaging. Each Firebase call fetches the messaging instance
 * when it is made, so loading this module doesn't touch it. The methods that return a promise pass
 * failures on as rejections, while those that register a listener or handler go through `callSdk`
 * and return nothing.
 */
import {
  AuthorizationStatus,
  getAPNSToken,
  getInitialNotification,
  getMessaging,
  getToken,
  hasPermission,
  onMessage,
  onNotificationOpenedApp,
  requestPermission,
  setBackgroundMessageHandler,
} from '@react-native-firebase/messaging';
import { PermissionsAndroid, Platform } from 'react-native';

import { callSdk } from './callSdk';
import type { Push, PushMessage } from './push';

/** The API level of Android 13. Older versions have no permission for notifications: every app may show them. */
const FIRST_API_LEVEL_WITH_PERMISSION = 33;

export const pushMessaging: Push = {
  requestPermission: async () => {
    if (Platform.OS === 'android') {
      // At level 32 this returns true without a dialog; at 33 the user is asked.
      if (Platform.Version < FIRST_API_LEVEL_WITH_PERMISSION) return true;
      const answer = await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.POST_NOTIFICATIONS);
      return answer === PermissionsAndroid.RESULTS.GRANTED;
    }
    // Everything but a denial counts as permission, so provisional authorization on iOS also gives
    // true.
    return (await requestPermission(getMessaging())) !== AuthorizationStatus.DENIED;
  },
  getPermissionStatus: async () => hasPermission(getMessaging()),
  getToken: async () => getToken(getMessaging()),
  getApnsToken: async () => getAPNSToken(getMessaging()),
  onMessage: (listener) =>
    callSdk(() => void onMessage(getMessaging(), (message) => listener(message as PushMessage))),
  onNotificationOpened: (listener) =>
    callSdk(
      () => void onNotificationOpenedApp(getMessaging(), (message) => listener(message as PushMessage)),
    ),
  setBackgroundHandler: (handler) =>
    callSdk(() => setBackgroundMessageHandler(getMessaging(), (message) => handler(message as PushMessage))),
  getInitialNotification: async () => (await getInitialNotification(getMessaging())) as PushMessage | null,
};
