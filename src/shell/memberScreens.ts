import { isFromFinishedSignUp, isSignInStack, listSignInScreens } from '@/accounts/signInStacks';
import type { OpenRoutes } from '@/core/navigation/navigation';
import { getSignedInMember } from '@/core/session/watchMember';

import { NESTED_ROUTES, ROOT_ROUTES, type RouteRow } from './routeTables';

const ROWS: readonly RouteRow[] = [ROOT_ROUTES, ...Object.values(NESTED_ROUTES)].flat();

/** New screens in place of these, without what was a member's own. */
export const renew = (routes: OpenRoutes): OpenRoutes =>
  routes.flatMap(({ name, params, state }): OpenRoutes => {
    if (ROWS.some((row) => row.name === name && row.isPersonal)) return [];
    if (!state) return [{ name, params }];
    const inner = renew(state.routes);
    const index = Math.min(state.index ?? inner.length, inner.length - 1);
    return inner.length > 0 ? [{ name, state: { routes: inner, index } }] : [];
  });

/** The member who had each screen open first, by the key of its route. */
const owners = new Map<string | undefined, string | number>();

export function noteOwner(open: OpenRoutes): void {
  const member = getSignedInMember();
  if (member) for (const { key } of open) if (!owners.has(key)) owners.set(key, member);
}

/**
 * A browser's history outlives a sign-in and a change of member, and its buttons restore the whole navigation state
 * of that time. This gives such a state without the sign-in screens whose work is done, and without what was somebody
 * else's own. What is still open stays.
 */
export function withoutGone(restored: { routes: OpenRoutes }, open: OpenRoutes) {
  const member = getSignedInMember();
  const here = new Set([...open, ...listSignInScreens()].map(({ key }) => key));
  const routes = restored.routes.flatMap((route): OpenRoutes => {
    const { key, state } = route;
    if (!isSignInStack(route) || !state) {
      const isOfOther = owners.has(key) && owners.get(key) !== member && !here.has(key);
      return isOfOther ? renew([route]) : [route];
    }
    const inner = state.routes.filter(
      (one) => here.has(one.key) || !(member || isFromFinishedSignUp(one.key)),
    );
    // The parameters name the screen that was opened last, and would open it again.
    const rest = { ...route, params: undefined, state: { ...state, routes: inner, index: inner.length - 1 } };
    return inner.length > 0 ? [rest] : [];
  });
  // Where the visit began with the flow, the lowest open screen takes its place.
  const shown = routes.length > 0 ? routes : open.slice(0, 1);
  return { ...restored, routes: shown, index: shown.length - 1 };
}
