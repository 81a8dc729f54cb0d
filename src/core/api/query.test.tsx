import { onlineManager, QueryClientProvider, useQuery } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { expireSessionAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { on } from '@service/http';
import { runService } from '@test/service';

import { USER_CONTENTS } from './apiPaths';
import { bearer } from './bearer';
import { apiClient } from './http';
import { queryClient, sameForEveryone, showTrueState, useMutationApi, useQueryApi } from './query';

let statuses: number[] = [];
const service = runService({
  overrides: [
    on('main', 'GET', '/v7/refused', () => ({ status: 400, body: { message: '안 돼요' } })),
    on('main', 'GET', '/v7/list', ({ url }) => ({ body: { data: url.search } })),
    on('main', 'GET', '/v7/own', () => ({ status: statuses.shift()! })),
    on('main', 'POST', '/v7/vote', ({ body }) => ({ body: { data: body } })),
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

test('a read is shared under its key for three seconds', async () => {
  const key = ['v7/list', { page: 2 }] as const;
  const first = renderHook(() => useQueryApi(key), { wrapper });
  await waitFor(() => expect(first.result.current.data).toEqual({ data: '?page=2' }));
  expect(queryClient.getQueryData(key)).toBe(first.result.current.data);
  const second = renderHook(() => useQueryApi(key), { wrapper });
  expect(second.result.current.data).toBe(first.result.current.data);
  expect(getPaths()).toEqual(['GET /v7/list']);
});

test('a read that is switched off sends nothing', async () => {
  const { result } = renderHook(() => useQueryApi('v7/list', { queryConfig: { enabled: false } }), {
    wrapper,
  });
  await act(async () => undefined);
  expect([result.current.data, getPaths()]).toEqual([undefined, []]);
});

test('a refused read hands over the answer of the server, without another attempt', async () => {
  const { result } = renderHook(() => useQueryApi('v7/refused'), { wrapper });
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(result.current.error).toMatchObject({ response: { status: 400 } });
  await waitFor(() => expect(result.current.data).toEqual({ message: '안 돼요' }));
  expect(getPaths()).toEqual(['GET /v7/refused']);
});

describe('a session that has expired', () => {
  const begin = () => {
    const query = { queryKey: ['own'], queryFn: () => apiClient.get('v7/own'), retryDelay: 0 };
    return renderHook(() => useQuery(query), { wrapper }).result;
  };
  const returnOnline = () => act(async () => onlineManager.setOnline(true));

  test.each([
    ['opens the login with a further try of what was asked for', [503, 401], () => undefined, 1],
    ['opens none for what goes on with the line', [401], returnOnline, 0],
    ['opens none for what comes anew with the line', [401, 503, 401], returnOnline, 0],
  ])('%s', async (_, answers, goOn, count) => {
    statuses = answers;
    const dispatch = jest.spyOn(store, 'dispatch').mockClear();
    if (answers.length === 1) onlineManager.setOnline(false);
    const result = begin();
    if (answers.length === 3) {
      await waitFor(() => expect(result.current.isError).toBe(true));
      onlineManager.setOnline(false);
      dispatch.mockClear();
    }
    await goOn();
    await waitFor(() => expect([statuses, result.current.isError]).toEqual([[], true]));
    expect(dispatch.mock.calls.filter(([{ type }]) => type === expireSessionAction.type)).toHaveLength(count);
  });
});

test('a write sends its body by the method of the request options', async () => {
  const { result } = renderHook(() => useMutationApi({ requestConfig: { method: 'POST' } }), { wrapper });
  await act(() => result.current.mutateAsync({ url: 'v7/vote', body: { choice: 1 } }));
  await waitFor(() => expect(result.current.data).toEqual({ data: { choice: 1 } }));
  expect(result.current.isError).toBe(false);
});

test.each([undefined, false])(
  'after a change of %s, an answer that was asked for before it counts no more',
  async (shown) => {
    const answers: ((isOn: boolean) => void)[] = [];
    const queryFn = () => new Promise<boolean>((resolve) => answers.push(resolve));
    const query = { queryKey: ['setting'], queryFn };
    queryClient.setQueryData(query.queryKey, shown);
    const { result } = renderHook(() => useQuery(query), { wrapper });
    const early = queryClient.fetchQuery({ ...query, staleTime: 0 });

    showTrueState(query);
    answers[0]!(false);
    await act(async () => undefined);
    expect(result.current.data).toBe(shown);
    answers[1]!(true);
    await waitFor(() => expect(result.current.data).toBe(true));
    expect(await early).toBe(true);
  },
);

test.each([
  ['a path that gets the token', () => apiClient.get(`v7/${USER_CONTENTS}`)],
  ['the token itself', () => apiClient.get('v7/list', { headers: bearer('token') })],
])('a query with %s can be no answer for everyone', async (_, queryFn) => {
  jest.spyOn(console, 'error').mockReturnValue();
  const query = { queryKey: ['own'], queryFn, retry: false, ...sameForEveryone };
  await expect(queryClient.fetchQuery(query)).rejects.toThrow("a member's own");
  expect(getPaths()).toEqual([]);
});
