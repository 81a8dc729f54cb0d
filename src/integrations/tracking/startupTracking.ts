import { AppState, Linking, Platform } from 'react-native';

import { getFailureCause } from '@/core/errors/failureCause';
import { storage } from '@/core/state/storage';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { airbridge } from '@/platform/airbridge';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';
import { facebook } from '@/platform/facebook';

/** Starts the SDKs that measure the success of advertisements. */
export function startupTracking(): void {
  if (Platform.OS === 'android') {
    facebook.initialize();
    void facebook.setAdvertiserTrackingEnabled(true);
  }
  if (Platform.OS === 'ios') {
    void Linking.getInitialURL().then((url) => {
      if (url) rememberLink(url);
    });
    Linking.addEventListener('url', ({ url }) => rememberLink(url));
    // The SDKs need the user's consent to tracking. iOS can only ask for it while the app is active.
    AppState.addEventListener('change', (state) => {
      if (state === 'active') void askForConsentAndStartSdks();
    });
  }
}

/** The links that iOS has sent to the app, without their query. */
const receivedLinks = new Set<string>();
const removeQuery = (link: string) => link.split('?')[0]!;
const rememberLink = (link: string) => void receivedLinks.add(removeQuery(link));

/** Asks the user for the consent to tracking, and then starts the SDKs with the answer. */
async function askForConsentAndStartSdks(): Promise<void> {
  let isGranted = false;
  try {
    // iOS shows the question only once. After that, this returns the stored answer.
    isGranted = await device.requestTrackingPermission();
    if (isGranted) await openAdvertisedScreen();
  } catch (failure) {
    errorReporter.captureException(getFailureCause(failure));
  }
  facebook.initialize();
  void facebook.setAdvertiserTrackingEnabled(isGranted);
  restartHelper.disallowRestart();
}

/** If an advertisement has led the user to install the app, opens the advertised screen. */
async function openAdvertisedScreen(): Promise<void> {
  await facebook.setAdvertiserTrackingEnabled(true);
  facebook.initialize();

  // Either Facebook or Airbridge knows the link to the advertised screen. First listen to Airbridge, then ask Facebook.
  let airbridgeLink: string | undefined;
  airbridge.onDeepLink((link) => {
    const isFromSystem = receivedLinks.has(removeQuery(link));
    if (isFromSystem) return; // Not from an advertisement: iOS has sent this link, too, and React Navigation opens it.
    airbridgeLink = link;
    void storage.setItem('deferred_deeplink', link);
  });

  const link = (await facebook.fetchDeferredAppLink()) || airbridgeLink;
  if (link) await Linking.openURL(link);
  restartHelper.disallowRestart();
}
