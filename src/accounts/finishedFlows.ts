import type { NavigationState, PartialState } from '@react-navigation/native';

import { getRootState } from '@/core/navigation/navigation';
import { getStore } from '@/core/state/store';

import { isSignInStack, listSignInScreens } from './signInStacks';

type State = PartialState<NavigationState>;

/** Keys of the screens that were open when a sign-up ended. */
const finished = new Set<string | undefined>();

export function markFlowFinished(): void {
  for (const { key } of listSignInScreens()) finished.add(key);
}

const withRoutes = (state: State, routes: State['routes']): State =>
  routes.length === state.routes.length && routes.every((route, place) => route === state.routes[place])
    ? state
    : { ...state, routes, index: routes.length - 1 };

/**
 * A browser's history keeps every screen of a sign-in or a sign-up, and its buttons restore the whole
 * navigation state of that time. This gives such a state without the screens whose work is done.
 */
export function withoutFinishedFlows(restored: State): State {
  const isSignedIn = Boolean(getStore().getState().auth.accessToken);
  const open = listSignInScreens().map(({ key }) => key);
  const mayReturn = ({ key }: { key?: string }) => open.includes(key) || !(isSignedIn || finished.has(key));

  const routes = restored.routes.flatMap((route) => {
    if (!isSignInStack(route) || !route.state) return [route];
    const state = withRoutes(route.state, route.state.routes.filter(mayReturn));
    if (state === route.state) return [route];
    // The parameters name the screen that was opened last, and would open it again.
    return state.routes.length > 0 ? [{ ...route, params: undefined, state }] : [];
  });
  // Where the visit began with the flow, the lowest open screen takes its place.
  const lowest = (getRootState()?.routes.slice(0, 1) ?? []) as State['routes'];
  return withRoutes(restored, routes.length > 0 ? routes : lowest);
}
