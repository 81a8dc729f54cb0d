import { NavigationRouteContext } from '@react-navigation/native';
import { onlineManager } from '@tanstack/react-query';
import { use, useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';

import { lineReturn } from '@/core/api/query';

import { useIsInFront } from './useIsInFront';
import { watchAppReturn } from './watchAppReturn';

/** A line that comes and goes has to last this long. What follows it by itself has begun by then. */
const STEADY = 1000;

/** What was asked for on a dead line may fail this long after its return: no request waits longer. */
const LATEST_FAILURE = 15_000;

/**
 * Runs once after each loss of the line, when that is back and the component's screen in front. A component that comes
 * only then, with a late failure, has its turn too, unless its screen has tried again already.
 */
export function useWhenOnlineAgain(action: () => void): void {
  const isInFront = useIsInFront();
  const screen = use(NavigationRouteContext)?.key;
  const run = useEffectEvent(action);
  const isDue = useRef(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    if (Date.now() - lineReturn.time < LATEST_FAILURE && !lineReturn.triedOn.has(screen))
      isDue.current = true;
    function follow(): void {
      clearTimeout(timer);
      if (!onlineManager.isOnline()) isDue.current = true;
      else if (isDue.current && isInFront && AppState.currentState !== 'background')
        timer = setTimeout(() => {
          isDue.current = false;
          lineReturn.triedOn.add(screen);
          run();
        }, STEADY);
    }
    follow();
    const stops = [onlineManager.subscribe(follow), watchAppReturn(follow)];
    return () => {
      clearTimeout(timer);
      stops.forEach((stop) => stop());
    };
  }, [isInFront, screen]);
}
