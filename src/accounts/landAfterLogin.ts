import { StackActions, type NavigationState, type PartialState } from '@react-navigation/native';

import { getHost } from '@/core/config/environment';
import { getRootState, navigate, navigateUnchecked, navigationDispatch } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import type { LoginParams, WebRouteParams } from '@/core/navigation/routeParams';
import { PAGE_RETURNS, type PageReturn } from '@/integrations/pages/login';
import { getSellMyCarRoute } from '@/integrations/pages/sellMyCar';

import { getGateParams, listSignInScreens, splitRootStack } from './signInStacks';

/**
 * Where a member goes whose login gate has named no route: to the home tab, or by way of it back to
 * the screen that opened the login landing.
 */
export type Landing = 'home' | 'screenBefore';

type Target = [name: string, params?: object];
type AnyState = NavigationState | PartialState<NavigationState>;

const isRootRoute = (name: string) => getRootState()?.routeNames.includes(name);

function popRootStack(count: number): void {
  if (count > 0) navigationDispatch({ ...StackActions.pop(count), target: getRootState()?.key });
}

/** The target takes the place of all sign-in screens, so that going back never leads to them. */
function replaceLogin(...target: Target): void {
  popRootStack(splitRootStack().signIn.length - 1);
  navigationDispatch({ ...StackActions.replace(...target), target: getRootState()?.key });
}

/** Goes back to the last screen behind the login, or to the first. After a link or a 401 there may be none. */
function closeLogin({ toFirst = false } = {}): void {
  const { behind, signIn } = splitRootStack();
  if (behind.length === 0) replaceLogin(routes.MAIN);
  else popRootStack(signIn.length + (toFirst ? behind.length - 1 : 0));
}

/** A screen that still waits behind the login is not opened a second time: it alone has its parameters. */
function returnOrOpen(name: string): void {
  if (splitRootStack().behind.at(-1)?.name === name) closeLogin();
  else replaceLogin(name);
}

/** Leaves the sign-in screens for the home tab. With a `from` the tab also goes back to its first screen. */
export function openHome(from?: string): void {
  const params = from && { screen: routes.RECOMMEND, params: { from } };
  const home: Target = [routes.MAIN, { screen: routes.TAB_RECOMMEND, ...(params && { params }) }];
  if (splitRootStack().behind.some(({ name }) => name === routes.MAIN)) navigateUnchecked(...home);
  else replaceLogin(...home);
}

type ReturnHandler = (gateParams: LoginParams, accessToken: string) => void;

const PAGE_HANDLERS: Record<PageReturn, ReturnHandler> = {
  [PAGE_RETURNS.floodCar]: (_, accessToken) => {
    closeLogin({ toFirst: true });
    const url = `${getHost()}/ads/flood-car-request?isInApp=true&token=${accessToken}`;
    navigate(routes.WEB, { title: '카브린 침수차 지원금', url });
  },
  [PAGE_RETURNS.sellMyCar]: () => {
    const form = getSellMyCarRoute();
    const asker = splitRootStack().behind.at(-1)?.params as WebRouteParams | undefined;
    closeLogin();
    // Opened again, the form would stand twice in a browser's history.
    if (asker?.url !== form.url) navigate(routes.WEB, form);
  },
  [PAGE_RETURNS.autoCashback]: (gateParams) => {
    closeLogin();
    navigate(routes.AUTO_CASHBACK_CONSULTING, gateParams);
  },
};

/** The values of `routeName` that mean more than "go on to this route". */
const RETURN_HANDLERS = new Map<string, ReturnHandler>([
  [routes.ESTIMATE_LIST, () => replaceLogin(routes.USER, { screen: routes.ESTIMATE_LIST })],
  [routes.CAR_MATCH, () => closeLogin()],
  [routes.COMMUNITY_DETAIL, () => closeLogin()],
  ...Object.entries(PAGE_HANDLERS),
]);

/** How the front screen of a stack is reached from the root, through the navigators that hold it. */
function findFront({ routes: open, index = open.length - 1 }: AnyState): Target | undefined {
  const front = open[index];
  if (!front?.state) return front && [front.name, front.params];
  const [screen, params] = findFront(front.state) ?? [];
  return [front.name, { screen, params }];
}

/** Leaves the sign-in screens for the place that the user was on the way to. */
export function landAfterLogin(landing: Landing, accessToken: string): void {
  // The answer to a second press, or one that comes after the user has left, moves nobody.
  if (splitRootStack().signIn.length === 0) return;
  const gateParams = getGateParams();
  const { routeName } = gateParams;
  if (routeName) {
    const handler = RETURN_HANDLERS.get(routeName);
    if (handler) handler(gateParams, accessToken);
    else if (isRootRoute(routeName)) returnOrOpen(routeName);
    // `OPENER`, or the own key of an event page.
    else closeLogin();
  } else if (landing === 'home') openHome();
  else {
    const hasLanding = listSignInScreens().some(({ name }) => name === routes.LOGIN);
    const screenBefore = hasLanding && findFront({ routes: splitRootStack().behind } as AnyState);
    openHome('login_user');
    if (screenBefore) setTimeout(() => navigateUnchecked(...screenBefore), 10);
  }
}
