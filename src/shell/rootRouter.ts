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
import { skipHistoryEntryWithoutScreen } from './skipHistoryEntryWithoutScreen';
import { keepCurrentScreensBelow } from './tabVisits';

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

/** Decides what happens if the app navigates to `target`, and that screen is open already, below `screensAbove`. */
function chooseReopenMethod(
  target: OpenRoute,
  openScreen: OpenRoute,
  screensAbove: OpenRoutes,
): ReopenMethod {
  const { name } = target;
  const hasInput = hasUnsavedInput(openScreen);
  // On the website, the tabs must stay open, because the browser's history leads back to the screens inside them.
  const isBelowTabs = isWeb && screensAbove.some((screen) => screen.name === routes.MAIN);

  if (name === routes.KAVRIN_RUN) {
    // The roulette is never open twice, so `openAnew` only moves it to the top: see `getId` in `routeTables.tsx`.
    const isBelowForm = !isWeb && screensAbove.some(hasUnsavedInput);
    return isBelowForm ? 'openAnew' : 'goBack';
  }

  // A push message can open a screen above the login, and that screen can ask for the login again.
  const isCoveredLogin = isSignInStack({ name }) && !screensAbove.every(isSignInStack);
  if (isCoveredLogin) {
    // A sign-up with unsaved input stays where it is, and the login opens a second time.
    return hasInput || isBelowTabs ? 'openAnew' : 'moveToFront';
  }

  // A form for a consultation about one car stays open below the form for another car.
  if (hasInput) return name === routes.CONSULTING ? 'openAnew' : 'replace';
  if (isBelowTabs) return 'openAnew';
  if (screensAbove.length === 0 || name === routes.MAIN || name in NESTED_ROUTES) return 'goBack';

  // On a website, users expect that the back button leads through all visited pages. So don't close any of them.
  const wouldCloseVisitedPages =
    isWeb &&
    (CIRCULAR_ROUTES.includes(name) || wouldCloseOtherContent(target, [openScreen, ...screensAbove]));
  return wouldCloseVisitedPages || screensAbove.some(hasUnsavedInput) ? 'openAnew' : 'goBack';
}

/**
 * Returns the open screens after the one at `openIndex` was closed, and a new one of the same kind was opened on
 * top.
 */
function reopenOnTop<Route>(
  method: 'moveToFront' | 'replace',
  openRoutes: readonly Route[],
  openIndex: number,
  newRoute: Route,
): Route[] {
  // The screens above close as well: [home, form, post] becomes [home, form].
  if (method === 'replace') return [...openRoutes.slice(0, openIndex), newRoute];
  // The screens above stay: [home, login, post] becomes [home, post, login].
  return [...openRoutes.filter((_, index) => index !== openIndex), newRoute];
}

/** The browser's back and forward buttons restore an earlier navigation state. This brings that state up to date. */
function updateRestoredState(restored: NavigationState, openRoutes: OpenRoutes) {
  const updated = isWeb ? keepCurrentScreensBelow(restored, getRootState()) : restored;
  return removeObsoleteScreens(updated as { routes: OpenRoutes }, openRoutes);
}

/**
 * Creates the router of the root stack. It handles two actions in its own way: "reset", which the browser's back and
 * forward buttons use, and "navigate" to a screen that is open already.
 */
export function createRootRouter<Action extends NavigationAction>(original: StackRouter<Action>) {
  const router = { ...original, ...createStackRouter(original) };
  /** React Navigation calls this for each action, and expects the new state of the stack. */
  const getStateForAction: typeof router.getStateForAction = (state, action, options) => {
    const payload = action.payload as { name?: string; merge?: boolean } | undefined;
    const getStateFor = (changes: Partial<NavigationAction>) =>
      router.getStateForAction(state, { ...action, ...changes }, options);

    if (action.type === 'RESET' && payload)
      return getStateFor({ payload: updateRestoredState(payload as NavigationState, state.routes) });
    // Without a payload, the browser's history has led to an entry whose screen is unknown.
    if (action.type === 'RESET' && isWeb) skipHistoryEntryWithoutScreen();
    if (action.type !== 'NAVIGATE') return getStateFor({});

    // By default, "navigate" opens a new screen, or goes back to the screen if it is open already.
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
      // The roulette keeps its old parameters. New ones would change its address, and the browser's history
      // has no entry for the new address.
      return { ...next, routes: state.routes.slice(0, openIndex + 1) } as typeof next;
    }

    const stateWithNewScreen = getStateFor({ type: 'PUSH' });
    if (method === 'openAnew' || !stateWithNewScreen) return stateWithNewScreen;
    const newRoute = stateWithNewScreen.routes.at(-1);
    const newRoutes = reopenOnTop(method, state.routes, openIndex, newRoute);
    return { ...next, routes: newRoutes, index: newRoutes.length - 1 } as typeof next;
  };
  return { getStateForAction };
}
