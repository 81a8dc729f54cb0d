import type { NavigationAction, NavigationState } from '@react-navigation/native';

import { isSignInStack } from '@/accounts/signInStacks';
import { isWeb } from '@/core/config/platformFlags';
import { hasUnsavedInput } from '@/core/navigation/leaveGuard';
import { getRootState, type OpenRoute, type OpenRoutes } from '@/core/navigation/navigation';
import * as routes from '@/core/navigation/routeNames';
import { wouldCloseOtherContent } from '@/integrations/links/openLink';

import { passLostEntry } from './lostEntries';
import { withoutGone } from './memberScreens';
import { goBackToOpenScreens, type StackRouter } from './NestedStack';
import { NESTED_ROUTES } from './routeTables';
import { keepBeneath } from './tabVisits';

/** They lead to each other in circles, and the last one to a consultation and back. */
const CIRCLES: readonly string[] = [
  routes.MY_POINT,
  routes.POINT_STORE,
  routes.POINT_GUIDE,
  routes.AUTO_CASHBACK,
];

/**
 * How to come to a screen that is open already:
 * - `goBack` closes what lies above it.
 * - `openAnew` opens it once more in front, and closes nothing.
 * - `moveToFront` closes the former one alone.
 * - `replace` closes that, too, with all above: the form in it may ask.
 */
type Way = 'goBack' | 'openAnew' | 'moveToFront' | 'replace';

function chooseWay({ name, params }: OpenRoute, [open, ...above]: OpenRoutes): Way {
  const isWriting = hasUnsavedInput(open!);
  // Going back takes the way there out of a browser's history.
  const isBeneathTabs = isWeb && above.some((one) => one.name === routes.MAIN);

  // There is one, also beneath the tabs: a second one would tell of the same prize. On phones it moves above a form.
  if (name === routes.KAVRIN_RUN) return !isWeb && above.some(hasUnsavedInput) ? 'openAnew' : 'goBack';
  // A push has opened a screen above a login, and that one asks for it again. A begun sign-up waits beneath.
  if (isSignInStack({ name }) && !above.every(isSignInStack))
    return isWriting || isBeneathTabs ? 'openAnew' : 'moveToFront';
  // The consultation about one car waits beneath that about another.
  if (isWriting) return name === routes.CONSULTING ? 'openAnew' : 'replace';
  if (isBeneathTabs) return 'openAnew';
  if (above.length === 0 || name === routes.MAIN || name in NESTED_ROUTES) return 'goBack';
  const isStep =
    isWeb && (CIRCLES.includes(name) || wouldCloseOtherContent({ name, params }, [open!, ...above]));
  return isStep || above.some(hasUnsavedInput) ? 'openAnew' : 'goBack';
}

/** How links, pushes and the browser's buttons reach a screen from anywhere. */
export function rootRouter<Action extends NavigationAction>(original: StackRouter<Action>) {
  const router = { ...original, ...goBackToOpenScreens(original) };
  const getStateForAction: typeof router.getStateForAction = (state, action, options) => {
    const payload = action.payload as { name?: string; merge?: boolean } | undefined;
    const perform = (change: Partial<NavigationAction>) =>
      router.getStateForAction(state, { ...action, ...change }, options);

    // The browser's back and forward buttons. None leads into a finished flow, or to what was another member's own.
    if (action.type === 'RESET') {
      if (payload) {
        const restored = isWeb ? keepBeneath(payload as NavigationState, getRootState()) : payload;
        return perform({ payload: withoutGone(restored as { routes: OpenRoutes }, state.routes) });
      }
      if (isWeb) passLostEntry();
    }
    if (action.type !== 'NAVIGATE') return perform({});

    const next = perform({});
    const target = next?.routes.at(-1);
    const place = state.routes.findIndex(({ key }) => key === target?.key);
    // A form that asks before it goes comes back to the front itself.
    if (!target || place < 0 || payload?.merge) return next;
    // This state may lack those of the navigators inside.
    const way = chooseWay(target, (getRootState() ?? state).routes.slice(place));
    // Only an unchanged address is found in a browser's history, and the roulette reads its parameters once.
    if (way === 'goBack')
      return target.name === routes.KAVRIN_RUN
        ? ({ ...next, routes: state.routes.slice(0, place + 1) } as typeof next)
        : next;
    const pushed = perform({ type: 'PUSH' });
    if (way === 'openAnew' || !pushed) return pushed;
    const beneath = state.routes.filter(({ key }, at) =>
      way === 'replace' ? at < place : key !== target.key,
    );
    return { ...next, routes: [...beneath, pushed.routes.at(-1)], index: beneath.length } as typeof next;
  };
  return { getStateForAction };
}
