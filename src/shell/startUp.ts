import { AppState } from 'react-native';

import { requestRegisterFcmToken } from '@/accounts/userApi';
import { integradeWithBraze } from '@/core/analytics/attributionEvents';
import { isWeb } from '@/core/config/platformFlags';
import { identifyUser } from '@/core/session/identifyUser';
import { getUserIdfa } from '@/integrations/ads/getUserIdfa';
import { postOrvikActive, postOrvikCheckIn, requestUserActive } from '@/integrations/device/orvikService';
import {
  fetchConfig,
  getFcmToken,
  postFcmToken,
  setPushTokenSender,
} from '@/integrations/firebase/firebaseService';
import { reportReceivedPush, PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { startupTracking } from '@/integrations/tracking/startupTracking';
import { braze } from '@/platform/braze';
import { callSdk } from '@/platform/callSdk';
import { errorReporter } from '@/platform/errorReporter';
import { pushMessaging } from '@/platform/push';
import { restartIfPickerIsStuck } from '@/platform/stuckPicker';

import { preloadOfflineNotice } from './offlineNotice';
import { preloadLinkedScreen } from './preloadLinkedScreen';

const STEPS_AT_LOAD = [
  preloadLinkedScreen,
  () => errorReporter.initialize(),
  () => PushNotificationManager.initialize(),
  // The handler returns a promise, and the system doesn't suspend the app before it resolves.
  () => pushMessaging.setBackgroundHandler(({ data }) => reportReceivedPush(data)),
  startupTracking,
  integradeWithBraze,
];

/** Prepares the SDKs when the app's script is loaded, before React renders anything. */
export function prepareSdksAtLoad(): void {
  setPushTokenSender(requestRegisterFcmToken);
  for (const step of STEPS_AT_LOAD) {
    try {
      step();
    } catch (failure) {
      // If an SDK is not configured, report the error, and start the app without that SDK.
      errorReporter.captureException(failure);
    }
  }
}

/** After this time, redux-persist no longer tries to restore the session. In milliseconds. */
const SESSION_RESTORE_TIMEOUT = 5000;

/** Starts the services that the first screen doesn't need, such as push messages. Called once. */
export function startServicesAfterFirstRender(): void {
  restartIfPickerIsStuck();
  // If one of these two fails, the next start of the app tries again.
  registerForPush().catch(() => undefined);
  fetchConfig().catch(() => undefined);
  void postOrvikCheckIn(/* retriesLeft */ 5);
  preloadOfflineNotice();
  // The following calls need the member's ID, so wait until the stored session is restored.
  setTimeout(() => {
    identifyUser();
    void requestUserActive();
    AppState.addEventListener('change', (state) => {
      if (state === 'active') void requestUserActive().then(postOrvikActive);
    });
  }, SESSION_RESTORE_TIMEOUT);
}

/** Asks the user for the permission to show push messages, and sends the device's push token to the server. */
async function registerForPush(): Promise<void> {
  if (isWeb) return;
  const canShowPushes = await pushMessaging.requestPermission();
  if (!canShowPushes) {
    // `getUserIdfa` calls `postFcmToken` with the advertising ID, but without a token. `postFcmToken` then fetches it.
    callSdk(() => getUserIdfa(postFcmToken));
    return;
  }
  const token = await getFcmToken();
  callSdk(() => getUserIdfa(({ idfa }) => postFcmToken({ idfa, token })));
  braze.registerPushToken(token);
}
