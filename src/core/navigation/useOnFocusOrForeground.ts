import { useEffect, useEffectEvent } from 'react';

import { subscribeToForeground } from './subscribeToForeground';
import { useIsScreenFocused } from './useIsScreenFocused';

/** Runs whenever the component's screen comes to the front, in the app or together with it. */
export function useOnFocusOrForeground(action: () => void): void {
  const isInFront = useIsScreenFocused();
  const run = useEffectEvent(action);
  useEffect(() => {
    if (!isInFront) return undefined;
    run();
    return subscribeToForeground(() => run());
  }, [isInFront]);
}
