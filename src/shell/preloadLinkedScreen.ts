import { findFocusedRoute, getStateFromPath } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';
import type { ScreenName } from '@/core/navigation/routeParams';
import { pathConfig } from '@/integrations/links/linkPaths';

import { SCREENS } from './routeTables';

/**
 * The browser's address names the screen that opens first. This starts to download the script of that screen while the
 * app is still starting.
 */
export function preloadLinkedScreen(): void {
  if (!isWeb) return;
  const state = getStateFromPath(location.pathname, pathConfig);
  const screenName = state && findFocusedRoute(state)?.name;
  const screen = SCREENS[screenName as ScreenName] as { preload?: () => Promise<void> } | undefined;
  void screen?.preload?.();
}
