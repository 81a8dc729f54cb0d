import { StackActions } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';

import { runAfterLeaving } from './leaveGuard';
import { getRootState, navigate, navigationDispatch, type OpenRoute } from './navigation';
import { MAIN } from './routeNames';
import type { RouteParams, TabName } from './routeParams';

export type TabTarget = Exclude<RouteParams['Main'], undefined> & { screen: TabName };

/**
 * The way to a tab, from any screen. `then` follows once the tab is shown.
 *
 * A browser's history takes one step at a time: closing screens and changing the tab at once would write the tab over
 * the entry beneath, and back would leave the site. So the tab changes when the history has followed, and so does what
 * opens in it above its first screen.
 */
export function openTab(target: TabTarget, then?: () => void): void {
  const show = () => {
    navigate(MAIN, target);
    then?.();
  };
  const root = isWeb && getRootState();
  if (!root) return show();
  const place = root.routes.findLastIndex(({ name }) => name === MAIN);
  if (place >= 0 && place < root.index) {
    // A form may ask first, and send this once more: one inside another navigator is no `source` for the root's.
    const origin = { target: root.key, source: undefined };
    const close = { ...StackActions.popTo(MAIN, undefined, { merge: true }), ...origin };
    return runAfterLeaving(
      () => openTab(target, then),
      () => navigationDispatch(close),
    );
  }
  if ((target.params as { initial?: boolean } | undefined)?.initial !== false) return show();
  const tab = root.routes[place]?.state?.routes.find(({ name }) => name === target.screen) as
    OpenRoute | undefined;
  const first = { screen: target.screen, params: { screen: tab?.state?.routeNames?.[0] } };
  runAfterLeaving(show, () => navigate(MAIN, first as TabTarget));
}
