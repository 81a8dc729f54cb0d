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

/**
 * True if the route is a sign-in stack. That is one of the two nested navigators that contain all screens for the
 * login, the sign-up and forgotten passwords.
 */
export const isSignInStack = ({ name }: { name: string }) => name === AUTH || name === GUEST;

export type ScreensAtLogin = {
  /** Empty if the topmost screen doesn't belong to the sign-in. */
  signInStacks: OpenRoutes;
  screensBelowLogin: OpenRoutes;
};

/**
 * Splits the open screens into the sign-in stacks at the top and the screens below them. For example, `home, post,
 * login` is split into `home, post` and `login`.
 */
export function splitScreensAtLogin(): ScreensAtLogin {
  const stack: OpenRoutes = getRootState()?.routes ?? [];
  const lastOtherIndex = stack.findLastIndex((route) => !isSignInStack(route));
  const signInStart = lastOtherIndex + 1;
  return { screensBelowLogin: stack.slice(0, signInStart), signInStacks: stack.slice(signInStart) };
}

/** Returns the open screens of the login, the sign-up and the recovery. The last one is the topmost. */
export const listSignInScreens = (): OpenRoutes =>
  splitScreensAtLogin().signInStacks.flatMap(({ state }) => state?.routes ?? []);

const SIGN_UP_ROUTES: readonly string[] = [
  SIGN_UP_FIRST,
  SIGN_UP_SECOND,
  GUEST_SIGN_UP_FIRST,
  GUEST_SIGN_UP_SECOND,
];

/** True if a sign-up is open, even below another sign-in screen. */
export const isSignUpOpen = () => listSignInScreens().some(({ name }) => SIGN_UP_ROUTES.includes(name));

/**
 * Returns the route key of the first page of each open sign-up, the lowest first. There may be two: a push
 * notification, for example, can open another sign-up above the first.
 */
export const listSignUpRouteKeys = () =>
  getOpenScreens()
    .flatMap(({ state }) => state?.routes ?? [])
    .filter(({ name }) => name === SIGN_UP_FIRST || name === GUEST_SIGN_UP_FIRST)
    .map(({ key }) => key);

/** The route keys of the screens that the browser's back and forward buttons must not reopen. */
const finishedSignUpKeys = new Set<string | undefined>();

/** Call this when a sign-up has succeeded, so that the browser's back button doesn't reopen its screens. */
export const markSignUpAsFinished = () =>
  listSignInScreens().forEach(({ key }) => finishedSignUpKeys.add(key));

export const isFromFinishedSignUp = (key: string | undefined) => finishedSignUpKeys.has(key);

/**
 * Returns the parameters with which the login was opened. Their `routeName` says which screen opens after the login.
 * Returns an empty object if no sign-in screen has a `routeName`.
 */
export function getLoginParams(): LoginParams {
  const openScreens = listSignInScreens();
  // The login screen gets new parameters when the user returns from the search for a forgotten password. Its original
  // parameters are still in the breadcrumbs, which record every visited screen.
  const breadcrumbs = getStore().getState().breadCrumbs.navigation;
  const earlierVisits = breadcrumbs.filter((crumb) => openScreens.some(({ key }) => key === crumb.key));
  const allParams = [...openScreens, ...earlierVisits].map(({ params }) => (params ?? {}) as LoginParams);
  return allParams.find(({ routeName }) => routeName) ?? {};
}
