import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { queryClient } from '@/core/api/query';
import { setAccessTokenAction, successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { ok, on } from '@service/http';
import { runService } from '@test/service';

import {
  useFetchSimilarCars,
  useFetchUserInterestedCarPreview,
  useFetchUserRecentlyViewedCar,
} from './userQueries';

/** Each list holds one car, whose model tells who asked. */
const carsOf = (model: unknown) => [{ model }];

const service = runService({
  overrides: [
    on('main', 'GET', 'v7.1/user/car/interest', ({ headers }) => ({
      body: { interest: { type: 'BOOKMARK', list: carsOf(headers.authorization) } },
    })),
    on('main', 'GET', 'v7/user/car/view/grade', ({ headers }) =>
      ok({ infos: carsOf(headers.authorization) }),
    ),
    on('main', 'GET', 'v7.1/car/:id/recommend', ({ params }) => ok(carsOf(params.id))),
  ],
});

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  </Provider>
);

const signIn = (accessToken: string) => act(() => void store.dispatch(setAccessTokenAction({ accessToken })));

beforeEach(() => {
  service.current.requests.length = 0;
  store.dispatch(successLogoutAction());
});

test.each([
  ['interest', () => useFetchUserInterestedCarPreview()?.data.list],
  ['recently viewed', () => useFetchUserRecentlyViewedCar(true)?.data],
])("a member's %s cars are never shown to the next, nor asked for without a member", async (_, useCars) => {
  const shown: unknown[] = [];
  renderHook(() => shown.push(useCars()?.[0]?.model), { wrapper });
  signIn('first');
  await waitFor(() => expect(shown).toContain('Bearer first'));

  shown.length = 0;
  act(() => void store.dispatch(successLogoutAction()));
  signIn('second');
  await waitFor(() => expect(shown).toContain('Bearer second'));
  expect(shown).not.toContain('Bearer first');
  expect(service.current.requests).toHaveLength(2);
});

test('similar cars are asked for grade 0, and not without a grade', async () => {
  const useBoth = () => [useFetchSimilarCars(undefined), useFetchSimilarCars(0)];
  const { result } = renderHook(useBoth, { wrapper });
  await waitFor(() => expect(result.current).toEqual([undefined, { data: carsOf('0'), isLoading: false }]));
  expect(service.current.requests.map(({ url }) => url.search)).toEqual(['?type=price']);
});
