import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect } from 'react';

import { splitStackAtLogin } from '@/accounts/signInStacks';
import { queryClient } from '@/core/api/query';
import { useIsScreenFocused } from '@/core/navigation/useIsScreenFocused';
import { useIsLoggedIn } from '@/core/session/useIsLoggedIn';
import { isEmpty } from '@/core/utils';

import { fetchPointList } from '../pointApi';

const POINT_LIST = 'pointList';

/** Whether the next visit starts from the first page. */
export const isHistoryDropped = () =>
  queryClient.getQueriesData({ queryKey: [POINT_LIST] }).every(([, data]) => data === undefined);

/**
 * The history, page by page. Points come and go on other screens, so each return starts from the first page. The
 * login over an expired session is no such screen.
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
    // The balance above it comes anew, too.
    refetchOnWindowFocus: true,
  });
}
