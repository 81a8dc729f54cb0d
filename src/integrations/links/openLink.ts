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
import { getStateFromScreenAddress, findFocusedScreen } from './screenAddress';

/** Opens any link: a web page, another app, or a screen of this app. */
export function openLink(link: string): void {
  if (!link) return;
  // On phones, the operating system sends a link to a screen back to this app. Browsers can't do that.
  if (isWeb && link.startsWith(APP_LINK)) return openScreen(link.slice(APP_LINK.length));
  Linking.openURL(link).catch((failure: unknown) => errorReporter.captureException(failure));
}

/** Returns a navigation state with the screen that has this path, such as "car/12". Undefined if there is none. */
export function getStateFromScreenPath(path: string) {
  // React Navigation shows the path in the browser's address bar. Without a slash at the start, the browser would
  // append the path to the current address.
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

/** True if the app must go back to the open screen of this kind, instead of opening a second one on top. */
function mustReuseOpenScreen(screen: Screen): boolean {
  switch (screen.name) {
    case MAIN:
      return true; // The tabs are always open.
    case KAVRIN_RUN:
      // On phones, the open roulette moves to the top. In browsers it can't, because their history has a fixed order.
      return isWeb;
    case CAFE:
      // A second form for a cafe would overwrite the first one in the store. If the user has typed something,
      // go back, so that the form asks whether to leave it.
      return isCafeFormInUse();
    case COMMUNITY_DETAIL:
      // True if the user is already reading the linked post.
      return getPostId(screen) === getPostId(getOpenScreens().at(-1));
    default:
      return false;
  }
}

/** Opens the screen that a link leads to, on top of the current screen. */
export function openScreenAbove(path: string): void {
  const screen = getStateFromScreenPath(path)?.routes[0];
  if (!screen) return;
  const { name, params } = screen;
  if (mustReuseOpenScreen(screen)) return openScreen(path);
  if (name === COMMUNITY_WRITE) return openEditor(name, params);
  if (name === AUTH) {
    // After the login, return to the screen that contains the link.
    const separator = path.includes('?') ? '&' : '?';
    return openScreen(`${path}${separator}routeName=${RETURN_TO_OPENER}`);
  }
  navigationDispatch({ ...getActionFromPath(path)!, type: 'PUSH' });
}

/** The names of the parameters that say which car, post or page a screen shows. */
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

/** True if `newScreen` would show another car, post or page than `openedScreen` does. */
function wouldShowOtherContent(openedScreen: Screen, newScreen: Screen): boolean {
  const shownParams = findFocusedScreen(openedScreen).params;
  const newParams = findFocusedScreen(newScreen).params;
  // Compare only the parameters that `newScreen` has.
  return CONTENT_PARAMS.some(
    (name) => name in newParams && String(newParams[name]) !== String(shownParams[name]),
  );
}

/**
 * Call this before the app goes back to an open screen to show `newScreen` there. `openedScreens` are this open
 * screen and all screens above it, which would close. True if one of them shows another car, post or page than
 * `newScreen`.
 */
export function wouldCloseOtherContent(newScreen: Screen, openedScreens: readonly Screen[]): boolean {
  const [reusedScreen, ...closedScreens] = openedScreens;
  if (wouldShowOtherContent(reusedScreen!, newScreen)) return true;
  // `wouldShowOtherContent` only compares the parameters of its second screen. The closed screens may be of
  // another kind and have other parameters. So compare in both directions.
  return closedScreens.some(
    (closedScreen) =>
      wouldShowOtherContent(closedScreen, newScreen) || wouldShowOtherContent(newScreen, closedScreen),
  );
}

/** True if `screen` is another screen than the focused one, or the same screen with other content. */
export function differsFromFocusedScreen(screen: Screen): boolean {
  const isLogin = (name: string) => name === AUTH || name === GUEST;
  // If the login is open, ignore it and compare with the screen below it, unless `screen` is the login itself.
  const focusedRoute = getRootState()?.routes.findLast(({ name }) => name === screen.name || !isLogin(name));
  if (!focusedRoute) return false;
  const isOtherScreen =
    findFocusedScreen(focusedRoute).names.join() !== findFocusedScreen(screen).names.join();
  return isOtherScreen || wouldShowOtherContent(focusedRoute, screen);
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
