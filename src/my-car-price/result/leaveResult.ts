import { leaveFor } from '@/core/navigation/leaveGuard';
import { navigate, navigationDispatch, navigationRef, routeActions } from '@/core/navigation/navigation';
import { CAR_PLATE_FORM, MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

/** From a result that a link or a push has opened. */
export const replaceByHome = () =>
  navigationDispatch(routeActions.replace(MAIN, { screen: TAB_RECOMMEND, params: { screen: RECOMMEND } }));

/**
 * The plate form takes the place of the result, or what was begun in an open one goes on. Where nothing lies below, the
 * home does first.
 */
export function startOver(goesOn: boolean): void {
  if (navigationRef.canGoBack())
    navigationDispatch(routeActions[goesOn ? 'popTo' : 'replace'](CAR_PLATE_FORM));
  else leaveFor(() => navigate(CAR_PLATE_FORM), replaceByHome);
}
