import { StackActions, type NavigationAction, type NavigationState } from '@react-navigation/native';

import { leaveWithoutConfirm } from './leaveGuard';
import { getRootState, navigationDispatch, routeActions } from './navigation';
import { MAIN } from './routeNames';
import type { ParamsArgument, RouteName } from './routeParams';

/**
 * When a request has ended, the screen that sent it often closes or opens another one. But the user may have closed
 * that screen already, or a push may have opened another screen above it. So these functions first look for that
 * screen. `isSender` returns true for the route of the screen that sent the request.
 */

type Route = NavigationState['routes'][number];

/** True if another screen is focused than the one that sent the request. */
export function hasLeftSendingScreen(isSender: (route: Route) => boolean): boolean {
  const focusedRoute = getRootState()?.routes.at(-1);
  return focusedRoute !== undefined && !isSender(focusedRoute);
}

/**
 * Finds the screen that sent a request, also if other screens cover it. Returns functions that close or replace exactly
 * this screen, or undefined if it is closed already.
 */
export function findSendingScreen(isSender: (route: Route) => boolean) {
  const stack = getRootState();
  const index = stack?.routes.findLastIndex(isSender) ?? -1;
  const screenKey = stack?.routes[index]?.key;
  if (!stack || !screenKey) return undefined;
  const dispatch = (action: NavigationAction) =>
    navigationDispatch({ ...action, source: screenKey, target: stack.key });
  const dispatchWithoutConfirm = (action: NavigationAction) => leaveWithoutConfirm(() => dispatch(action));
  // If a link has opened the app on this screen, there is no screen below it. Then the home replaces it.
  const closeAction = index > 0 ? StackActions.pop() : routeActions.replace(MAIN);
  return {
    /** Opens another screen in place of this one, without a question. */
    replaceWith: <Name extends RouteName>(name: Name, ...params: ParamsArgument<Name>) =>
      dispatchWithoutConfirm(routeActions.replace(name, ...params)),
    /** Closes the screen. If the screen has unsaved input, it asks the user first, and may stay open. */
    leave: () => dispatch(closeAction),
    /** Closes the screen without a question. */
    close: () => dispatchWithoutConfirm(closeAction),
  };
}
