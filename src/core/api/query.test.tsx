import { onlineManager, QueryClientProvider, useQuery } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { expireSessionAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { createRoute } from '@service/http';
import { runService } from '@test/service';

import { USER_CONTENTS } from './apiPaths';
import { createBearerHeader } from './bearerHeader';
import { apiClient } from './http';
import { queryClient, sameForEveryone, refetchAfterChange, useMutationApi, useQueryApi } from './query';

let statuses: Record<string, number[]> = {};
const service = runService({
  overrides: [
    createRoute('main', 'GET', '/v7/refused', () => ({ status: 400, body: { message: '안 돼요' } })),
    createRoute('main', 'GET', '/v7/list', ({ url }) => ({ body: { data: url.search } })),
    createRoute('main', 'GET', '/v7/own', ({ url }) => ({ status: statuses[url.search]!.shift()! })),
    createRoute('main', 'POST', '/v7/vote', ({ body }) => ({ body: { data: body } })),
  ],
});

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);
const getPaths = () => service.current.requests.map(({ method, url }) => `${method} ${url.pathname}`);

beforeEach(() => {
  queryClient.clear();
  service.current.requests.length = 0;
});
afterAll(() => queryClient.clear());

test('two queries with the same key share one request for three seconds', async () => {
  const key = ['v7/list', { page: 2 }] as const;
  const first = renderHook(() => useQueryApi(key), { wrapper });
  await waitFor(() => expect(first.result.current.data).toEqual({ data: '?page=2' }));
  expect(queryClient.getQueryData(key)).toBe(first.result.current.data);
  const second = renderHook(() => useQueryApi(key), { wrapper });
  expect(second.result.current.data).toBe(first.result.current.data);
  expect(getPaths()).toEqual(['GET /v7/list']);
});

test('a disabled query sends nothing', async () => {
  const { result } = renderHook(() => useQueryApi('v7/list', { queryConfig: { enabled: false } }), {
    wrapper,
  });
  await act(async () => undefined);
  expect([result.current.data, getPaths()]).toEqual([undefined, []]);
});

test('a refused query returns the body of the error reply, and is not sent again', async () => {
  const { result } = renderHook(() => useQueryApi('v7/refused'), { wrapper });
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(result.current.error).toMatchObject({ response: { status: 400 } });
  await waitFor(() => expect(result.current.data).toEqual({ message: '안 돼요' }));
  expect(getPaths()).toEqual(['GET /v7/refused']);
});

describe('a session that has expired', () => {
  const useOwn = (name: string) =>
    useQuery({
      queryKey: [name],
      queryFn: async () => (await apiClient.get(`v7/own?${name}`)).status,
      retryDelay: 0,
    });
  const begin = () => renderHook(() => [useOwn('one'), useOwn('two')], { wrapper }).result;

  test.each([
    ['opens the login if the retry of a normal query is refused', true, [503, 401], [], true],
    ['opens no login for queries that were paused until the device was online', false, [], [401], false],
    ['opens no login for automatic refetches after the device was offline', true, [401], [503, 401], false],
  ])('%s', async (_, isOnline, first, next, opensLogin) => {
    statuses = { '?one': [...first, ...next], '?two': [...first, ...next] };
    const dispatch = jest.spyOn(store, 'dispatch').mockClear();
    const untilLeft = (left: number[]) =>
      waitFor(() => {
        expect(statuses).toEqual({ '?one': left, '?two': left });
        expect(result.current.every(({ fetchStatus }) => fetchStatus !== 'fetching')).toBe(true);
      });
    onlineManager.setOnline(isOnline);
    const result = begin();
    await untilLeft(next);
    if (next.length > 0) {
      dispatch.mockClear();
      for (const online of [false, true]) await act(async () => onlineManager.setOnline(online));
      await untilLeft([]);
    }
    expect(dispatch.mock.calls.some(([{ type }]) => type === expireSessionAction.type)).toBe(opensLogin);
  });

  test.each([
    ['before it was sent', [], [401]],
    ['after a failed try', [503], []],
  ])(
    'opens no login for a refetch that was paused %s and whose screen has closed, but opens it for the next query',
    async (_, beforePause, afterPause) => {
      statuses = { '?one': [200, ...beforePause, ...afterPause, 401] };
      const dispatch = jest.spyOn(store, 'dispatch').mockClear();
      const hasOpenedLogin = () =>
        dispatch.mock.calls.some(([{ type }]) => type === expireSessionAction.type);
      const fetchStatus = () => queryClient.getQueryState(['one'])?.fetchStatus;
      renderHook(() => undefined, { wrapper }); // Other parts of the app stay mounted.
      const { result, unmount } = renderHook(() => useOwn('one'), { wrapper });
      await waitFor(() => expect(result.current.isSuccess).toBe(true));

      const isSent = beforePause.length > 0;
      onlineManager.setOnline(isSent);
      act(() => void result.current.refetch());
      onlineManager.setOnline(false);
      await waitFor(() => expect(fetchStatus()).toBe('paused'));
      unmount();
      onlineManager.setOnline(true);
      await waitFor(() => expect([statuses['?one'], fetchStatus()]).toEqual([[401], 'idle']));
      expect(hasOpenedLogin()).toBe(false);

      const { result: next } = renderHook(() => useOwn('one'), { wrapper });
      act(() => void next.current.refetch());
      await waitFor(() => expect(hasOpenedLogin()).toBe(true));
    },
  );
});

test('a mutation sends its body with the method from the request options', async () => {
  const { result } = renderHook(() => useMutationApi({ requestConfig: { method: 'POST' } }), { wrapper });
  await act(() => result.current.mutateAsync({ url: 'v7/vote', body: { choice: 1 } }));
  await waitFor(() => expect(result.current.data).toEqual({ data: { choice: 1 } }));
  expect(result.current.isError).toBe(false);
});

test.each([undefined, false])(
  'after the change of a setting that was %s, the answer to an earlier request is ignored',
  async (shown) => {
    const answers: ((isOn: boolean) => void)[] = [];
    const queryFn = () => new Promise<boolean>((resolve) => answers.push(resolve));
    const query = { queryKey: ['setting'], queryFn };
    queryClient.setQueryData(query.queryKey, shown);
    const { result } = renderHook(() => useQuery(query), { wrapper });
    const early = queryClient.fetchQuery({ ...query, staleTime: 0 });

    refetchAfterChange(query);
    answers[0]!(false);
    await act(async () => undefined);
    expect(result.current.data).toBe(shown);
    answers[1]!(true);
    await waitFor(() => expect(result.current.data).toBe(true));
    expect(await early).toBe(true);
  },
);

test.each([
  ['a request to a path that needs the token', () => apiClient.get(`v7/${USER_CONTENTS}`)],
  ['the token itself', () => apiClient.get('v7/list', { headers: createBearerHeader('token') })],
])('a query that is marked as `sameForEveryone` fails if it sends %s', async (_, queryFn) => {
  jest.spyOn(console, 'error').mockReturnValue();
  const query = { queryKey: ['own'], queryFn, retry: false, ...sameForEveryone };
  await expect(queryClient.fetchQuery(query)).rejects.toThrow("a member's own");
  expect(getPaths()).toEqual([]);
});
