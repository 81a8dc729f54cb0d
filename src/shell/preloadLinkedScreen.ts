import { findFocusedRoute, getStateFromPath } from '@react-navigation/native';

import { isWeb } from '@/core/config/platformFlags';
import type { ScreenName } from '@/core/navigation/routeParams';
import { pathConfig } from '@/integrations/links/linkPaths';

import { SCREENS } from './routeTables';

/** Downloads the script of the screen that the browser's address names, while the app is still starting. */
export function preloadLinkedScreen(): void {
  if (!isWeb) return;
  const state = getStateFromPath(location.pathname, pathConfig);
  const screenName = state && findFocusedRoute(state)?.name;
  const screen = SCREENS[screenName as ScreenName] as { preload?: () => Promise<void> } | undefined;
  void screen?.preload?.();
}
