import { AppState, Linking, Platform } from 'react-native';

import { getFailureCause } from '@/core/errors/failureCause';
import { storage } from '@/core/state/storage';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { airbridge } from '@/platform/airbridge';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';
import { facebook } from '@/platform/facebook';

/**
 * Starts the SDKs that measure the success of advertisements. On iOS, they need the user's consent to tracking first.
 */
export function startupTracking(): void {
  if (Platform.OS === 'android') {
    facebook.initialize();
    void facebook.setAdvertiserTrackingEnabled(true);
  }
  if (Platform.OS === 'ios') {
    void Linking.getInitialURL().then((url) => url && rememberLink(url));
    Linking.addEventListener('url', ({ url }) => rememberLink(url));
    AppState.addEventListener('change', (state) => {
      if (state === 'active') void askForTrackingConsent();
    });
  }
}

/** Links that the app has received from iOS, without their query. Airbridge may report the same links again. */
const receivedLinks = new Set<string>();
const removeQuery = (link: string) => link.split('?')[0]!;
const rememberLink = (link: string) => void receivedLinks.add(removeQuery(link));

/** Starts the SDKs with the user's answer. iOS asks the user only once, and returns the stored answer after that. */
async function askForTrackingConsent(): Promise<void> {
  let isGranted = false;
  try {
    isGranted = await device.requestTrackingPermission();
    if (isGranted) await openDeferredLink();
  } catch (failure) {
    errorReporter.captureException(getFailureCause(failure));
  }
  facebook.initialize();
  void facebook.setAdvertiserTrackingEnabled(isGranted);
  restartHelper.disallowRestart();
}

/** If an advertisement has led the user to install the app, opens the screen to which that advertisement links. */
async function openDeferredLink(): Promise<void> {
  await facebook.setAdvertiserTrackingEnabled(true);
  facebook.initialize();
  let attributedLink: string | undefined;
  airbridge.onDeepLink((link) => {
    if (receivedLinks.has(removeQuery(link))) return;
    attributedLink = link;
    void storage.setItem('deferred_deeplink', link);
  });
  const link = (await facebook.fetchDeferredAppLink()) || attributedLink;
  if (link) await Linking.openURL(link);
  restartHelper.disallowRestart();
}
