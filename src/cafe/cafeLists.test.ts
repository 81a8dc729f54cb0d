import { queryClient } from '@/core/api/query';

import { refreshJoinedPreview, showJoinInPlace } from './cafeLists';
import { JOINED_PREVIEW } from './cafeQueries';

import '@/shell/store';

const queryKey = [JOINED_PREVIEW, { isLoggedIn: true }];

test('back at the top, the joined cafes follow a join, but do not ask again after a failure', async () => {
  const load = jest.fn().mockRejectedValueOnce(new Error('down')).mockResolvedValue([]);
  await queryClient.fetchQuery({ queryKey, queryFn: load, retry: false }).catch(() => undefined);
  refreshJoinedPreview();
  expect(load).toHaveBeenCalledTimes(1);

  await queryClient.fetchQuery({ queryKey, queryFn: load });
  refreshJoinedPreview();
  expect(load).toHaveBeenCalledTimes(2);
  showJoinInPlace(1);
  refreshJoinedPreview();
  expect(load).toHaveBeenCalledTimes(3);
});
