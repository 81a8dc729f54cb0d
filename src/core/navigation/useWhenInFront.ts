import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { useIsInFront } from './useIsInFront';

/** Runs whenever the component's screen comes to the front, in the app or together with it. */
export function useWhenInFront(action: () => void): void {
  const isInFront = useIsInFront();
  const run = useEffectEvent(action);
  useEffect(() => {
    if (!isInFront) return;
    run();
    const listener = AppState.addEventListener('change', (state) => state === 'active' && run());
    return () => listener.remove();
  }, [isInFront]);
}
