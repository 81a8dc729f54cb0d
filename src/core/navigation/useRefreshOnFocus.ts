import { useEffect, useEffectEvent } from 'react';

import { useIsScreenFocused } from './useIsScreenFocused';
import { useOnFocusOrForeground } from './useOnFocusOrForeground';

/** With `cancelRefetch: false`, a request that is already in flight is not sent a second time. */
type Refetch = (options: { cancelRefetch: false }) => unknown;

/**
 * Refetches a query whenever the screen is focused, and when the app returns to the foreground on this screen. For data
 * that can change on other screens or devices.
 */
export function useRefreshOnFocus(refetch: Refetch, enabled = true): void {
  useOnFocusOrForeground(() => {
    if (enabled) void refetch({ cancelRefetch: false });
  });
}

/**
 * Refetches a query whenever the screen is focused, but not when the app returns to the foreground. For long lists.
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
