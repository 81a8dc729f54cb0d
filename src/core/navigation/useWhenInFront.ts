import { useEffect, useEffectEvent } from 'react';

import { useIsInFront } from './useIsInFront';
import { watchAppReturn } from './watchAppReturn';

/** Runs whenever the component's screen comes to the front, in the app or together with it. */
export function useWhenInFront(action: () => void): void {
  const isInFront = useIsInFront();
  const run = useEffectEvent(action);
  useEffect(() => {
    if (!isInFront) return undefined;
    run();
    return watchAppReturn(() => run());
  }, [isInFront]);
}
