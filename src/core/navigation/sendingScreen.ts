import { StackActions, type NavigationAction, type NavigationState } from '@react-navigation/native';

import { leaveWithoutConfirm } from './leaveGuard';
import { getRootState, navigationDispatch, routeActions } from './navigation';
import { MAIN } from './routeNames';
import type { ParamsArgument, RouteName } from './routeParams';

/**
 * For what happens after a request has ended. Meanwhile the user may have closed the screen that sent it, or a push may
 * have opened another screen above it. `isSender` recognises that screen by its route.
 */

type Route = NavigationState['routes'][number];

/** True if another screen is focused than the one that sent the request. */
export function hasLeftScreen(isSender: (route: Route) => boolean): boolean {
  const focusedRoute = getRootState()?.routes.at(-1);
  return focusedRoute !== undefined && !isSender(focusedRoute);
}

/** Finds the screen that sent the request, also if it is covered. Undefined if it is closed. */
export function findSendingScreen(isSender: (route: Route) => boolean) {
  const stack = getRootState();
  const index = stack?.routes.findLastIndex(isSender) ?? -1;
  const source = stack?.routes[index]?.key;
  if (!stack || !source) return undefined;
  const dispatch = (action: NavigationAction) => navigationDispatch({ ...action, source, target: stack.key });
  const dispatchWithoutConfirm = (action: NavigationAction) => leaveWithoutConfirm(() => dispatch(action));
  // If a link has opened the app on this screen, there is none below it, and the home replaces it.
  const closing = index > 0 ? StackActions.pop() : routeActions.replace(MAIN);
  return {
    /** Opens another screen in place of this one, without a question. */
    replaceWith: <Name extends RouteName>(name: Name, ...params: ParamsArgument<Name>) =>
      dispatchWithoutConfirm(routeActions.replace(name, ...params)),
    /** Closes the screen. If it has unsaved input, it asks the user first, who may stay. */
    leave: () => dispatch(closing),
    /** Closes the screen without a question. */
    close: () => dispatchWithoutConfirm(closing),
  };
}
