import { findFocusedRoute, getStateFromPath } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';
import { RECOMMEND, SPLASH } from '@/core/navigation/routeNames';
import type { ScreenName } from '@/core/navigation/routeParams';
import { pathConfig } from '@/integrations/links/linkPaths';

import { SCREENS } from './routeTables';

/** Asks for the script of the screen in the address bar. It travels while the app starts and the line is idle. */
export function preloadLinkedScreen(): void {
  if (!isWeb) return;
  const state = getStateFromPath(location.pathname, pathConfig);
  const linked = (state && findFocusedRoute(state)?.name) ?? SPLASH;
  const screen = SCREENS[linked === SPLASH ? RECOMMEND : (linked as ScreenName)];
  void (screen as { preload?: () => Promise<void> } | undefined)?.preload?.();
}
