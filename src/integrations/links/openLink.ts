import { getActionFromState, type NavigationAction } from '@react-navigation/native';
import { Linking } from 'react-native';

import { MOBILE_WEB_URL } from '@/core/config/environment';
import { isWeb } from '@/core/config/platformFlags';
import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getOpenScreens, getRootState, navigationDispatch, OPENER } from '@/core/navigation/navigation';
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
import { locate, readScreenAddress } from './screenAddress';

/**
 * Opens a link outside the app. The phone's system hands links of the app's own scheme back to the
 * running app; a browser knows no such scheme, so there the app opens their screen itself.
 */
export function openLink(link: string): void {
  if (!link) return;
  if (isWeb && link.startsWith(APP_LINK)) {
    openScreen(link.slice(APP_LINK.length));
    return;
  }
  Linking.openURL(link).catch((failure: unknown) => errorReporter.captureException(failure));
}

// The browser shows the path as it stands: without a slash it would follow the address of the screen before.
export const readPath = (path: string) => readScreenAddress(`/${path.replace(/^\/+/, '')}`, pathConfig);

function readAction(path: string): NavigationAction | undefined {
  const state = readPath(path);
  return state && getActionFromState(state, pathConfig);
}

/** Opens the screen that has this path, if there is one. */
export function openScreen(path: string): void {
  const action = readAction(path);
  const { name, params } = (action?.payload ?? {}) as { name?: string; params?: TabTarget };
  if (name === MAIN && params) openTab(params);
  else if (action) navigationDispatch(action);
}

type Screen = { name: string; params?: object };

const getPostId = (screen?: Screen) =>
  Number((screen?.params as Partial<CommunityDetailParams> | undefined)?.contentId);

/** The store has room for the text of one such form, and the cafe above may be changed, too. */
const isCafeFormBegun = () =>
  getOpenScreens().some(({ state }) =>
    state?.routes.some((route) => route.name === CAFE_CREATE && hasUnsavedInput(route)),
  );

/**
 * The tabs close what is open, a begun form of a cafe asks first, and the post or the thread in front gets no copy. The one
 * roulette moves above what is open on phones alone: a browser's history has no such step.
 */
const goesBack = (screen: Screen) =>
  screen.name === MAIN ||
  (isWeb && screen.name === KAVRIN_RUN) ||
  (screen.name === CAFE && isCafeFormBegun()) ||
  (screen.name === COMMUNITY_DETAIL && getPostId(screen) === getPostId(getOpenScreens().at(-1)));

/** The same for a push, or a link in a hosted page or a post. What is open stays beneath, and a login leads back to it. */
export function openScreenAbove(path: string): void {
  const screen = readPath(path)?.routes[0];
  if (!screen) return;
  const { name, params } = screen;
  if (goesBack(screen)) openScreen(path);
  else if (name === COMMUNITY_WRITE) openEditor(name, params);
  else if (name === AUTH) openScreen(`${path}${path.includes('?') ? '&' : '?'}routeName=${OPENER}`);
  else navigationDispatch({ ...readAction(path)!, type: 'PUSH' });
}

/** What tells two screens of a kind apart. All else in an address says how to show the screen. */
const SUBJECT = [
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

/** Whether the screen's address names another car, post or page than the open one shows. */
function isAboutOther(open: Screen, screen: Screen): boolean {
  const [here, there] = [locate(open).params, locate(screen).params];
  return SUBJECT.some((name) => name in there && String(there[name]) !== String(here[name]));
}

/** Whether going back to the open screen, to show this there, would close a page about something else. */
export const wouldCloseOtherContent = (screen: Screen, [open, ...above]: readonly Screen[]) =>
  isAboutOther(open!, screen) || above.some((one) => isAboutOther(one, screen) || isAboutOther(screen, one));

/** Whether the screen in front is another one, or about something else. A login may be asked for by the screen beneath. */
export function isOtherThanFront(screen: Screen): boolean {
  const front = getRootState()?.routes.findLast(
    ({ name }) => name === screen.name || (name !== AUTH && name !== GUEST),
  );
  if (!front) return false;
  return locate(front).names.join() !== locate(screen).names.join() || isAboutOther(front, screen);
}

/** The path of a screen whose address on the mobile web this is. A host that only begins like it is another site. */
export function screenPathOf(address: string): string | undefined {
  const site = [MOBILE_WEB_URL.pro, MOBILE_WEB_URL.dev]
    .flatMap((own) => [own, own.replace('https://', 'http://')])
    .find((own) => address.startsWith(`${own}/`));
  // The front of the mobile web is the home.
  const path = site && address.slice(site.length).replace(/^\/(?=$|[?#])/, '/home');
  return path && readPath(path) ? path : undefined;
}
