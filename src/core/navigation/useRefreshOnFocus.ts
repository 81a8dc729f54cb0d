import { useEffect, useEffectEvent } from 'react';

import { useIsScreenFocused } from './useIsScreenFocused';
import { useOnFocusOrForeground } from './useOnFocusOrForeground';

type Refetch = (options: { cancelRefetch: false }) => unknown;

/**
 * For what changes on other screens and devices: asks anew whenever the screen, or the app with it, comes to the front.
 * The first time this joins the load that has just begun.
 */
export function useRefreshOnFocus(refetch: Refetch, enabled = true): void {
  useOnFocusOrForeground(() => {
    if (enabled) void refetch({ cancelRefetch: false });
  });
}

/**
 * For long lists: refetches when the screen is focused, but not when the app returns to the foreground. The first time this
 * joins the load that has just begun.
 */
export function useRefreshOnScreenFocus(refetch: Refetch, enabled = true): void {
  const isFocused = useIsScreenFocused();
  const refresh = useEffectEvent(() => {
    if (enabled) void refetch({ cancelRefetch: false });
  });
  useEffect(() => {
    if (isFocused) refresh();
  }, [isFocused]);
}
