/*
 * Runs the car list hooks in a rendered component against a fake service. The replies carry the
 * request's authorization header or grade ID as the model name, so an assertion on the model shows
 * for whom a list was fetched. `hasCars` decides if the server has cars for the member. Before
 * each test it is reset, the request log is emptied and the member is signed out.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { queryClient } from '@/core/api/query';
import { successLogoutAction } from '@/core/session/authSlice';
import { store } from '@/shell/store';
import { answerWithData, createRoute } from '@service/http';
import { runService } from '@test/service';
import { signInAs } from '@test/signInAs';
import { wrapper } from '@test/wrapper';

import {
  useFetchSimilarCars,
  useFetchUserInterestedCarPreview,
  useFetchUserRecentlyViewedCar,
} from './userQueries';

/** A list with one car. Its model name shows for whom the list was requested. */
const carsOf = (model: unknown) => [{ model }];

/**
 * The route handlers read this at each request, so a test can change it between the first fetch
 * and a refetch.
 */
let hasCars = true;

const service = runService({
  overrides: [
    createRoute('main', 'GET', 'v7.1/user/car/interest', ({ headers }) => ({
      body: hasCars ? { interest: { type: 'BOOKMARK', list: carsOf(headers.authorization) } } : null,
    })),
    createRoute('main', 'GET', 'v7/user/car/view/grade', ({ headers }) =>
      answerWithData(hasCars ? { infos: carsOf(headers.authorization) } : null),
    ),
    createRoute('main', 'GET', 'v7.1/car/:id/recommend', ({ params }) => answerWithData(carsOf(params.id))),
  ],
});

const signIn = (member: number) => act(() => signInAs(member));

beforeEach(() => {
  hasCars = true;
  service.current.requests.length = 0;
  store.dispatch(successLogoutAction());
});

/**
 * The accessors return a plain list for both hooks. The first hook has it in `data.list`, the
 * second directly in `data`.
 */
const LISTS = [
  ['interest', () => useFetchUserInterestedCarPreview()?.data.list],
  ['recently viewed', () => useFetchUserRecentlyViewedCar(true)?.data],
] as const;

test.each(LISTS)('the %s cars disappear when the server has none any more', async (_, useCars) => {
  signIn(1);
  const { result } = renderHook(useCars, { wrapper });
  await waitFor(() => expect(result.current).toHaveLength(1));
  hasCars = false;
  await act(() => queryClient.refetchQueries());
  await waitFor(() => expect(result.current).toBeUndefined());
});

test.each(LISTS)(
  "a member's %s cars are never shown to the next member, and not requested without a login",
  async (_, useCars) => {
    // Collects the model of every render, so that even a single render with the wrong member's
    // cars is noticed.
    const shown: unknown[] = [];
    renderHook(() => shown.push(useCars()?.[0]?.model), { wrapper });
    signIn(1);
    await waitFor(() => expect(shown).toContain('Bearer kavrin-member-1'));

    shown.length = 0;
    act(() => void store.dispatch(successLogoutAction()));
    signIn(2);
    await waitFor(() => expect(shown).toContain('Bearer kavrin-member-2'));
    expect(shown).not.toContain('Bearer kavrin-member-1');
    // One request for each member. A third one would mean that a list was also requested while
    // nobody was signed in.
    expect(service.current.requests).toHaveLength(2);
  },
);

test('similar cars are requested for the grade 0, but not without a grade', async () => {
  // 0 is falsy, so a plain truth test of the grade would skip it.
  const useBoth = () => [useFetchSimilarCars(undefined), useFetchSimilarCars(0)];
  const { result } = renderHook(useBoth, { wrapper });
  await waitFor(() => expect(result.current).toEqual([undefined, { data: carsOf('0'), isLoading: false }]));
  expect(service.current.requests.map(({ url }) => url.search)).toEqual(['?type=price']);
});
