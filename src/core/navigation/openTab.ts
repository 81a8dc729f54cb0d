import { StackActions } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';

import { runAfterLeaving } from './leaveGuard';
import { getRootState, navigate, navigationDispatch, type OpenRoute } from './navigation';
import { MAIN } from './routeNames';
import type { RouteParams, TabName } from './routeParams';

export type TabTarget = Exclude<RouteParams['Main'], undefined> & { screen: TabName };

/**
 * Opens a tab from any screen, and closes the screens above the tabs. `onShown` is called once the tab is shown.
 *
 * In a browser, this navigates in several steps, and lets the browser's history follow each of them. With a single
 * step, the new tab would overwrite an older history entry, and the back button would leave the website.
 */
export function openTab(target: TabTarget, onShown?: () => void): void {
  const showTarget = () => {
    navigate(MAIN, target);
    onShown?.();
  };
  const root = isWeb && getRootState();
  if (!root) return showTarget(); // Phones have no browser history, so one step is enough.

  const tabsIndex = root.routes.findLastIndex(({ name }) => name === MAIN);
  const areTabsCovered = tabsIndex >= 0 && tabsIndex < root.index;
  if (areTabsCovered) {
    const closeScreensAbove = {
      ...StackActions.popTo(MAIN, undefined, { merge: true }),
      target: root.key,
      // A form may ask the user first, and dispatch this action again. React Navigation would then add the form's route
      // as the `source`, and the root stack doesn't know the routes of nested stacks.
      source: undefined,
    };
    return runAfterLeaving(
      () => openTab(target, onShown), // The tabs are no longer covered, so this continues below.
      () => navigationDispatch(closeScreensAbove),
    );
  }

  // With `initial: false`, the target opens above the first screen of its tab: [home, list]. Show that first screen
  // before, so that it gets its own history entry.
  const opensAboveFirstScreen = (target.params as { initial?: boolean } | undefined)?.initial === false;
  if (!opensAboveFirstScreen) return showTarget();
  const tab = root.routes[tabsIndex]?.state?.routes.find(({ name }) => name === target.screen) as
    OpenRoute | undefined;
  const firstScreenName = tab?.state?.routeNames?.[0];
  const firstScreen = { screen: target.screen, params: { screen: firstScreenName } } as TabTarget;
  runAfterLeaving(showTarget, () => navigate(MAIN, firstScreen));
}
