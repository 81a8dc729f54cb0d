import {
  CommonActions,
  createNavigationContainerRef,
  StackActions,
  type NavigationAction,
  type NavigationState,
  type PartialState,
} from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';
import { shallowEqual } from 'react-redux';

import { maskSecrets } from '@/core/errors/maskSecrets';
import { getStore } from '@/core/state/store';
import { errorReporter } from '@/platform/errorReporter';

import { setNavigationCrumbs, type ActiveRoute, type NavigationCrumb } from './breadCrumbsSlice';
import * as routes from './routeNames';
import type { LoginParams, ParamsArgument, RouteName } from './routeParams';

type Params = object | undefined;
/** A screen that is open, or is to be: then it gets its key. */
export type OpenRoute = {
  key?: string;
  name: string;
  params?: Params;
  state?: { routes: OpenRoutes; index?: number; routeNames?: string[] };
};
export type OpenRoutes = readonly OpenRoute[];
type ByRoute<Result> = <Name extends RouteName>(name: Name, ...params: ParamsArgument<Name>) => Result;
export type Navigate = ByRoute<void>;

/** React Navigation's action creators take any name. These take only the app's routes. */
export const routeActions: Record<'navigate' | 'push' | 'replace' | 'popTo', ByRoute<NavigationAction>> = {
  navigate: (name: string, params?: Params) => CommonActions.navigate(name, params),
  push: (name: string, params?: Params) => StackActions.push(name, params),
  replace: (name: string, params?: Params) => StackActions.replace(name, params),
  popTo: (name: string, params?: Params) => StackActions.popTo(name, params),
};

/** The one navigation container. Code that is no screen reaches it here. */
export const navigationRef = createNavigationContainerRef<Record<string, Params>>();
export const isReadyRef = { current: false };

/** Performs the call, or once more after a second when the container is not ready yet. */
function whenReady(perform: () => void): void {
  if (isReadyRef.current && navigationRef.current) {
    perform();
    return;
  }
  setTimeout(() => {
    if (navigationRef.current) perform();
  }, 1000);
}

/** The one door for routes that are named from outside: by a hosted page, a push or the server. */
export function navigateUnchecked(name: string, params?: Params): void {
  if (!isReadyRef.current || !navigationRef.current) {
    errorReporter.captureMessage('navigation object not initialized now?', {
      'isReadyRef.current': isReadyRef.current,
      'navigationRef.current': String(navigationRef.current),
      routeName: name,
      params: maskSecrets(params),
    });
  }
  whenReady(() => navigationRef.dispatch(CommonActions.navigate(name, params)));
}

export const navigate: Navigate = navigateUnchecked;

export const push: Navigate = (name, ...params) => navigationDispatch(routeActions.push(name, ...params));

export function navigationDispatch(action: NavigationAction): void {
  whenReady(() => navigationRef.dispatch(action));
}

/** `push` for a tap: the second one of a double tap finds the screen in front. */
export const pushOnce: Navigate = (name, ...params) => {
  const front = getOpenScreens().at(-1);
  if (front?.name !== name || !shallowEqual(front.params, params[0])) push(name, ...params);
};

export function navigateGoBack(): void {
  if (navigationRef.current?.canGoBack()) navigationRef.current.goBack();
}

export function getRootState(): NavigationState | undefined {
  const root = navigationRef.current?.getRootState();
  if (!root) return undefined;
  // A nested stack that was set, and has yet to render, tells nothing of itself.
  const set = navigationRef.current?.getState()?.routes;
  const routes = root.routes.map((route) => {
    const state = route.state ?? set?.find(({ key }) => key === route.key)?.state;
    return state === route.state ? route : { ...route, state };
  });
  return { ...root, routes };
}

export const getOpenScreens = (): OpenRoutes => getRootState()?.routes ?? [];

/** Puts these screens in place of all that are open, or the home where there are none. */
export function setOpenScreens(screens: OpenRoutes): void {
  const root = getRootState();
  if (!root) return;
  const open = screens.length > 0 ? screens : [{ name: routes.MAIN }];
  const next = { ...root, routes: open, index: open.length - 1 } as NavigationState;
  navigationDispatch({ ...CommonActions.reset(next), target: root.key });
}

/** Whether the root stack holds the route besides the screen with this key. */
export const isOpenElsewhere = (name: RouteName, key: string) =>
  Boolean(getRootState()?.routes.some((route) => route.name === name && route.key !== key));

const getCrumbs = () => getStore().getState().breadCrumbs.navigation;

export const getLastRootState = (): NavigationCrumb | null => getCrumbs().at(-1) ?? null;

/** Notes where the user has come. A stack that is open already announces each of its new screens twice. */
export function addNavigationCrumb(route: ActiveRoute): void {
  const last = getLastRootState();
  if (last?.key === route.key && last.params === route.params) return;
  getStore().dispatch(setNavigationCrumbs(route));
}

/** Where the user is, as crash reports tell it. */
export function describeLastScreen(): Record<string, unknown> | undefined {
  const crumb = getLastRootState();
  if (!crumb) return undefined;
  return {
    '1. Screen Name': crumb.name,
    '2. Navigation Params': maskSecrets(crumb.params),
    '3. Navigation Type': crumb.type,
  };
}

/** The screen that was shown just before the newest visit of the given route. */
export function getRightBeforeRootState(name: string): NavigationCrumb | { name: 'NOTHING' } {
  const crumbs = getCrumbs();
  const position = crumbs.findLastIndex((crumb) => crumb.name === name);
  return crumbs[position - 1] ?? { name: 'NOTHING' };
}

export const navigationService = {
  navigate,
  goBack: navigateGoBack,
  dispatch: navigationDispatch,
  push,
  getLastRootState,
};

type AnyState = NavigationState | PartialState<NavigationState>;

/** The deepest active route of a navigation state. */
export function getActiveRouteData(state: AnyState): ActiveRoute {
  const route = state.routes[state.index ?? state.routes.length - 1]!;
  if (route.state) return getActiveRouteData(route.state);
  const { key = '', name, params, path } = route;
  return { key, name, ...(params && { params }), ...(path && { path }) };
}

/** The analytics name of the deepest active route. */
export const getActiveRouteName = (state: AnyState | undefined): string | undefined =>
  state && routes.SCREEN_NAME[getActiveRouteData(state).name];

/** The hardware back key: one step back, else out of the app, else home. */
export function useBackButtonHandler(
  containerRef: typeof navigationRef,
  canExit: (screenName: string | undefined) => boolean,
): void {
  const goBack = useEffectEvent(() => {
    const container = containerRef.current;
    if (!container) return false;
    if (container.canGoBack()) container.goBack();
    else if (canExit(getActiveRouteName(container.getRootState()))) BackHandler.exitApp();
    else container.dispatch(routeActions.replace(routes.MAIN));
    return true;
  });

  useEffect(() => {
    const listener = BackHandler.addEventListener('hardwareBackPress', () => goBack());
    return () => listener.remove();
  }, []);
}

/** The one gate through which every feature sends a signed-out user to sign in. */
export function navigateToLogin(
  open: Navigate,
  isSocialLogin: boolean | undefined,
  params: LoginParams,
): void {
  if (isSocialLogin) {
    open(routes.AUTH, { screen: routes.LOGIN, params });
    return;
  }
  if (params.from === 'signup') open(routes.TAB_MY_PAGE);
  open(routes.AUTH, { screen: routes.EMAIL_LOGIN, params });
}

/** The `routeName` of a login that leads back to the screen that opened it, which waits behind it as it was left. */
export const OPENER = 'opener';

/** The gate as the service has set it up. The parameters tell where to return after the login. */
export function openLogin(params: LoginParams, open: Navigate = navigate): void {
  const { variable } = getStore().getState().orvik;
  navigateToLogin(open, variable.myPage?.socialLogin?.enabled, params);
}
