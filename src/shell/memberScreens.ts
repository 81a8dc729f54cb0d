import { isFromFinishedSignUp, isSignInStack, listSignInScreens } from '@/accounts/signInStacks';
import type { OpenRoutes } from '@/core/navigation/navigation';
import { getSignedInMember } from '@/core/session/watchMember';

import { NESTED_ROUTES, ROOT_ROUTES, type RouteRow } from './routeTables';

const ROWS: readonly RouteRow[] = [ROOT_ROUTES, ...Object.values(NESTED_ROUTES)].flat();

/** Returns new screens with the same names and parameters. Screens with a member's personal data are left out. */
export const recreateScreens = (routes: OpenRoutes): OpenRoutes =>
  routes.flatMap(({ name, params, state }): OpenRoutes => {
    const isPersonal = ROWS.some((row) => row.name === name && row.isPersonal);
    if (isPersonal) return [];
    if (!state) return [{ name, params }];
    const nestedRoutes = recreateScreens(state.routes);
    if (nestedRoutes.length === 0) return [];
    const lastIndex = nestedRoutes.length - 1;
    const index = Math.min(state.index ?? nestedRoutes.length, lastIndex);
    return [{ name, state: { routes: nestedRoutes, index } }];
  });

/** By the key of a screen's route: the member who was signed in when the screen was first open. */
const owners = new Map<string | undefined, string | number>();

export function recordOwners(openRoutes: OpenRoutes): void {
  const member = getSignedInMember();
  if (!member) return;
  for (const { key } of openRoutes) {
    if (!owners.has(key)) owners.set(key, member);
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
  const routes = restored.routes.flatMap((route): OpenRoutes => {
    const { key, state } = route;
    if (!isSignInStack(route) || !state) {
      const isOfOtherMember = owners.has(key) && owners.get(key) !== member && !openKeys.has(key);
      return isOfOtherMember ? recreateScreens([route]) : [route];
    }
    const remaining = state.routes.filter((screen) => {
      const isFinished = member || isFromFinishedSignUp(screen.key);
      return openKeys.has(screen.key) || !isFinished;
    });
    if (remaining.length === 0) return [];
    // The stack's parameters name the screen that was opened last. They would open it again, so they are removed.
    const index = remaining.length - 1;
    return [{ ...route, params: undefined, state: { ...state, routes: remaining, index } }];
  });
  // If nothing is left, the visit began with the sign-in. Then the lowest open screen is shown.
  const shownRoutes = routes.length > 0 ? routes : openRoutes.slice(0, 1);
  return { ...restored, routes: shownRoutes, index: shownRoutes.length - 1 };
}
