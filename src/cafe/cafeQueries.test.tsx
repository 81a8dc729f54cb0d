import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { store } from '@/shell/store';
import { runService } from '@test/service';

import { useFetchForumList } from './cafeQueries';
import { fetchForumList } from './cafeQueryApi';

runService();

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  </Provider>
);

test('the cafes can be read to the last', async () => {
  const { result: list } = renderHook(useFetchForumList, { wrapper });
  await waitFor(() => expect(list.current.data).toBeDefined());
  while (list.current.hasNextPage) await act(async () => void (await list.current.fetchNextPage()));

  const pages = queryClient.getQueriesData<{ pages: unknown[] }>({ queryKey: ['forumList'] })[0]![1]!.pages;
  expect(pages.length).toBeGreaterThan(1);
  expect((await fetchForumList({ page: pages.length + 1 })).result).toEqual([]);
});
