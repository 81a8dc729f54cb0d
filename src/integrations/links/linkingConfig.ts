import type { LinkingOptions, ParamListBase } from '@react-navigation/native';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { checkForceAppUpdate } from '@/integrations/updates/appVersionCheck';
import { Popup } from '@/ui/overlays/Popup';

import { APP_LINK, readDynamicLink } from './dynamicLink';
import { getInitialURL } from './launchLink';
import { pathConfig } from './linkPaths';
import { getScreenAddress, readScreenAddress } from './screenAddress';

const at = (host: string) => `${settings.scheme}://${host}/`;

/** Links that arrive while the app runs. */
function subscribe(navigate: (link: string) => void): () => void {
  function open(link: string): void {
    // A question about the screen that is left would lie over the next one.
    Popup.close();
    navigate(link);
  }
  const listener = Linking.addEventListener('url', ({ url }) => open(readDynamicLink(url)?.url ?? url));
  PushNotificationManager.setNotificationForwardingFunction(({ data }) => {
    const link = data?.deeplink || data?.uri;
    if (link) open(link);
  });
  void checkForceAppUpdate();
  return () => listener.remove();
}

/**
 * How links open screens. In a browser the navigation container reads the address bar itself, so the
 * launch link and the subscription, and with them the update checks, belong to phones.
 */
export const linkingConfig: LinkingOptions<ParamListBase> = {
  prefixes: [
    APP_LINK,
    `http://${settings.webDomain}/`,
    at(settings.linkHost),
    `${settings.mobileWeb.pro}/`,
    at(settings.shortLinkHost),
    at(settings.attributionHost),
  ],
  config: pathConfig,
  ...(!isWeb && { getInitialURL, subscribe }),
  getStateFromPath: readScreenAddress,
  getPathFromState: getScreenAddress,
};
