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
import { differsFromFocusedScreen, getStateFromScreenPath, openScreenAbove } from './openLink';
import { getScreenAddress, getStateFromScreenAddress } from './screenAddress';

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
 * Closes an open popup before a link opens `linkedScreen`, because the popup belongs to the previous screen and would
 * cover the linked one. It stays open if the user stays on the roulette: a play may wait for the answer in the popup.
 */
function closePopupOfPreviousScreen(linkedScreen: { name: string } | undefined): void {
  const isRouletteOpen = getOpenScreens().at(-1)?.name === KAVRIN_RUN;
  const staysOnRoulette = isRouletteOpen && (!linkedScreen || linkedScreen.name === KAVRIN_RUN);
  if (!staysOnRoulette) Popup.close();
}

/**
 * React Navigation calls this once, with the function `navigate` that opens a link. From then on, this opens all links
 * that the app receives while it runs. Returns a function that ends this.
 */
function subscribe(navigate: (link: string) => void): () => void {
  /**
   * The link of a push opens its screen above the open ones. Any other link goes back to its screen if that is already
   * open.
   */
  function openReceivedLink(link: string, { isFromPush }: { isFromPush: boolean }): void {
    const prefix = prefixes.find((each) => link.startsWith(each)) ?? link;
    const path = link.slice(prefix.length);
    const screen = getStateFromScreenPath(path)?.routes[0];
    closePopupOfPreviousScreen(screen);
    if (screen?.name === COMMUNITY_WRITE) openEditor(screen.name, screen.params);
    else if (screen && isFromPush && differsFromFocusedScreen(screen)) openScreenAbove(path);
    else navigate(link);
  }

  // The operating system also reports the links of Braze pushes, but not that they belong to a push. So this is the
  // link of the last push that the user has tapped.
  let brazePushLink: string | undefined;
  const unsubscribeFromBraze = braze.onPushOpened((link) => {
    brazePushLink = link;
  });
  const subscription = Linking.addEventListener('url', ({ url }) => {
    openReceivedLink(readDynamicLink(url)?.url ?? url, { isFromPush: url === brazePushLink });
    brazePushLink = undefined;
  });

  PushNotificationManager.setNotificationForwardingFunction(({ data }) => {
    const link = data?.deeplink || data?.uri;
    if (link) openReceivedLink(link, { isFromPush: true });
  });

  void checkForceAppUpdate();
  return () => {
    unsubscribeFromBraze();
    subscription.remove();
  };
}

type OpenPage = { name: string; params?: Partial<WebRouteParams> } | undefined;

type LinkArguments = Parameters<typeof getActionFromState>;

/**
 * Returns the navigation action with which a link opens its screen. `linkedState` contains this screen. Normally the
 * app goes back to the screen if it is open. But a hosted page opens above the previous page instead of replacing it,
 * because the user may have typed something into the previous page.
 */
function getLinkAction(
  linkedState: LinkArguments[0],
  config: LinkArguments[1],
): NavigationAction | undefined {
  const action = getActionFromState(linkedState, config);
  const linkedPage = linkedState.routes[0] as OpenPage;
  const focusedPage = getOpenScreens().at(-1) as OpenPage;
  const isAlreadyOpen = focusedPage?.name === WEB && focusedPage.params?.url === linkedPage?.params?.url;
  const isNewPage = linkedPage?.name === WEB && !isAlreadyOpen;
  return action && isNewPage ? { ...action, type: 'PUSH' } : action;
}

/**
 * The settings with which React Navigation opens screens for links. `getInitialURL` returns the link that has launched
 * the app, and `subscribe` handles later links. Browsers need neither, because React Navigation reads their address
 * bar.
 */
export const linkingConfig: LinkingOptions<ParamListBase> = {
  prefixes,
  config: pathConfig,
  ...(!isWeb && { getInitialURL, subscribe, getActionFromState: getLinkAction as typeof getActionFromState }),
  getStateFromPath: getStateFromScreenAddress,
  getPathFromState: getScreenAddress,
};
