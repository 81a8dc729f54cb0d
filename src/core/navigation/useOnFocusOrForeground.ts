import { useEffect, useEffectEvent } from 'react';

import { subscribeToForeground } from './subscribeToForeground';
import { useIsScreenFocused } from './useIsScreenFocused';

/**
 * Runs the action whenever the component's screen is focused, and when the app returns to the foreground on this
 * screen.
 */
export function useOnFocusOrForeground(action: () => void): void {
  const isFocused = useIsScreenFocused();
  const run = useEffectEvent(action);
  useEffect(() => {
    if (!isFocused) return undefined;
    run();
    return subscribeToForeground(() => run());
  }, [isFocused]);
}
