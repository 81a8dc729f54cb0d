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
 * In a browser this takes several steps, and each waits until the browser's history has followed the one before. If
 * screens closed and the tab changed at once, the tab would overwrite the history entry below, and back would leave the
 * website.
 */
export function openTab(target: TabTarget, onShown?: () => void): void {
  const showTarget = () => {
    navigate(MAIN, target);
    onShown?.();
  };
  const root = isWeb && getRootState();
  if (!root) return showTarget();

  const tabsIndex = root.routes.findLastIndex(({ name }) => name === MAIN);
  const areTabsCovered = tabsIndex >= 0 && tabsIndex < root.index;
  if (areTabsCovered) {
    const closeScreensAbove = {
      ...StackActions.popTo(MAIN, undefined, { merge: true }),
      target: root.key,
      // A form may ask the user first, and then dispatch this action again. React Navigation would add the form's route
      // as `source`, which the root stack doesn't know if the form is in a nested stack. An explicit undefined prevents
      // that.
      source: undefined,
    };
    return runAfterLeaving(
      () => openTab(target, onShown),
      () => navigationDispatch(closeScreensAbove),
    );
  }

  const opensAboveFirstScreen = (target.params as { initial?: boolean } | undefined)?.initial === false;
  if (!opensAboveFirstScreen) return showTarget();
  const tab = root.routes[tabsIndex]?.state?.routes.find(({ name }) => name === target.screen) as
    OpenRoute | undefined;
  const firstScreen = { screen: target.screen, params: { screen: tab?.state?.routeNames?.[0] } };
  runAfterLeaving(showTarget, () => navigate(MAIN, firstScreen as TabTarget));
}
