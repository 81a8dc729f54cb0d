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
import { differsFromFocusedScreen, openScreenAbove, readScreenPath } from './openLink';
import { getScreenAddress, readScreenAddress } from './screenAddress';

const toPrefix = (host: string) => `${settings.scheme}://${host}/`;

/** The app opens all links that begin with one of these. */
const prefixes = [
  APP_LINK,
  `http://${settings.webDomain}/`,
  toPrefix(settings.linkHost),
  `${settings.mobileWeb.pro}/`,
  toPrefix(settings.shortLinkHost),
  toPrefix(settings.attributionHost),
];

/**
 * Opens links that the app receives while it runs. The link of a push opens its screen above the open ones. Any other
 * link goes back to its screen if that is already open.
 */
function subscribe(navigate: (link: string) => void): () => void {
  function open(link: string, { isFromPush }: { isFromPush: boolean }): void {
    const prefix = prefixes.find((each) => link.startsWith(each)) ?? link;
    const path = link.slice(prefix.length);
    const screen = readScreenPath(path)?.routes[0];
    // An open popup belongs to the previous screen, so it must not cover the next one. The exception is a link to the
    // roulette while that is open already: a play there may be waiting for the user's answer in the popup.
    const isRouletteOpen = getOpenScreens().at(-1)?.name === KAVRIN_RUN;
    const staysOnRoulette = isRouletteOpen && (!screen || screen.name === KAVRIN_RUN);
    if (!staysOnRoulette) Popup.close();
    if (screen?.name === COMMUNITY_WRITE) openEditor(screen.name, screen.params);
    else if (screen && isFromPush && differsFromFocusedScreen(screen)) openScreenAbove(path);
    else navigate(link);
  }
  // The link of the last Braze push. The operating system reports that link, too, but not that it belongs to a push.
  let brazePushLink: string | undefined;
  const unsubscribeFromBraze = braze.onPushOpened((link) => {
    brazePushLink = link;
  });
  const subscription = Linking.addEventListener('url', ({ url }) => {
    open(readDynamicLink(url)?.url ?? url, { isFromPush: url === brazePushLink });
    brazePushLink = undefined;
  });
  PushNotificationManager.setNotificationForwardingFunction(({ data }) => {
    const link = data?.deeplink || data?.uri;
    if (link) open(link, { isFromPush: true });
  });
  void checkForceAppUpdate();
  return () => {
    unsubscribeFromBraze();
    subscription.remove();
  };
}

type OpenPage = { name: string; params?: Partial<WebRouteParams> } | undefined;

/**
 * Decides how a link opens its screen. Normally it goes back to the screen if that is open. A hosted page opens above
 * the previous one instead of replacing it, because the user may have typed something into that.
 */
function getLinkAction(
  ...[state, config]: Parameters<typeof getActionFromState>
): NavigationAction | undefined {
  const action = getActionFromState(state, config);
  const linkedPage = state.routes[0] as OpenPage;
  const focusedPage = getOpenScreens().at(-1) as OpenPage;
  const isAlreadyOpen = focusedPage?.name === WEB && focusedPage.params?.url === linkedPage?.params?.url;
  const isNewPage = linkedPage?.name === WEB && !isAlreadyOpen;
  return action && isNewPage ? { ...action, type: 'PUSH' } : action;
}

/**
 * Tells React Navigation how links open screens. Only phones need functions for the link that launches the app and for
 * later ones. In browsers React Navigation reads the address bar itself.
 */
export const linkingConfig: LinkingOptions<ParamListBase> = {
  prefixes,
  config: pathConfig,
  ...(!isWeb && { getInitialURL, subscribe, getActionFromState: getLinkAction as typeof getActionFromState }),
  getStateFromPath: readScreenAddress,
  getPathFromState: getScreenAddress,
};
