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
  // On the roulette, the popup may ask a question in the middle of a play. So it stays if the roulette stays, too.
  const isRouletteOpen = getOpenScreens().at(-1)?.name === KAVRIN_RUN;
  const staysOnRoulette = isRouletteOpen && (!linkedScreen || linkedScreen.name === KAVRIN_RUN);
  if (!staysOnRoulette) Popup.close();
}

/**
 * Opens all links that the app receives while it runs. React Navigation calls this once, and provides `navigate`, which
 * opens a link. Returns a function that removes the listeners.
 */
function subscribe(navigate: (link: string) => void): () => void {
  function openReceivedLink(link: string, { isFromPush }: { isFromPush: boolean }): void {
    const prefix = prefixes.find((each) => link.startsWith(each)) ?? link;
    const path = link.slice(prefix.length);
    const screen = getStateFromScreenPath(path)?.routes[0];
    closePopupOfPreviousScreen(screen);
    if (screen?.name === COMMUNITY_WRITE) return openEditor(screen.name, screen.params);
    // After a push, the user can go back to the screen that was open before.
    if (screen && isFromPush && differsFromFocusedScreen(screen)) return openScreenAbove(path);
    // If the linked screen is already open, this goes back to it.
    navigate(link);
  }

  // After a tap on a push from Braze, the app receives the push's link twice: first from Braze, then from the operating
  // system as an ordinary link. This variable remembers the first, to recognise the second.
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

  // This has nothing to do with links: it is a check that runs once, at the start of the app.
  void checkForceAppUpdate();
  return () => {
    unsubscribeFromBraze();
    subscription.remove();
  };
}

type OpenPage = { name: string; params?: Partial<WebRouteParams> } | undefined;

type LinkArguments = Parameters<typeof getActionFromState>;

/** Returns the navigation action with which a link opens its screen. `linkedState` contains this screen. */
function getLinkAction(
  linkedState: LinkArguments[0],
  config: LinkArguments[1],
): NavigationAction | undefined {
  const action = getActionFromState(linkedState, config);
  const linkedPage = linkedState.routes[0] as OpenPage;
  const focusedPage = getOpenScreens().at(-1) as OpenPage;
  const isAlreadyOpen = focusedPage?.name === WEB && focusedPage.params?.url === linkedPage?.params?.url;
  const isNewPage = linkedPage?.name === WEB && !isAlreadyOpen;
  // By default, a new hosted page would replace the open one, in which the user may have typed something. So the new
  // page opens above it.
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
