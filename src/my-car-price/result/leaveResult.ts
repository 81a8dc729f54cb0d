import { leaveFor } from '@/core/navigation/leaveGuard';
import { navigate, navigationDispatch, navigationRef, routeActions } from '@/core/navigation/navigation';
import { CAR_PLATE_FORM, MAIN, RECOMMEND, TAB_RECOMMEND } from '@/core/navigation/routeNames';

const replaceByHome = () =>
  navigationDispatch(routeActions.replace(MAIN, { screen: TAB_RECOMMEND, params: { screen: RECOMMEND } }));

/**
 * Back to the plate form over which a price alert was tapped. Otherwise a new one takes the place of the result. Where
 * nothing lies below, the home does first.
 */
export function startOver(): void {
  if (navigationRef.canGoBack()) navigationDispatch(routeActions.popTo(CAR_PLATE_FORM));
  else leaveFor(() => navigate(CAR_PLATE_FORM), replaceByHome);
}
