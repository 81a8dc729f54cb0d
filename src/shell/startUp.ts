import { AppState } from 'react-native';

import { requestRegisterFcmToken } from '@/accounts/userApi';
import { integradeWithBraze } from '@/core/analytics/attributionEvents';
import { isWeb } from '@/core/config/platformFlags';
import { identifyUser } from '@/core/session/identifyUser';
import { getUserIdfa } from '@/integrations/ads/getUserIdfa';
import { postOrvikActive, postOrvikCheckIn, requestUserActive } from '@/integrations/device/orvikService';
import {
  attachTokenRegistration,
  fetchConfig,
  getFcmToken,
  postFcmToken,
} from '@/integrations/firebase/firebaseService';
import { reportReceivedPush, PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { startupTracking } from '@/integrations/tracking/startupTracking';
import { braze } from '@/platform/braze';
import { callSdk } from '@/platform/callSdk';
import { errorReporter } from '@/platform/errorReporter';
import { pushMessaging } from '@/platform/push';
import { restartIfPickerIsStuck } from '@/platform/stuckPicker';

import { fetchOfflineNotice } from './offlineNotice';
import { preloadLinkedScreen } from './preloadLinkedScreen';

const STEPS_AT_LOAD = [
  preloadLinkedScreen,
  () => errorReporter.initialize(),
  () => PushNotificationManager.initialize(),
  // The handler returns a promise, which ends when the receipt is sent. After that the system may suspend the app.
  () => pushMessaging.setBackgroundHandler(({ data }) => reportReceivedPush(data)),
  startupTracking,
  integradeWithBraze,
];

/** Called when the app's script is loaded, before the root component is registered. */
export function prepareAtLoad(): void {
  attachTokenRegistration(requestRegisterFcmToken);
  for (const step of STEPS_AT_LOAD) {
    try {
      step();
    } catch (failure) {
      // An outside SDK that is not set up must not keep the app from starting.
      errorReporter.captureException(failure);
    }
  }
}

/** Milliseconds. The stored session is restored by then, because redux-persist stops trying after this time. */
const SESSION_RESTORE_TIMEOUT = 5000;

/** Called after the first render of the root component. The user sees nothing of these steps, also if they fail. */
export function startOnce(): void {
  restartIfPickerIsStuck();
  // If one of these two fails, the next start of the app tries again.
  registerForPush().catch(() => undefined);
  fetchConfig().catch(() => undefined);
  void postOrvikCheckIn(5);
  fetchOfflineNotice();
  setTimeout(() => {
    identifyUser();
    void requestUserActive();
    AppState.addEventListener('change', (state) => {
      if (state === 'active') void requestUserActive().then(postOrvikActive);
    });
  }, SESSION_RESTORE_TIMEOUT);
}

async function registerForPush(): Promise<void> {
  if (isWeb) return;
  const canShowPushes = await pushMessaging.requestPermission();
  if (!canShowPushes) {
    callSdk(() => getUserIdfa(postFcmToken));
    return;
  }
  const token = await getFcmToken();
  callSdk(() => getUserIdfa(({ idfa }) => postFcmToken({ idfa, token })));
  braze.registerPushToken(token);
}
