import { QueryClientProvider, useInfiniteQuery, type InfiniteData } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { settled } from '@test/settled';

import { pageByPage, reloadFromTop } from './pages';
import { queryClient } from './query';

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);
const queryKey = ['rows'];

/** Rows from the newest, two on a page. Each page is asked for by the last row of the one before. */
let rows: string[];
const fetchPage = jest.fn((after: string) => {
  const start = after ? rows.indexOf(after) + 1 : 0;
  return Promise.resolve(rows.slice(start, start + 2));
});

const useRows = () =>
  useInfiniteQuery({
    queryKey,
    queryFn: (context) => pageByPage(context, fetchPage),
    initialPageParam: '',
    getNextPageParam: (page) => page[1],
  });

afterAll(() => queryClient.clear());

test.each([
  ['one who comes back keeps the place', () => queryClient.refetchQueries({ queryKey }), 'abcdef', ['']],
  [
    'a change asks for all pages',
    () => queryClient.invalidateQueries({ queryKey }),
    'abcdef',
    ['', 'b', 'd'],
  ],
  ['a pull starts again', () => reloadFromTop(queryKey), 'ab', ['']],
  [
    'pages that no longer follow are loaded too',
    () => {
      rows = ['new', ...rows];
      return queryClient.refetchQueries({ queryKey });
    },
    'newabcde',
    ['', 'a', 'c'],
  ],
])('%s', async (_, reload, shown, asked) => {
  rows = [...'abcdefgh'];
  queryClient.clear();
  const { result, unmount } = renderHook(useRows, { wrapper });
  await settled();
  for (let page = 1; page < 3; page += 1) {
    act(() => void result.current.fetchNextPage());
    await settled();
  }
  fetchPage.mockClear();

  act(() => void reload());
  await settled();
  expect(queryClient.getQueryData<InfiniteData<string[]>>(queryKey)?.pages.flat().join('')).toBe(shown);
  expect(fetchPage.mock.calls.flat()).toEqual(asked);
  unmount();
});
