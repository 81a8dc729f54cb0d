import type { NavigationAction, NavigationState } from '@react-navigation/native';

import { isSignInStack } from '@/accounts/signInStacks';
import { isWeb } from '@/core/config/platformFlags';
import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getRootState, type OpenRoute, type OpenRoutes } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import { wouldCloseOtherContent } from '@/integrations/links/openLink';

import { removeObsoleteScreens } from './memberScreens';
import { goBackToOpenScreens, type StackRouter } from './NestedStack';
import { NESTED_ROUTES } from './routeTables';
import { skipEntryWithoutScreen } from './skipEntryWithoutScreen';
import { keepScreensBelow } from './tabVisits';

/**
 * Screens that link to each other in a circle. The cashback page also links to a consultation, which leads back to it.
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

function chooseReopenMethod(
  { name, params }: OpenRoute,
  openScreen: OpenRoute,
  screensAbove: OpenRoutes,
): ReopenMethod {
  const hasInput = hasUnsavedInput(openScreen);
  // On the website `goBack` would remove the tabs from the browser's history, with all that the user has opened there.
  const isBelowTabs = isWeb && screensAbove.some((screen) => screen.name === routes.MAIN);

  if (name === routes.KAVRIN_RUN) {
    // The roulette is never open twice, because both screens would show the same prize. `openAnew` only moves it to the
    // top, since its route always has the same id (`getId` in `routeTables.tsx`).
    const isBelowForm = !isWeb && screensAbove.some(hasUnsavedInput);
    return isBelowForm ? 'openAnew' : 'goBack';
  }

  // A push message can open a screen above the login. If that screen needs the login, too, the login moves to the top.
  const isCoveredLogin = isSignInStack({ name }) && !screensAbove.every(isSignInStack);
  if (isCoveredLogin) {
    // But a sign-up that the user has begun to fill in stays where it is.
    return hasInput || isBelowTabs ? 'openAnew' : 'moveToFront';
  }

  // A consultation with input stays open while the user asks for one about another car.
  if (hasInput) return name === routes.CONSULTING ? 'openAnew' : 'replace';
  if (isBelowTabs) return 'openAnew';
  if (screensAbove.length === 0 || name === routes.MAIN || name in NESTED_ROUTES) return 'goBack';

  // On the website the back button has to lead through all these screens again, so none of them may be closed.
  const isNewStep =
    isWeb &&
    (CIRCULAR_ROUTES.includes(name) ||
      wouldCloseOtherContent({ name, params }, [openScreen, ...screensAbove]));
  return isNewStep || screensAbove.some(hasUnsavedInput) ? 'openAnew' : 'goBack';
}

/** The router of the root stack. It decides how links, push messages and the browser's buttons change the screens. */
export function rootRouter<Action extends NavigationAction>(original: StackRouter<Action>) {
  const router = { ...original, ...goBackToOpenScreens(original) };
  const getStateForAction: typeof router.getStateForAction = (state, action, options) => {
    const payload = action.payload as { name?: string; merge?: boolean } | undefined;
    const getStateFor = (changes: Partial<NavigationAction>) =>
      router.getStateForAction(state, { ...action, ...changes }, options);

    // The browser's back and forward buttons restore an earlier state with this action.
    if (action.type === 'RESET') {
      if (payload) {
        const restored = isWeb ? keepScreensBelow(payload as NavigationState, getRootState()) : payload;
        return getStateFor({
          payload: removeObsoleteScreens(restored as { routes: OpenRoutes }, state.routes),
        });
      }
      if (isWeb) skipEntryWithoutScreen();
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
    const pushed = getStateFor({ type: 'PUSH' });
    if (method === 'openAnew' || !pushed) return pushed;
    const remaining = state.routes.filter(({ key }, index) =>
      method === 'replace' ? index < openIndex : key !== target.key,
    );
    return { ...next, routes: [...remaining, pushed.routes.at(-1)], index: remaining.length } as typeof next;
  };
  return { getStateForAction };
}
