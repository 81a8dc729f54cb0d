import { NavigationContext } from '@react-navigation/native';
import {
  focusManager,
  onlineManager,
  QueryClient,
  QueryClientContext,
  type Query,
} from '@tanstack/react-query';
import { use, useEffect, useLayoutEffect, useState, type ReactNode } from 'react';

import { isFromBefore, isMissing, isOutdated, queryClient } from '@/core/api/query';
import { useIsInFront } from '@/core/navigation/useIsInFront';

import { screenInFront, type ShownLoads } from './load';

/**
 * Around every screen. When the screen, or the app with it, comes back to the front, all that it has read from a
 * server follows `isOutdated`: screens decide nothing. When the line is back, the screen in front asks for what is missing,
 * and its queries for what is stale. One that is covered waits for its turn.
 */
export function ScreenData({ children }: { children: ReactNode }) {
  const navigation = use(NavigationContext);
  const isInFront = useIsInFront();
  const [loads] = useState<ShownLoads>(() => new Map());
  // The one cache. Its own default tells the screen's queries from all others.
  const [client] = useState(() => {
    const isDue = ({ state }: Query) => navigation?.isFocused() !== false && isFromBefore(state);
    const { queries, ...defaults } = queryClient.getDefaultOptions();
    return new QueryClient({
      queryCache: queryClient.getQueryCache(),
      mutationCache: queryClient.getMutationCache(),
      defaultOptions: {
        ...defaults,
        queries: {
          ...queries,
          refetchOnWindowFocus: isDue,
          refetchOnReconnect: isDue,
        },
      },
    });
  });

  useEffect(() => {
    if (!isInFront) return undefined;
    const following = (isDue: typeof isOutdated) => (isThere: boolean) => {
      // A screen that is being left still listens while the next one opens.
      if (isThere && screenInFront.loads === loads) loads.forEach((follow) => follow(isDue));
    };
    const stops = [
      focusManager.subscribe(following(isOutdated)),
      onlineManager.subscribe(following(isMissing)),
    ];
    focusManager.onFocus();
    return () => stops.forEach((stop) => stop());
  }, [isInFront, loads]);

  return (
    <QueryClientContext value={client}>
      <Claim loads={loads} isInFront={isInFront} />
      {children}
    </QueryClientContext>
  );
}

/**
 * Stands before the screen, so that what the screen loads in its first effects is its own already. The navigation tells of
 * the way back from a screen that has left at once, as for a link to the store: nothing was rendered for it here.
 */
function Claim({ loads, isInFront }: { loads: ShownLoads; isInFront: boolean }) {
  const navigation = use(NavigationContext);
  useLayoutEffect(() => {
    const claim = () => void (screenInFront.loads = loads);
    if (isInFront) claim();
    return navigation?.addListener('focus', claim);
  }, [loads, navigation, isInFront]);
  return null;
}
