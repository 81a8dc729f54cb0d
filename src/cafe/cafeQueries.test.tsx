import { act, renderHook, waitFor } from '@testing-library/react-native';

import { queryClient } from '@/core/api/query';
import { runService } from '@test/service';
import { wrapper } from '@test/wrapper';

import { useFetchPopularCafes } from './cafeQueries';
import { fetchForumList } from './cafeQueryApi';

runService();

test('the cafes can be read to the last', async () => {
  const { result: list } = renderHook(useFetchPopularCafes, { wrapper });
  await waitFor(() => expect(list.current.data).toBeDefined());
  while (list.current.hasNextPage) await act(async () => void (await list.current.fetchNextPage()));

  const pages = queryClient.getQueriesData<{ pages: unknown[] }>({ queryKey: ['forumList'] })[0]![1]!.pages;
  expect(pages.length).toBeGreaterThan(1);
  expect((await fetchForumList({ page: pages.length + 1 })).result).toEqual([]);
});
