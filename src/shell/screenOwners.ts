import type { NavigationState, PartialState } from '@react-navigation/native';

import { memberKeyOf } from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';

import { renew } from './sessionSaga';

type State = PartialState<NavigationState>;
type OpenRoute = { key?: string };

const getMember = () => memberKeyOf(getStore().getState().auth);

/** The member who had each screen open first, by the key of its route. */
const owners = new Map<string | undefined, string | number>();

export function noteOwner(routes: readonly OpenRoute[]): void {
  const member = getMember();
  if (!member) return;
  for (const { key } of routes) if (!owners.has(key)) owners.set(key, member);
}

function isOfFormer({ key }: OpenRoute): boolean {
  const member = getMember();
  return Boolean(member) && owners.has(key) && owners.get(key) !== member;
}

/** A browser's history outlives a change of member. This gives one of its states without what was another's own. */
export function withoutFormerMember(restored: State): State {
  if (!restored.routes.some(isOfFormer)) return restored;
  const routes = restored.routes.flatMap((route) => (isOfFormer(route) ? renew([route]) : [route]));
  return { ...restored, routes, index: routes.length - 1 } as State;
}
