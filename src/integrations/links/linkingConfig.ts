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

/** Closes an open popup before a link opens its screen. Otherwise the popup would cover this screen. */
function closePopupOfPreviousScreen(linkedScreen: { name: string } | undefined): void {
  // While the user plays the roulette, a popup may ask a question. Keep it if the link doesn't leave the roulette.
  const isRouletteOpen = getOpenScreens().at(-1)?.name === KAVRIN_RUN;
  const leadsToOtherScreen = linkedScreen !== undefined && linkedScreen.name !== KAVRIN_RUN;
  const staysOnRoulette = isRouletteOpen && !leadsToOtherScreen;
  if (!staysOnRoulette) Popup.close();
}

type OpenReceivedLink = (link: string, options: { isFromPush: boolean }) => void;

/** Opens each link that the operating system sends to the app. Returns a function that ends this. */
function listenForSystemLinks(openReceivedLink: OpenReceivedLink): () => void {
  // When the user taps a push from Braze, Braze reports its link. Right after that, the operating system sends the same
  // link, which opens the screen. Remember the link, to know then that it comes from a push.
  let brazePushLink: string | undefined;
  const unsubscribeFromBraze = braze.onPushOpened((link) => {
    brazePushLink = link;
  });
  const subscription = Linking.addEventListener('url', ({ url }) => {
    openReceivedLink(readDynamicLink(url)?.url ?? url, { isFromPush: url === brazePushLink });
    brazePushLink = undefined;
  });
  return () => {
    unsubscribeFromBraze();
    subscription.remove();
  };
}

/**
 * From now on, opens each link that the app receives: from the operating system, or from a tapped push. React
 * Navigation calls this once. Its function `navigate` opens the screen of a link. Returns a function that removes
 * the listeners.
 */
function subscribe(navigate: (link: string) => void): () => void {
  function openReceivedLink(link: string, { isFromPush }: { isFromPush: boolean }): void {
    const prefix = prefixes.find((each) => link.startsWith(each)) ?? link;
    const path = link.slice(prefix.length);
    const screen = getStateFromScreenPath(path)?.routes[0];
    closePopupOfPreviousScreen(screen);
    if (screen?.name === COMMUNITY_WRITE) return openEditor(screen.name, screen.params);
    // Open the screen of a push on top, so that the user can go back to the current screen.
    if (screen && isFromPush && differsFromFocusedScreen(screen)) return openScreenAbove(path);
    // Opens the linked screen, or goes back to it if it is already open.
    navigate(link);
  }

  const stopListening = listenForSystemLinks(openReceivedLink);

  PushNotificationManager.setNotificationForwardingFunction(({ data }) => {
    const link = data?.deeplink || data?.uri;
    if (link) openReceivedLink(link, { isFromPush: true });
  });

  // This is not about links. It is here because this function runs once, at the start of the app.
  void checkForceAppUpdate();
  return stopListening;
}

type OpenPage = { name: string; params?: Partial<WebRouteParams> } | undefined;

type LinkArguments = Parameters<typeof getActionFromState>;

/** Returns the navigation action that opens the screen of a link. `linkedState` contains this screen. */
function getLinkAction(
  linkedState: LinkArguments[0],
  config: LinkArguments[1],
): NavigationAction | undefined {
  const action = getActionFromState(linkedState, config);
  const linkedPage = linkedState.routes[0] as OpenPage;
  const focusedPage = getOpenScreens().at(-1) as OpenPage;
  const isAlreadyOpen = focusedPage?.name === WEB && focusedPage.params?.url === linkedPage?.params?.url;
  const isNewPage = linkedPage?.name === WEB && !isAlreadyOpen;
  // By default, a new web page would replace the open one, where the user may have typed something. So open it on top.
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
