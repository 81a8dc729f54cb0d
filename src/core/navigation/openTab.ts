import { StackActions } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';

import { runAfterLeaving } from './leaveGuard';
import { getRootState, navigate, navigationDispatch, type OpenRoute } from './navigation';
import { MAIN } from './routeNames';
import type { RouteParams, TabName } from './routeParams';

export type TabTarget = Exclude<RouteParams['Main'], undefined> & { screen: TabName };

function closeScreensAboveTabs(rootKey: string): void {
  navigationDispatch({
    ...StackActions.popTo(MAIN, undefined, { merge: true }),
    target: rootKey,
    // A form may ask the user first, and dispatch this action again. Without this line, React Navigation would then add
    // the form as the `source`. The root stack can't find that route if the form is inside a nested stack.
    source: undefined,
  });
}

/**
 * Opens a tab from any screen, and closes the screens above the tabs. `onShown` is called once the tab is shown.
 *
 * In a browser, this takes several steps, and each of them changes the browser's history. With a single step, the new
 * tab would overwrite an older history entry, and the back button would leave the website.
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
    // After the screens have closed, call this function again. It then continues below.
    return runAfterLeaving(
      () => openTab(target, onShown),
      () => closeScreensAboveTabs(root.key),
    );
  }

  // With `initial: false`, two screens open in the tab: its first screen, and the target above it. Open the first
  // screen in a step of its own, so that it gets its own history entry.
  const opensAboveFirstScreen = (target.params as { initial?: boolean } | undefined)?.initial === false;
  if (!opensAboveFirstScreen) return showTarget();
  const tab = root.routes[tabsIndex]?.state?.routes.find(({ name }) => name === target.screen) as
    OpenRoute | undefined;
  const firstScreenName = tab?.state?.routeNames?.[0];
  const firstScreen = { screen: target.screen, params: { screen: firstScreenName } } as TabTarget;
  runAfterLeaving(showTarget, () => navigate(MAIN, firstScreen));
}
