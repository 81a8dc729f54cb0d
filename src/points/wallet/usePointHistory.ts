import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';

import { splitStackAtLogin } from '@/accounts/signInStacks';
import { queryClient } from '@/core/api/query';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { isEmpty } from '@/core/utils';

import { fetchPointList } from '../pointApi';

const POINT_LIST = 'pointList';

/** True if no page of the history is cached, so that it will be loaded from the first one. */
export const isHistoryRemoved = () =>
  queryClient.getQueriesData({ queryKey: [POINT_LIST] }).every(([, data]) => data === undefined);

/**
 * Loads the history page by page. It can change on other screens, so its pages are removed from the cache when the user
 * opens one, and it starts from the first page again. Only the login, which opens when a session expires, removes nothing.
 */
export function usePointHistory() {
  const isLoggedIn = useIsLoggedIn();
  const isFocused = useIsScreenFocused();

  useEffect(() => {
    if (!isFocused) return undefined;
    return () => {
      if (splitStackAtLogin().signIn.length === 0) queryClient.removeQueries({ queryKey: [POINT_LIST] });
    };
  }, [isFocused]);

  return useInfiniteQuery({
    queryKey: [POINT_LIST, { isLoggedIn }],
    queryFn: ({ pageParam: lastId }) => fetchPointList({ lastId }),
    initialPageParam: undefined as number | undefined,
    getNextPageParam: ({ lastId }) => (isEmpty(lastId) ? undefined : lastId),
    enabled: isFocused,
    // The balance above the history is also refetched when the app returns to the foreground.
    refetchOnWindowFocus: true,
  });
}
