import { isFromFinishedSignUp, isSignInStack, listSignInScreens } from '@/accounts/signInStacks';
import type { OpenRoute, OpenRoutes } from '@/core/navigation/navigation';
import { getSignedInMember } from '@/core/session/watchMember';

import { NESTED_ROUTES, ROOT_ROUTES, type RouteRow } from './routeTables';

type StackState = NonNullable<OpenRoute['state']>;

const ROWS: readonly RouteRow[] = [ROOT_ROUTES, ...Object.values(NESTED_ROUTES)].flat();

/**
 * Returns routes for new screens with the same names and parameters. When they replace the open ones, all screens mount
 * again, without the former member's data. Personal screens are left out.
 */
export const copyRoutesWithoutPersonalScreens = (routes: OpenRoutes): OpenRoutes =>
  routes.flatMap(({ name, params, state }): OpenRoutes => {
    const isPersonal = ROWS.some((row) => row.name === name && row.isPersonal);
    if (isPersonal) return [];
    if (!state) return [{ name, params }];
    const nestedRoutes = copyRoutesWithoutPersonalScreens(state.routes);
    if (nestedRoutes.length === 0) return [];
    const lastIndex = nestedRoutes.length - 1;
    const index = Math.min(state.index ?? lastIndex, lastIndex);
    return [{ name, state: { routes: nestedRoutes, index } }];
  });

/** By the key of a screen's route: the member who was signed in when the screen was first open. */
const screenOwners = new Map<string | undefined, string | number>();

/** Notes for each new screen which member has opened it. `removeObsoleteScreens` needs this later. */
export function rememberWhoOpenedScreens(openRoutes: OpenRoutes): void {
  const member = getSignedInMember();
  if (!member) return;
  for (const { key } of openRoutes) {
    if (!screenOwners.has(key)) screenOwners.set(key, member);
  }
}

/**
 * Cleans up a navigation state that the browser's back or forward button restores. The state may be older than the last
 * sign-in. So this removes the screens of a finished sign-in or sign-up, and the personal screens of another member.
 * Screens that are still open stay.
 */
export function removeObsoleteScreens(restored: { routes: OpenRoutes }, openRoutes: OpenRoutes) {
  const member = getSignedInMember();
  const openKeys = new Set([...openRoutes, ...listSignInScreens()].map(({ key }) => key));

  function removeScreensOfOtherMember(route: OpenRoute): OpenRoutes {
    const { key } = route;
    const isOfOtherMember = screenOwners.has(key) && screenOwners.get(key) !== member && !openKeys.has(key);
    return isOfOtherMember ? copyRoutesWithoutPersonalScreens([route]) : [route];
  }

  function removeFinishedSignIn(stack: OpenRoute, stackState: StackState): OpenRoutes {
    const remainingScreens = stackState.routes.filter(({ key }) => {
      const isFinished = member || isFromFinishedSignUp(key);
      return openKeys.has(key) || !isFinished;
    });
    if (remainingScreens.length === 0) return [];
    const state = { ...stackState, routes: remainingScreens, index: remainingScreens.length - 1 };
    // The stack's parameters name the screen that was opened last. They would open it again, so they are removed.
    return [{ ...stack, params: undefined, state }];
  }

  const remainingRoutes = restored.routes.flatMap((route) =>
    isSignInStack(route) && route.state
      ? removeFinishedSignIn(route, route.state)
      : removeScreensOfOtherMember(route),
  );
  // If no screen remains, the user's visit began with the sign-in. Then show the lowest open screen.
  const routes = remainingRoutes.length > 0 ? remainingRoutes : openRoutes.slice(0, 1);
  return { ...restored, routes, index: routes.length - 1 };
}
