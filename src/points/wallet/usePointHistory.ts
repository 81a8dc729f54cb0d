import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';

import { splitScreensAtLogin } from '@/accounts/signInStacks';
import { queryClient } from '@/core/api/query';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { isEmpty } from '@/core/utils';

import { fetchPointList } from '../pointApi';

const POINT_LIST = 'pointList';

/** True if no page of the history is cached. */
export const isHistoryRemoved = () =>
  queryClient.getQueriesData({ queryKey: [POINT_LIST] }).every(([, data]) => data === undefined);

/** Loads the point history page by page. */
export function usePointHistory() {
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsScreenFocused();

  useEffect(() => {
    if (!isFocused) return undefined;
    // When the user opens another screen, remove all pages from the cache, because that screen may change the history.
    return () => {
      // The login doesn't change the history.
      const isLoginOpen = splitScreensAtLogin().signInStacks.length > 0;
      if (!isLoginOpen) queryClient.removeQueries({ queryKey: [POINT_LIST] });
    };
  }, [isFocused]);

  return useInfiniteQuery({
    queryKey: [POINT_LIST, { isLoggedIn }],
    queryFn: ({ pageParam: lastId }) => fetchPointList({ lastId }),
    initialPageParam: undefined as number | undefined,
    getNextPageParam: ({ lastId }) => (isEmpty(lastId) ? undefined : lastId),
    enabled: isFocused,
    // Refetch the history when the app returns to the foreground, like the balance above it.
    refetchOnWindowFocus: true,
  });
}
