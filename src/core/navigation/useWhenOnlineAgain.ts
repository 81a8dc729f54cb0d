import { onlineManager } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';

import { useIsInFront } from './useIsInFront';
import { watchAppReturn } from './watchAppReturn';

/** A line that comes and goes has to last this long. What follows it by itself has begun by then. */
const STEADY = 1000;

/** Runs once after each loss of the line, when that is back and the component's screen in front. */
export function useWhenOnlineAgain(action: () => void): void {
  const isInFront = useIsInFront();
  const run = useEffectEvent(action);
  const isDue = useRef(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    function follow(): void {
      clearTimeout(timer);
      if (!onlineManager.isOnline()) isDue.current = true;
      else if (isDue.current && isInFront && AppState.currentState !== 'background')
        timer = setTimeout(() => {
          isDue.current = false;
          run();
        }, STEADY);
    }
    follow();
    const stops = [onlineManager.subscribe(follow), watchAppReturn(follow)];
    return () => {
      clearTimeout(timer);
      stops.forEach((stop) => stop());
    };
  }, [isInFront]);
}
