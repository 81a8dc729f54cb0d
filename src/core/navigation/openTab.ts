import { StackActions } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';

import { leaveFor } from './leaveGuard';
import { getRootState, navigate, navigationDispatch } from './navigation';
import { MAIN } from './routeNames';
import type { RouteParams, TabName } from './routeParams';

export type TabTarget = Exclude<RouteParams['Main'], undefined> & { screen: TabName };

/**
 * The way to a tab, from any screen. `then` follows once the tab is shown.
 *
 * A browser's history takes one step at a time: closing screens and changing the tab at once would write the tab over
 * the entry beneath, and back would leave the site. So the tab changes when the history has followed, and so does what
 * opens in it above another screen.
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
    return leaveFor(
      () => openTab(target, then),
      () => navigationDispatch(close),
    );
  }
  const tabs = root.routes[place]?.state;
  const tab = tabs?.routes.find(({ name }) => name === target.screen);
  const { screen, initial } = { ...target.params } as { screen?: string; initial?: boolean };
  if (!screen || (tab && tabs?.routes[tabs.index ?? 0] === tab)) return show();
  const open = tab?.state?.routes ?? [];
  const own = open.findIndex(({ name }) => name === screen);
  const beneath = own < 0 ? open.at(-1) : open[own - 1];
  if (!beneath && initial !== false) return show();
  const params = beneath && { screen: beneath.name, params: beneath.params };
  leaveFor(show, () => navigate(MAIN, { screen: target.screen, params } as TabTarget));
}
