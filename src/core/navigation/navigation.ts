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

/**
 * Navigation for code outside of components: sagas, hosted pages, pushes, links. The functions use the app's only
 * navigation container. Components can use them as well, or `useScreenNavigation`.
 */

type Params = object | undefined;
/** The route of a screen. It has no key until the screen is open. */
export type OpenRoute = {
  key?: string;
  name: string;
  params?: Params;
  state?: { routes: OpenRoutes; index?: number; routeNames?: string[] };
};
export type OpenRoutes = readonly OpenRoute[];
/** A function that takes the name of a route, and the parameters that this route needs. */
type RouteFunction<Result> = <Name extends RouteName>(name: Name, ...params: ParamsArgument<Name>) => Result;
export type Navigate = RouteFunction<void>;

/** React Navigation's action creators, but they accept only the app's routes with the right parameters. */
export const routeActions: Record<
  'navigate' | 'push' | 'replace' | 'popTo',
  RouteFunction<NavigationAction>
> = {
  navigate: (name: string, params?: Params) => CommonActions.navigate(name, params),
  push: (name: string, params?: Params) => StackActions.push(name, params),
  replace: (name: string, params?: Params) => StackActions.replace(name, params),
  popTo: (name: string, params?: Params) => StackActions.popTo(name, params),
};

/** The navigation container, which holds all open screens. */
export const navigationRef = createNavigationContainerRef<Record<string, Params>>();
export const isReadyRef = { current: false };

/** Calls `run` at once if the navigation container is ready. If not, tries once more after a second. */
function runNowOrInOneSecond(run: () => void): void {
  if (isReadyRef.current && navigationRef.current) {
    run();
    return;
  }
  setTimeout(() => {
    // If there is still no container, `run` is never called.
    if (navigationRef.current) run();
  }, 1000);
}

/** Like `navigate`, but accepts any name and parameters. For routes that a hosted page or the server has named. */
export function navigateUnchecked(name: string, params?: Params): void {
  if (!isReadyRef.current || !navigationRef.current) {
    errorReporter.captureMessage('navigation object not initialized now?', {
      'isReadyRef.current': isReadyRef.current,
      'navigationRef.current': String(navigationRef.current),
      routeName: name,
      params: maskSecrets(params),
    });
  }
  runNowOrInOneSecond(() => navigationRef.dispatch(CommonActions.navigate(name, params)));
}

export const navigate: Navigate = navigateUnchecked;

export const push: Navigate = (name, ...params) => navigationDispatch(routeActions.push(name, ...params));

export function navigationDispatch(action: NavigationAction): void {
  runNowOrInOneSecond(() => navigationRef.dispatch(action));
}

/** Like `push`, but does nothing if the same screen is focused already. So a double tap opens it only once. */
export const pushUnlessFocused: Navigate = (name, ...params) => {
  const focusedScreen = getOpenScreens().at(-1);
  const isFocusedAlready = focusedScreen?.name === name && shallowEqual(focusedScreen.params, params[0]);
  if (!isFocusedAlready) push(name, ...params);
};

export function navigateGoBack(): void {
  if (navigationRef.current?.canGoBack()) navigationRef.current.goBack();
}

/** Returns the state of the root stack. Its routes are the open screens, with the focused one last. */
export function getRootState(): NavigationState | undefined {
  const root = navigationRef.current?.getRootState();
  if (!root) return undefined;
  // In `root`, a nested stack has no state before it has rendered. `getState` returns that state already.
  const routesWithNewStacks = navigationRef.current?.getState()?.routes;
  const routes = root.routes.map((route) => {
    if (route.state) return route;
    const state = routesWithNewStacks?.find(({ key }) => key === route.key)?.state;
    return state ? { ...route, state } : route;
  });
  return { ...root, routes };
}

export const getOpenScreens = (): OpenRoutes => getRootState()?.routes ?? [];

/** Replaces all open screens by the given ones. If the list is empty, the home opens. */
export function setOpenScreens(screens: OpenRoutes): void {
  const root = getRootState();
  if (!root) return;
  const newRoutes = screens.length > 0 ? screens : [{ name: routes.MAIN }];
  const newState = { ...root, routes: newRoutes, index: newRoutes.length - 1 } as NavigationState;
  navigationDispatch({ ...CommonActions.reset(newState), target: root.key });
}

/** True if another screen with this name is open, besides the one with the given key. */
export const isOpenElsewhere = (name: RouteName, key: string) =>
  Boolean(getRootState()?.routes.some((route) => route.name === name && route.key !== key));

const getCrumbs = () => getStore().getState().breadCrumbs.navigation;

export const getLastRootState = (): NavigationCrumb | null => getCrumbs().at(-1) ?? null;

/** Adds a newly focused screen to the slice `breadCrumbs`. */
export function addNavigationCrumb(route: ActiveRoute): void {
  const last = getLastRootState();
  // Stacks may report the same screen twice.
  const isAddedAlready = last?.key === route.key && last.params === route.params;
  if (isAddedAlready) return;
  getStore().dispatch(setNavigationCrumbs(route));
}

/** Describes the current screen for crash reports. */
export function describeCurrentScreen(): Record<string, unknown> | undefined {
  const crumb = getLastRootState();
  if (!crumb) return undefined;
  return {
    '1. Screen Name': crumb.name,
    '2. Navigation Params': maskSecrets(crumb.params),
    '3. Navigation Type': crumb.type,
  };
}

/** Returns the screen that was shown before the last visit to the given route. */
export function getRightBeforeRootState(name: string): NavigationCrumb | { name: 'NOTHING' } {
  const crumbs = getCrumbs();
  const lastVisitIndex = crumbs.findLastIndex((crumb) => crumb.name === name);
  return crumbs[lastVisitIndex - 1] ?? { name: 'NOTHING' };
}

export const navigationService = {
  navigate,
  goBack: navigateGoBack,
  dispatch: navigationDispatch,
  push,
  getLastRootState,
};

type AnyState = NavigationState | PartialState<NavigationState>;

/** Returns the route of the focused screen. If that route is a nested navigator, returns its focused screen instead. */
export function getActiveRouteData(state: AnyState): ActiveRoute {
  const route = state.routes[state.index ?? state.routes.length - 1]!;
  if (route.state) return getActiveRouteData(route.state);
  const { key = '', name, params, path } = route;
  return { key, name, ...(params && { params }), ...(path && { path }) };
}

/** Returns the analytics name of the focused screen. */
export const getActiveRouteName = (state: AnyState | undefined): string | undefined =>
  state && routes.SCREEN_NAME[getActiveRouteData(state).name];

/** Handles Android's back key. On the first screen, it closes the app if `canExit` allows that for this screen. */
export function useBackButtonHandler(
  containerRef: typeof navigationRef,
  canExit: (screenName: string | undefined) => boolean,
): void {
  const goBack = useEffectEvent(() => {
    const container = containerRef.current;
    if (!container) return false;
    if (container.canGoBack()) {
      container.goBack();
      return true;
    }
    const screenName = getActiveRouteName(container.getRootState());
    if (canExit(screenName)) BackHandler.exitApp();
    else container.dispatch(routeActions.replace(routes.MAIN));
    return true;
  });

  useEffect(() => {
    const listener = BackHandler.addEventListener('hardwareBackPress', () => goBack());
    return () => listener.remove();
  }, []);
}

/** Opens the login with Kakao and Apple, or the login with email and password. */
export function navigateToLogin(
  open: Navigate,
  isSocialLogin: boolean | undefined,
  params: LoginParams,
): void {
  if (isSocialLogin) {
    open(routes.AUTH, { screen: routes.LOGIN, params });
    return;
  }
  // After a sign-up, first open "my page", so that it is below the login.
  if (params.from === 'signup') open(routes.TAB_MY_PAGE);
  open(routes.AUTH, { screen: routes.EMAIL_LOGIN, params });
}

/** Pass this to the login as `routeName` if the user should return to the current screen after the login. */
export const RETURN_TO_OPENER = 'opener';

/** Opens the login. A remote variable decides whether that is the login with Kakao and Apple. */
export function openLogin(params: LoginParams, open: Navigate = navigate): void {
  const { variable } = getStore().getState().orvik;
  const isSocialLogin = variable.myPage?.socialLogin?.enabled;
  navigateToLogin(open, isSocialLogin, params);
}
