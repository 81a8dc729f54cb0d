import type { NavigationState, PartialState } from '@react-navigation/native';

import { memberKeyOf } from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';

import { renew } from './sessionSaga';

type State = PartialState<NavigationState>;
type OpenRoutes = readonly { key?: string }[];

const getMember = () => memberKeyOf(getStore().getState().auth);

/** The member who had each screen open first, by the key of its route. */
const owners = new Map<string | undefined, string | number>();

export function noteOwner(open: OpenRoutes): void {
  const member = getMember();
  if (!member) return;
  for (const { key } of open) if (!owners.has(key)) owners.set(key, member);
}

/**
 * A browser's history outlives a logout and a change of member. This gives one of its states without what was
 * somebody else's own. What is still open belongs to whoever is here.
 */
export function withoutFormerMember(restored: State, open: OpenRoutes): State {
  const member = getMember();
  const isOfFormer = ({ key }: { key?: string }) =>
    owners.has(key) && owners.get(key) !== member && !open.some((route) => route.key === key);
  if (!restored.routes.some(isOfFormer)) return restored;
  const routes = restored.routes.flatMap((route) => (isOfFormer(route) ? renew([route]) : [route]));
  return { ...restored, routes, index: routes.length - 1 } as State;
}
