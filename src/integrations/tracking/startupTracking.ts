import { AppState, Linking, Platform } from 'react-native';

import { getFailureCause } from '@/core/errors/failureCause';
import { storage } from '@/core/state/storage';
import { restartHelper } from '@/integrations/updates/restartHelper';
import { airbridge } from '@/platform/airbridge';
import { device } from '@/platform/device';
import { errorReporter } from '@/platform/errorReporter';
import { facebook } from '@/platform/facebook';

/** Prepares the advertising SDKs. On iOS they wait for the user's consent to be tracked. */
export function startupTracking(): void {
  if (Platform.OS === 'android') {
    facebook.initialize();
    void facebook.setAdvertiserTrackingEnabled(true);
  }
  if (Platform.OS === 'ios') {
    void Linking.getInitialURL().then((url) => url && noteDelivered(url));
    Linking.addEventListener('url', ({ url }) => noteDelivered(url));
    AppState.addEventListener('change', (state) => {
      if (state === 'active') void trackWithConsent();
    });
  }
}

/** Where the links lead that the system has handed to the app. The attribution SDK can repeat them. */
const deliveredLinks = new Set<string>();
const withoutQuery = (link: string) => link.split('?')[0]!;
const noteDelivered = (link: string) => void deliveredLinks.add(withoutQuery(link));

/** The system asks the user once; later activations get the stored answer. */
async function trackWithConsent(): Promise<void> {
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

/** Opens what an advertisement promised before the app was installed, as an ordinary incoming link. */
async function openDeferredLink(): Promise<void> {
  await facebook.setAdvertiserTrackingEnabled(true);
  facebook.initialize();
  let attributedLink: string | undefined;
  airbridge.onDeepLink((link) => {
    if (deliveredLinks.has(withoutQuery(link))) return;
    attributedLink = link;
    void storage.setItem('deferred_deeplink', link);
  });
  const link = (await facebook.fetchDeferredAppLink()) || attributedLink;
  if (link) await Linking.openURL(link);
  restartHelper.disallowRestart();
}
