import * as routes from '@/core/navigation/routeNames';
import type { ScreenName } from '@/core/navigation/routeParams';

/** Routes whose screens are still to be built. The list shrinks with every feature and ends empty. */
export const UNBUILT_ROUTES: readonly ScreenName[] = [
  routes.MY_POINT,
  routes.POINT_STORE,
  routes.POINT_CONFIRM_DONE,
  routes.POINT_GUIDE,
  routes.INVITE,
  routes.INVITED_GUEST,
  routes.BENEFIT,
  routes.BENEFIT_RESULT,
  routes.BEFORE_RESULT,
  routes.KAVRIN_RUN,
];
