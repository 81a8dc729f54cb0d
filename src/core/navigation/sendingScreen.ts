import { StackActions, type NavigationAction, type NavigationState } from '@react-navigation/native';

import { leaveWithoutConfirm } from './leaveGuard';
import { getRootState, navigationDispatch, routeActions } from './navigation';
import { MAIN } from './routeNames';
import type { ParamsArgument, RouteName } from './routeParams';

type Route = NavigationState['routes'][number];

/** Whether its user has gone on to another screen. */
export const hasLeftScreen = (isIt: (route: Route) => boolean) =>
  getRootState()?.routes.slice(-1).some(isIt) === false;

/** The screen that a reply belongs to, wherever it stands: a push may have opened another one above it meanwhile. */
export function findSendingScreen(isIt: (route: Route) => boolean) {
  const stack = getRootState();
  const place = stack?.routes.findLastIndex(isIt) ?? -1;
  const source = stack?.routes[place]?.key;
  if (!stack || !source) return undefined;
  const move = (action: NavigationAction) => navigationDispatch({ ...action, source, target: stack.key });
  const act = (action: NavigationAction) => leaveWithoutConfirm(() => move(action));
  // After a link, the home takes its place.
  const away = place > 0 ? StackActions.pop() : routeActions.replace(MAIN);
  return {
    isInFront: place === stack.index,
    replaceBy: <Name extends RouteName>(name: Name, ...params: ParamsArgument<Name>) =>
      act(routeActions.replace(name, ...params)),
    /** Its user may be asked, and stay. */
    leave: () => move(away),
    close: () => act(away),
  };
}
