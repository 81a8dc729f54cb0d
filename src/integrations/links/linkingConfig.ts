import {
  getActionFromState,
  type LinkingOptions,
  type NavigationAction,
  type ParamListBase,
} from '@react-navigation/native';
import { Linking } from 'react-native';

import { isWeb } from '@/core/config/platformFlags';
import { settings } from '@/core/config/settings';
import { getOpenScreens } from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { COMMUNITY_WRITE, KAVRIN_RUN, WEB } from '@/core/navigation/routeNames';
import type { WebRouteParams } from '@/core/navigation/routeParams';
import { PushNotificationManager } from '@/integrations/push/PushNotificationManager';
import { checkForceAppUpdate } from '@/integrations/updates/appVersionCheck';
import { braze } from '@/platform/braze';
import { Popup } from '@/ui/overlays/Popup';

import { APP_LINK, readDynamicLink } from './dynamicLink';
import { getInitialURL } from './launchLink';
import { pathConfig } from './linkPaths';
import { isOtherThanFront, openScreenAbove, readPath } from './openLink';
import { getScreenAddress, readScreenAddress } from './screenAddress';

const at = (host: string) => `${settings.scheme}://${host}/`;

const prefixes = [
  APP_LINK,
  `http://${settings.webDomain}/`,
  at(settings.linkHost),
  `${settings.mobileWeb.pro}/`,
  at(settings.shortLinkHost),
  at(settings.attributionHost),
];

/** Links that arrive while the app runs. A push opens above what is open, other links go back to an open screen. */
function subscribe(navigate: (link: string) => void): () => void {
  function open(link: string, isPush: boolean): void {
    const prefix = prefixes.find((each) => link.startsWith(each)) ?? link;
    const path = link.slice(prefix.length);
    const screen = readPath(path)?.routes[0];
    // A question about the screen that is left would lie over the next one. A play of the roulette waits for its answer.
    const isRoulette = getOpenScreens().at(-1)?.name === KAVRIN_RUN;
    if (!isRoulette || (screen && screen.name !== KAVRIN_RUN)) Popup.close();
    if (screen?.name === COMMUNITY_WRITE) openEditor(screen.name, screen.params);
    else if (screen && isPush && isOtherThanFront(screen)) openScreenAbove(path);
    else navigate(link);
  }
  let campaignLink: string | undefined;
  const stopHearing = braze.onPushOpened((link) => {
    campaignLink = link;
  });
  const listener = Linking.addEventListener('url', ({ url }) => {
    open(readDynamicLink(url)?.url ?? url, url === campaignLink);
    campaignLink = undefined;
  });
  PushNotificationManager.setNotificationForwardingFunction(({ data }) => {
    const link = data?.deeplink || data?.uri;
    if (link) open(link, true);
  });
  void checkForceAppUpdate();
  return () => {
    stopHearing();
    listener.remove();
  };
}

type OpenPage = { name: string; params?: Partial<WebRouteParams> } | undefined;

/** Nobody knows what has been typed into a hosted page. So another one opens above it, and not in its place. */
function chooseAction(
  ...[state, config]: Parameters<typeof getActionFromState>
): NavigationAction | undefined {
  const action = getActionFromState(state, config);
  const page = state.routes[0] as OpenPage;
  const front = getOpenScreens().at(-1) as OpenPage;
  const isNew = page?.name === WEB && (front?.name !== WEB || front.params?.url !== page.params?.url);
  return action && isNew ? { ...action, type: 'PUSH' } : action;
}

/**
 * How links open screens. In a browser the navigation container reads the address bar itself, so the
 * launch link and the subscription, and with them the update checks, belong to phones.
 */
export const linkingConfig: LinkingOptions<ParamListBase> = {
  prefixes,
  config: pathConfig,
  ...(!isWeb && { getInitialURL, subscribe, getActionFromState: chooseAction as typeof getActionFromState }),
  getStateFromPath: readScreenAddress,
  getPathFromState: getScreenAddress,
};
