import { getRootState } from '@/core/navigation/navigation';
import { AUTH, GUEST } from '@/core/navigation/routeNames';
import type { LoginParams } from '@/core/navigation/routeParams';
import { getStore } from '@/core/state/store';

const SIGN_IN_STACKS: readonly string[] = [AUTH, GUEST];

/** The root stack in two parts: the sign-in screens in front, and what lies behind them. */
export function splitRootStack() {
  const stack = getRootState()?.routes ?? [];
  const border = stack.findLastIndex(({ name }) => !SIGN_IN_STACKS.includes(name)) + 1;
  return { behind: stack.slice(0, border), signIn: stack.slice(border) };
}

/**
 * The gate's parameters stay with the screen that it opened, whatever has been opened over that since.
 * The searches for the ID and the password return with parameters of their own: then the trail has them.
 */
export function getGateParams(): LoginParams {
  const open = splitRootStack().signIn.flatMap(
    ({ state }): { key?: string; params?: object }[] => state?.routes ?? [],
  );
  const crumbs = getStore().getState().breadCrumbs.navigation;
  const earlier = crumbs.filter((crumb) => open.some(({ key }) => key === crumb.key));
  const candidates = [...open, ...earlier].map(({ params }) => (params ?? {}) as LoginParams);
  return candidates.find(({ routeName }) => routeName) ?? {};
}
