import { navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { MAIN, TAB_MY_PAGE } from '@/core/navigation/routeNames';

/**
 * Closes the screens above the tabs, and opens the my-page tab. If the tabs are not open, they replace the current
 * screen.
 */
export const returnToMyPage = (params?: { from: string }) =>
  navigationDispatch(routeActions.popTo(MAIN, { screen: TAB_MY_PAGE, params }));
