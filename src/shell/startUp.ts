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
import { acknowledgeArrival, PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { startupTracking } from '@/integrations/tracking/startupTracking';
import { braze } from '@/platform/braze';
import { callSdk } from '@/platform/callSdk';
import { errorReporter } from '@/platform/errorReporter';
import { pushMessaging } from '@/platform/push';
import { restartIfPickerIsStuck } from '@/platform/reviveGallery';

import { fetchOfflineSupplies } from './offlineSupplies';
import { preloadLinkedScreen } from './preloadLinkedScreen';

const LOAD_STEPS = [
  preloadLinkedScreen,
  () => errorReporter.initialize(),
  () => PushNotificationManager.initialize(),
  // The handler waits for the receipt to be sent: the system may freeze the app as soon as it returns.
  () => pushMessaging.setBackgroundHandler(({ data }) => acknowledgeArrival(data)),
  startupTracking,
  integradeWithBraze,
];

/** Runs when the script is loaded, before the root component is registered. */
export function prepareAtLoad(): void {
  attachTokenRegistration(requestRegisterFcmToken);
  for (const step of LOAD_STEPS) {
    try {
      step();
    } catch (failure) {
      // An outside SDK that is not set up must not keep the app from starting.
      errorReporter.captureException(failure);
    }
  }
}

/** By then the stored session is back: redux-persist gives up restoring it after this time. */
const SESSION_RESTORED = 5000;

/** Runs once, after the first render of the root component. Nothing here is shown when it fails. */
export function startOnce(): void {
  restartIfPickerIsStuck();
  // What fails here is tried again at the next start.
  registerForPush().catch(() => undefined);
  fetchConfig().catch(() => undefined);
  void postOrvikCheckIn(5);
  fetchOfflineSupplies();
  setTimeout(() => {
    identifyUser();
    void requestUserActive();
    AppState.addEventListener('change', (state) => {
      if (state === 'active') void requestUserActive().then(postOrvikActive);
    });
  }, SESSION_RESTORED);
}

async function registerForPush(): Promise<void> {
  if (isWeb) return;
  if (!(await pushMessaging.requestPermission())) {
    callSdk(() => getUserIdfa(postFcmToken));
    return;
  }
  const token = await getFcmToken();
  callSdk(() => getUserIdfa(({ idfa }) => postFcmToken({ idfa, token })));
  braze.registerPushToken(token);
}
