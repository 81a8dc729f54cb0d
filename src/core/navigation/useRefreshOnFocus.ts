import { useWhenInFront } from './useWhenInFront';

type Refetch = (options: { cancelRefetch: false }) => unknown;

/**
 * For what changes on other screens and devices: asks anew whenever the screen, or the app with it, comes back to the
 * front. Its first load does for the first time.
 */
export function useRefreshOnFocus(refetch: Refetch, enabled = true): void {
  useWhenInFront(() => {
    if (enabled) void refetch({ cancelRefetch: false });
  });
}
