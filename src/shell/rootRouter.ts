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
 * Returns the open screens after the user has opened a screen a second time: the old one at `openIndex` is closed, and
 * the new one is on top.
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
 * Creates the router of the root stack. React Navigation calls `getStateForAction` for each action, and shows the
 * screens in the state that it returns.
 */
export function createRootRouter<Action extends NavigationAction>(original: StackRouter<Action>) {
  const router = { ...original, ...createStackRouter(original) };
  type GetStateForAction = typeof router.getStateForAction;

  /** The browser's back and forward buttons dispatch "reset", with the navigation state of an earlier time. */
  const getStateForReset: GetStateForAction = (state, action, options) => {
    const restored = action.payload as NavigationState | undefined;
    if (restored) {
      const payload = updateRestoredState(restored, state.routes);
      return router.getStateForAction(state, { ...action, payload }, options);
    }
    // Without a state, the browser's history has led to an entry whose screen is unknown.
    if (isWeb) skipHistoryEntryWithoutScreen();
    return router.getStateForAction(state, action, options);
  };

  /** "navigate" opens a screen. If that screen is open already, `chooseReopenMethod` decides what happens. */
  const getStateForNavigate: GetStateForAction = (state, action, options) => {
    // By default, React Navigation opens a new screen, or goes back to the open one.
    const defaultState = router.getStateForAction(state, action, options);
    const target = defaultState?.routes.at(-1);
    const openIndex = state.routes.findIndex(({ key }) => key === target?.key);
    const isAlreadyOpen = target && openIndex >= 0;
    if (!isAlreadyOpen) return defaultState;
    // A form uses `merge` to show itself while it asks whether to leave it. So always go back to the form.
    const payload = action.payload as { merge?: boolean } | undefined;
    if (payload?.merge) return defaultState;

    // `state` may lack the states of nested navigators. The root state has them.
    const [openScreen, ...screensAbove] = (getRootState() ?? state).routes.slice(openIndex) as OpenRoutes;
    const method = chooseReopenMethod(target, openScreen!, screensAbove);
    if (method === 'goBack') {
      if (target.name !== routes.KAVRIN_RUN) return defaultState;
      // The roulette keeps its old parameters. New ones would change its address, and the browser's history
      // has no entry for the new address.
      return { ...defaultState, routes: state.routes.slice(0, openIndex + 1) } as typeof defaultState;
    }

    const stateWithNewScreen = router.getStateForAction(state, { ...action, type: 'PUSH' }, options);
    if (method === 'openAnew' || !stateWithNewScreen) return stateWithNewScreen;
    const newRoute = stateWithNewScreen.routes.at(-1);
    const newRoutes = reopenOnTop(method, state.routes, openIndex, newRoute);
    return { ...defaultState, routes: newRoutes, index: newRoutes.length - 1 } as typeof defaultState;
  };

  const getStateForAction: GetStateForAction = (state, action, options) => {
    if (action.type === 'RESET') return getStateForReset(state, action, options);
    if (action.type === 'NAVIGATE') return getStateForNavigate(state, action, options);
    return router.getStateForAction(state, action, options);
  };
  return { getStateForAction };
}
