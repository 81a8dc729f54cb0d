import { StackActions, type NavigationAction, type NavigationState } from '@react-navigation/native';

import { leaveWithoutConfirm } from './leaveGuard';
import { getRootState, navigationDispatch, routeActions } from './navigation';
import { MAIN } from './routeNames';
import type { ParamsArgument, RouteName } from './routeParams';

/**
 * After a request, the screen that sent it often has to close. But the user may have closed that screen already, or
 * opened another one above it. So these functions first search the open screens for it. `isSender` returns true for its
 * route.
 */

type Route = NavigationState['routes'][number];

/** True if the screen that sent the request is no longer focused. */
export function hasLeftSendingScreen(isSender: (route: Route) => boolean): boolean {
  const focusedRoute = getRootState()?.routes.at(-1);
  return focusedRoute !== undefined && !isSender(focusedRoute);
}

/** Finds the screen that sent a request, and returns functions to close or replace it. Undefined if it is closed. */
export function findSendingScreen(isSender: (route: Route) => boolean) {
  const stack = getRootState();
  const index = stack?.routes.findLastIndex(isSender) ?? -1;
  const screenKey = stack?.routes[index]?.key;
  if (!stack || !screenKey) return undefined;
  // With `source`, the action closes or replaces exactly this screen, also if other screens cover it.
  const dispatch = (action: NavigationAction) =>
    navigationDispatch({ ...action, source: screenKey, target: stack.key });
  const dispatchWithoutConfirm = (action: NavigationAction) => leaveWithoutConfirm(() => dispatch(action));
  // A link may have opened the app on this screen. No other screen is below it then, so the home replaces it.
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
