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

/** True for the two navigators that contain all screens of the login, the sign-up and the recovery. */
export const isSignInStack = ({ name }: { name: string }) => name === AUTH || name === GUEST;

export type StackAtLogin = {
  /** The sign-in stacks at the top. Empty if another screen is at the top. */
  signInStacks: OpenRoutes;
  /** All screens below the sign-in stacks. */
  screensBelowLogin: OpenRoutes;
};

/** Splits the open screens of the root navigator into the sign-in stacks at the top and the screens below them. */
export function splitStackAtLogin(): StackAtLogin {
  const stack: OpenRoutes = getRootState()?.routes ?? [];
  const signInStart = stack.findLastIndex((route) => !isSignInStack(route)) + 1;
  return { screensBelowLogin: stack.slice(0, signInStart), signInStacks: stack.slice(signInStart) };
}

/** Returns the screens inside the sign-in stacks at the top. The last screen is the topmost. */
export const listSignInScreens = (): OpenRoutes =>
  splitStackAtLogin().signInStacks.flatMap(({ state }) => state?.routes ?? []);

const SIGN_UP_ROUTES: readonly string[] = [
  SIGN_UP_FIRST,
  SIGN_UP_SECOND,
  GUEST_SIGN_UP_FIRST,
  GUEST_SIGN_UP_SECOND,
];

/** True if a sign-up is open, also if another screen of the login covers it. */
export const isSignUpOpen = () => listSignInScreens().some(({ name }) => SIGN_UP_ROUTES.includes(name));

/**
 * Lists all open sign-ups, the lowest first, by the route key of their first page. A second sign-up can open above the
 * first, for example after a push notification. All of them share one form in the store.
 */
export const listSignUpRouteKeys = () =>
  getOpenScreens()
    .flatMap(({ state }) => state?.routes ?? [])
    .filter(({ name }) => name === SIGN_UP_FIRST || name === GUEST_SIGN_UP_FIRST)
    .map(({ key }) => key);

/** The route keys of all sign-in screens that were open when a sign-up succeeded. */
const finishedSignUpKeys = new Set<string | undefined>();

/**
 * Call this when a sign-up has succeeded. After that, the browser's back and forward buttons don't reopen its screens.
 */
export const markSignUpAsFinished = () =>
  listSignInScreens().forEach(({ key }) => finishedSignUpKeys.add(key));

export const isFromFinishedSignUp = (key: string | undefined) => finishedSignUpKeys.has(key);

/**
 * Returns the parameters with which the login was opened. Their `routeName` says which screen opens after the login.
 * The user may have opened further sign-in screens since then, so this searches the parameters of all of them.
 */
export function getLoginParams(): LoginParams {
  const openScreens = listSignInScreens();
  // The search for a forgotten ID or password replaces the parameters of the login screen when it returns there. The
  // breadcrumbs, which record every visited screen, still contain the earlier parameters.
  const breadcrumbs = getStore().getState().breadCrumbs.navigation;
  const earlierVisits = breadcrumbs.filter((crumb) => openScreens.some(({ key }) => key === crumb.key));
  const allParams = [...openScreens, ...earlierVisits].map(({ params }) => (params ?? {}) as LoginParams);
  return allParams.find(({ routeName }) => routeName) ?? {};
}
