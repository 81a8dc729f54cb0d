import { getActionFromState, type NavigationAction } from '@react-navigation/native';
import { Linking } from 'react-native';

import { MOBILE_WEB_URL } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import {
  getOpenScreens,
  getRootState,
  navigationDispatch,
  RETURN_TO_OPENER,
} from '@/core/navigation/navigation';
import { openEditor } from '@/core/navigation/openEditor';
import { openTab, type TabTarget } from '@/core/navigation/openTab';
import {
  AUTH,
  CAFE,
  CAFE_CREATE,
  COMMUNITY_DETAIL,
  COMMUNITY_WRITE,
  GUEST,
  KAVRIN_RUN,
  MAIN,
} from '@/core/navigation/routeNames';
import type { CommunityDetailParams } from '@/core/navigation/routeParams';
import { errorReporter } from '@/platform/errorReporter';

import { APP_LINK } from './dynamicLink';
import { pathConfig } from './linkPaths';
import { getStateFromScreenAddress, locateFocusedScreen } from './screenAddress';

/**
 * Opens any link: a web page, another app, or a screen of this app. On phones, the operating system sends a link to a
 * screen back to this app. Browsers can't do that, so this function itself opens the screen there.
 */
export function openLink(link: string): void {
  if (!link) return;
  if (isWeb && link.startsWith(APP_LINK)) {
    openScreen(link.slice(APP_LINK.length));
    return;
  }
  Linking.openURL(link).catch((failure: unknown) => errorReporter.captureException(failure));
}

/** Returns a navigation state that contains the screen with this path. Returns undefined if there is no such screen. */
export function getStateFromScreenPath(path: string) {
  // React Navigation puts the path into the browser's address bar. Without a slash at its start, the browser would
  // append it to the current address.
  const pathWithSlash = `/${path.replace(/^\/+/, '')}`;
  return getStateFromScreenAddress(pathWithSlash, pathConfig);
}

function getActionFromPath(path: string): NavigationAction | undefined {
  const state = getStateFromScreenPath(path);
  return state && getActionFromState(state, pathConfig);
}

/** Opens the screen with this path. If the screen is open already, the app goes back to it. */
export function openScreen(path: string): void {
  const action = getActionFromPath(path);
  const { name, params } = (action?.payload ?? {}) as { name?: string; params?: TabTarget };
  const isInTab = name === MAIN;
  if (isInTab && params) openTab(params);
  else if (action) navigationDispatch(action);
}

type Screen = { name: string; params?: object };

const getPostId = (screen?: Screen) =>
  Number((screen?.params as Partial<CommunityDetailParams> | undefined)?.contentId);

/** True if the user has begun to fill in the form that creates or changes a cafe. */
const isCafeFormInUse = () =>
  getOpenScreens().some(({ state }) =>
    state?.routes.some((route) => route.name === CAFE_CREATE && hasUnsavedInput(route)),
  );

/**
 * Normally `openScreenAbove` opens a new screen above the others. This returns true for the exceptions: the app has to
 * go back to the screen that is open already.
 */
function mustGoBackToOpenScreen(screen: Screen): boolean {
  switch (screen.name) {
    case MAIN:
      return true; // The tabs are always open.
    case KAVRIN_RUN:
      // On phones the open roulette moves above the other screens. A browser can't change the order of its history.
      return isWeb;
    case CAFE:
      // The store has room for one cafe form. When the app goes back, the form asks the user before it closes.
      return isCafeFormInUse();
    case COMMUNITY_DETAIL:
      // The link leads to the post that the user is reading.
      return getPostId(screen) === getPostId(getOpenScreens().at(-1));
    default:
      return false;
  }
}

/**
 * Opens the screen with this path above the open ones, so that the user can go back to the screen with the link. Pushes
 * use this, and links in posts and hosted pages. If the link opens the login, the login also returns to that screen.
 */
export function openScreenAbove(path: string): void {
  const screen = getStateFromScreenPath(path)?.routes[0];
  if (!screen) return;
  const { name, params } = screen;
  const separator = path.includes('?') ? '&' : '?';
  if (mustGoBackToOpenScreen(screen)) openScreen(path);
  else if (name === COMMUNITY_WRITE) openEditor(name, params);
  else if (name === AUTH) openScreen(`${path}${separator}routeName=${RETURN_TO_OPENER}`);
  else navigationDispatch({ ...getActionFromPath(path)!, type: 'PUSH' });
}

/** Parameters that say which car, post or page a screen shows. All other parameters only say how to show it. */
const CONTENT_PARAMS = [
  'id',
  'firstCompareId',
  'secondCompareId',
  'contentId',
  'gradeId',
  'idCarBrand',
  'forumId',
  'eventId',
  'eventKey',
  'url',
];

/**
 * True if `newScreen` is for another car, post or page than `openedScreen`. Ignores parameters that `newScreen` lacks.
 */
function hasOtherContent(openedScreen: Screen, newScreen: Screen): boolean {
  const shownParams = locateFocusedScreen(openedScreen).params;
  const newParams = locateFocusedScreen(newScreen).params;
  return CONTENT_PARAMS.some(
    (name) => name in newParams && String(newParams[name]) !== String(shownParams[name]),
  );
}

/**
 * To show `newScreen`, the app could go back to the first of `openedScreens` and close all screens above it. Returns
 * true if the user would lose a screen with another car, post or page in this way.
 */
export function wouldCloseOtherContent(newScreen: Screen, openedScreens: readonly Screen[]): boolean {
  const [targetScreen, ...screensAbove] = openedScreens;
  return (
    hasOtherContent(targetScreen!, newScreen) ||
    // Either of two different screens can have parameters that the other one lacks, so compare both ways.
    screensAbove.some((above) => hasOtherContent(above, newScreen) || hasOtherContent(newScreen, above))
  );
}

/**
 * True if `screen` is another screen than the focused one, or the same screen with other content. While the login is
 * focused, this compares with the screen below the login, which has opened it.
 */
export function differsFromFocusedScreen(screen: Screen): boolean {
  const isLogin = (name: string) => name === AUTH || name === GUEST;
  const focusedRoute = getRootState()?.routes.findLast(({ name }) => name === screen.name || !isLogin(name));
  if (!focusedRoute) return false;
  const isOtherScreen =
    locateFocusedScreen(focusedRoute).names.join() !== locateFocusedScreen(screen).names.join();
  return isOtherScreen || hasOtherContent(focusedRoute, screen);
}

/**
 * Returns the path of the screen that has this address on the mobile website, such as "/home" for
 * "https://m.example.kr/home". Returns undefined for all other addresses.
 */
export function getScreenPath(webAddress: string): string | undefined {
  const website = [MOBILE_WEB_URL.pro, MOBILE_WEB_URL.dev]
    .flatMap((url) => [url, url.replace('https://', 'http://')])
    .find((url) => webAddress.startsWith(`${url}/`));
  if (!website) return undefined;
  // The start page of the website, "/", is the home screen.
  const path = webAddress.slice(website.length).replace(/^\/(?=$|[?#])/, '/home');
  return getStateFromScreenPath(path) ? path : undefined;
}
