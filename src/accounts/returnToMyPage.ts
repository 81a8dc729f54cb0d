import { navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { MAIN, TAB_MY_PAGE } from '@/core/navigation/routeNames';

/** Where a session or a sign-up ends. The account's screens close, also when no tabs were open beneath them. */
export const returnToMyPage = (params?: { from: string }) =>
  navigationDispatch(routeActions.popTo(MAIN, { screen: TAB_MY_PAGE, params }));
