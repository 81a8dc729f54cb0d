import type { NavigationAction, NavigationState } from '@react-navigation/native';

import { isSignInStack } from '@/accounts/signInStacks';
import { isWeb } from '@/core/config/platformFlags';
import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getRootState, type OpenRoute, type OpenRoutes } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import { wouldCloseOtherContent } from '@/integrations/links/openLink';

import { removeObsoleteScreens } from './memberScreens';
import { createStackRouter, type StackRouter } from './NestedStack';
import { NESTED_ROUTES } from './routeTables';
import { skipHistoryEntryWithoutScreen } from './skipEntryWithoutScreen';
import { updateScreensBelow } from './tabVisits';

/**
 * Screens that link to each other, so that the user can return to the first one by links alone. The cashback page links
 * to a consultation, which leads back to the cashback page.
 */
const CIRCULAR_ROUTES: readonly string[] = [
  routes.MY_POINT,
  routes.POINT_STORE,
  routes.POINT_GUIDE,
  routes.AUTO_CASHBACK,
];

/**
 * What happens if the app navigates to a screen that is already open:
 * - `goBack` closes the screens above it.
 * - `openAnew` opens the screen a second time on top, and closes nothing.
 * - `moveToFront` closes the open screen, and opens a new one on top.
 * - `replace` does the same, but also closes the screens above. A form among them may ask the user first.
 */
type ReopenMethod = 'goBack' | 'openAnew' | 'moveToFront' | 'replace';

/**
 * Decides what happens if the app navigates to a screen that is already open, below `screensAbove`. With `goBack`,
 * the app closes the screens above. With `openAnew`, the same screen opens a second time on top. `moveToFront` and
 * `replace` also open it on top, but close the open one: see `ReopenMethod`.
 */
function chooseReopenMethod(
  target: OpenRoute,
  openScreen: OpenRoute,
  screensAbove: OpenRoutes,
): ReopenMethod {
  const { name } = target;
  const hasInput = hasUnsavedInput(openScreen);
  // On the website, tabs above the open screen must not be closed. `goBack` would remove them from the browser's
  // history, with all screens that the user has opened there.
  const isBelowTabs = isWeb && screensAbove.some((screen) => screen.name === routes.MAIN);

  if (name === routes.KAVRIN_RUN) {
    // The roulette is never open twice, because both screens would show the same prize. So `openAnew` only moves the
    // open one to the top: its route always has the same id (`getId` in `routeTables.tsx`).
    const isBelowForm = !isWeb && screensAbove.some(hasUnsavedInput);
    return isBelowForm ? 'openAnew' : 'goBack';
  }

  // A push message can open a screen above the login. If that screen asks for the login again, the login moves to the
  // top.
  const isCoveredLogin = isSignInStack({ name }) && !screensAbove.every(isSignInStack);
  if (isCoveredLogin) {
    // The exception is a sign-up with input: it stays where it is, and the login opens a second time.
    return hasInput || isBelowTabs ? 'openAnew' : 'moveToFront';
  }

  // If the user has begun to request a consultation about one car, that form stays open below the one for another car.
  if (hasInput) return name === routes.CONSULTING ? 'openAnew' : 'replace';
  if (isBelowTabs) return 'openAnew';
  if (screensAbove.length === 0 || name === routes.MAIN || name in NESTED_ROUTES) return 'goBack';

  // On the website, the user expects that the back button leads through all visited pages. So don't close any of them.
  const wouldCloseVisitedPages =
    isWeb &&
    (CIRCULAR_ROUTES.includes(name) || wouldCloseOtherContent(target, [openScreen, ...screensAbove]));
  return wouldCloseVisitedPages || screensAbove.some(hasUnsavedInput) ? 'openAnew' : 'goBack';
}

/**
 * The browser's back and forward buttons restore an earlier navigation state. This brings it up to date: other screens
 * may have changed since, or another member may have signed in.
 */
function updateRestoredState(restored: NavigationState, openRoutes: OpenRoutes) {
  const updated = isWeb ? updateScreensBelow(restored, getRootState()) : restored;
  return removeObsoleteScreens(updated as { routes: OpenRoutes }, openRoutes);
}

/**
 * Creates the router of the root stack. It differs from React Navigation's own router in two actions: "reset", with
 * which the browser's back and forward buttons restore a state, and "navigate" to a screen that is already open.
 */
export function createRootRouter<Action extends NavigationAction>(original: StackRouter<Action>) {
  const router = { ...original, ...createStackRouter(original) };
  /** React Navigation calls this for each navigation action. Returns the new state of the stack. */
  const getStateForAction: typeof router.getStateForAction = (state, action, options) => {
    const payload = action.payload as { name?: string; merge?: boolean } | undefined;
    const getStateFor = (changes: Partial<NavigationAction>) =>
      router.getStateForAction(state, { ...action, ...changes }, options);

    if (action.type === 'RESET') {
      if (payload)
        return getStateFor({ payload: updateRestoredState(payload as NavigationState, state.routes) });
      // The browser's history has led to an entry whose screen is unknown.
      if (isWeb) skipHistoryEntryWithoutScreen();
    }
    if (action.type !== 'NAVIGATE') return getStateFor({});

    const next = getStateFor({});
    const target = next?.routes.at(-1);
    const openIndex = state.routes.findIndex(({ key }) => key === target?.key);
    const isAlreadyOpen = target && openIndex >= 0;
    // `merge` always returns to the open screen. A form uses it to show itself while it asks whether to leave it.
    if (!isAlreadyOpen || payload?.merge) return next;

    // `state` may lack the states of nested navigators. The root state has them.
    const [openScreen, ...screensAbove] = (getRootState() ?? state).routes.slice(openIndex) as OpenRoutes;
    const method = chooseReopenMethod(target, openScreen!, screensAbove);
    if (method === 'goBack') {
      if (target.name !== routes.KAVRIN_RUN) return next;
      // The roulette keeps its parameters, because it reads them only once. New ones would also change its address, and
      // then the browser's history would no longer have an entry for it.
      return { ...next, routes: state.routes.slice(0, openIndex + 1) } as typeof next;
    }

    const stateWithNewScreen = getStateFor({ type: 'PUSH' });
    if (method === 'openAnew' || !stateWithNewScreen) return stateWithNewScreen;
    const remainingRoutes =
      method === 'replace'
        ? state.routes.slice(0, openIndex)
        : state.routes.filter(({ key }) => key !== target.key);
    const newRoutes = [...remainingRoutes, stateWithNewScreen.routes.at(-1)];
    return { ...next, routes: newRoutes, index: newRoutes.length - 1 } as typeof next;
  };
  return { getStateForAction };
}
