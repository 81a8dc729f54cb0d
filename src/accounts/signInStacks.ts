import { getOpenScreens, getRootState, type OpenRoutes } from '@/core/navigation/navigation';
import {
  AUTH,
  GUEST,
  GUEST_SIGN_UP_FIRST,
  GUEST_SIGN_UP_SECOND,
  SIGN_UP_FIRST,
  SIGN_UP_SECOND,
} from '@/core/navigation/routeNames';
import type { LoginParams } from '@/core/navigation/routeParams';
import { getStore } from '@/core/state/store';

export const isSignInStack = ({ name }: { name: string }) => name === AUTH || name === GUEST;

/** The root stack in two parts: the sign-in screens in front, and what lies behind them. */
export function splitStackAtLogin() {
  const stack: OpenRoutes = getRootState()?.routes ?? [];
  const border = stack.findLastIndex((route) => !isSignInStack(route)) + 1;
  return { screensBelowLogin: stack.slice(0, border), signIn: stack.slice(border) };
}

/** The screens of the sign-in stacks in front, from the lowest to the topmost. */
export const listSignInScreens = (): OpenRoutes =>
  splitStackAtLogin().signIn.flatMap(({ state }) => state?.routes ?? []);

const SIGN_UP: readonly string[] = [SIGN_UP_FIRST, SIGN_UP_SECOND, GUEST_SIGN_UP_FIRST, GUEST_SIGN_UP_SECOND];

/** A sign-up is being filled in, on the screen in front or beneath it. */
export const isSigningUp = () => listSignInScreens().some(({ name }) => SIGN_UP.includes(name));

/** The first pages of all sign-ups, by their keys, the lowest first. A push may have led to a second one, and all share one form. */
export const listSignUpKeys = () =>
  getOpenScreens()
    .flatMap(({ state }) => state?.routes ?? [])
    .filter(({ name }) => name === SIGN_UP_FIRST || name === GUEST_SIGN_UP_FIRST)
    .map(({ key }) => key);

const finished = new Set<string | undefined>();

/** The sign-up that is open has ended. A browser's buttons don't lead back into it. */
export const markSignUpAsFinished = () => listSignInScreens().forEach(({ key }) => finished.add(key));

export const isFromFinishedSignUp = (key: string | undefined) => finished.has(key);

/**
 * The gate's parameters stay with the screen that it opened, whatever has been opened over that since.
 * The searches for the ID and the password return with parameters of their own: then the trail has them.
 */
export function getLoginParams(): LoginParams {
  const open = listSignInScreens();
  const crumbs = getStore().getState().breadCrumbs.navigation;
  const earlier = crumbs.filter((crumb) => open.some(({ key }) => key === crumb.key));
  const candidates = [...open, ...earlier].map(({ params }) => (params ?? {}) as LoginParams);
  return candidates.find(({ routeName }) => routeName) ?? {};
}
