import { useEffect, useEffectEvent } from 'react';

import { subscribeToForeground } from './subscribeToForeground';
import { useIsScreenFocused } from './useIsScreenFocused';

/**
 * Runs the action whenever the component's screen gets the focus, and when the app returns to the foreground with it.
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
