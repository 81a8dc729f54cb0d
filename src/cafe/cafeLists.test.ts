import { QueryObserver } from '@tanstack/react-query';
import { waitFor } from '@testing-library/react-native';

import { queryClient } from '@/core/api/query';

import { updateCafeListsAfterJoin } from './cafeLists';
import { JOINED_CAFES_PREVIEW_KEY } from './cafeQueries';

import '@/shell/store';

test('a join refetches the joined cafes, but only if they were loaded before', async () => {
  const load = jest.fn().mockRejectedValueOnce(new Error('down')).mockResolvedValue([]);
  const queryKey = [JOINED_CAFES_PREVIEW_KEY, { isLoggedIn: true }];
  const shown = new QueryObserver(queryClient, { queryKey, queryFn: load, retry: false });
  const stop = shown.subscribe(() => undefined);
  await waitFor(() => expect(shown.getCurrentResult().isError).toBe(true));
  updateCafeListsAfterJoin(1);
  expect(shown.getCurrentResult().isError).toBe(true);
  expect(load).toHaveBeenCalledTimes(1);

  await shown.refetch();
  updateCafeListsAfterJoin(1);
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3));
  stop();
});
