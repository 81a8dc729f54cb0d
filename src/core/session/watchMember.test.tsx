/*
 * Checks which cached answers and waiting mutations survive a change of session in the app's
 * store. Queries answer with the access token in use when they run, so a cached value shows whose
 * session loaded it. Every test starts as member 1 with an empty query cache, but the store itself
 * is shared, so a guest token set in one test is still there in the next.
 */
import { useQuery } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { usesGuestToken, queryClient, sameForEveryone } from '@/core/api/query';
import { store } from '@/shell/store';
import { sessionOf, signInAs } from '@test/signInAs';
import { wrapper } from '@test/wrapper';

import {
  handleCleanUpAction,
  successGuestLoginAction,
  successLoginAction,
  successLogoutAction,
} from './authSlice';
import { useIsLoggedIn } from './useIsLoggedIn';

const whoAsks = async () => store.getState().auth.accessToken ?? 'nobody';

beforeEach(() => {
  queryClient.clear();
  signInAs(1);
});

test.each([
  ['a logout', successLogoutAction()],
  ['an expired session', handleCleanUpAction()],
  ["another member's login", successLoginAction(sessionOf(2))],
])('%s removes all cached answers that are not the same for everyone', async (_, change) => {
  await queryClient.prefetchQuery({ queryKey: ['points'], queryFn: whoAsks });
  await queryClient.prefetchQuery({ queryKey: ['brands'], queryFn: whoAsks, ...sameForEveryone });
  store.dispatch(change);
  expect([queryClient.getQueryData(['points']), queryClient.getQueryData(['brands'])]).toEqual([
    undefined,
    'kavrin-member-1',
  ]);
});

test("the login of another guest removes only the former guest's answers", async () => {
  // The member stays the same in both rounds, so `posts` is kept. The new guest token alone
  // triggers the reset, and `box` is loaded again before the second round to have something to
  // lose.
  const drop = async (guestAccessToken: string) => {
    await queryClient.prefetchQuery({ queryKey: ['box'], queryFn: whoAsks, ...usesGuestToken });
    await queryClient.prefetchQuery({ queryKey: ['posts'], queryFn: whoAsks });
    store.dispatch(successGuestLoginAction({ guestAccessToken }));
    return [queryClient.getQueryData(['box']), queryClient.getQueryData(['posts'])];
  };
  expect([await drop('one'), await drop('other')]).toEqual(Array(2).fill([undefined, 'kavrin-member-1']));
});

test("a guest's answers stay when a member signs in, but not those that the member has loaded in their place", async () => {
  const box = { queryKey: ['box'], queryFn: whoAsks, ...usesGuestToken };
  store.dispatch(handleCleanUpAction());
  await queryClient.prefetchQuery(box);
  // Nobody was signed in before this, and the guest token has not changed, so the guest's answer
  // is still the guest's own.
  signInAs(1);
  expect(queryClient.getQueryData(['box'])).toBe('nobody');
  await queryClient.fetchQuery(box);
  // What counts now is that a member was signed in before the change: guest queries may then hold
  // that member's data, even with the same guest token.
  store.dispatch(handleCleanUpAction());
  expect(queryClient.getQueryData(['box'])).toBeUndefined();
});

test('a waiting mutation is not sent after another member has signed in', async () => {
  const saveDraft = jest.fn(whoAsks);
  let answer: (who: string) => void = () => undefined;
  const held = () => new Promise<string>((resolve) => (answer = resolve));
  // Mutations with the same scope `id` run one after the other, so the second pauses until
  // `answer` ends the first.
  const [former, waiting] = [held, saveDraft].map((mutationFn) =>
    queryClient.getMutationCache().build(queryClient, { mutationFn, scope: { id: 'draft' } }),
  );
  const formerEnd = former!.execute(undefined);
  // Not awaited, because this promise never settles once the mutation has been dropped from the
  // cache.
  void waiting!.execute(undefined);
  await waitFor(() => expect(waiting!.state.isPaused).toBe(true));
  // Member 2 differs from the owner of the drafts, so the mutation cache is cleared. It must
  // happen before `answer`, as the end of the first mutation would otherwise start the second.
  store.dispatch(successLoginAction(sessionOf(2)));
  answer('kavrin-member-1');
  await formerEnd;
  await queryClient.resumePausedMutations();
  expect(saveDraft).not.toHaveBeenCalled();
});

test('after a logout a screen reloads its public data, and sends no request that needs a member', async () => {
  const askForPoints = jest.fn(whoAsks);
  const useScreen = () => {
    const isLoggedIn = useIsLoggedIn();
    return [
      useQuery({ queryKey: ['events'], queryFn: whoAsks }).data,
      useQuery({ queryKey: ['points', { isLoggedIn }], queryFn: askForPoints, enabled: isLoggedIn }).data,
    ];
  };
  const { result } = renderHook(useScreen, { wrapper });
  await waitFor(() => expect(result.current).toEqual(['kavrin-member-1', 'kavrin-member-1']));

  act(() => void store.dispatch(successLogoutAction()));
  await waitFor(() => expect(result.current).toEqual(['nobody', undefined]));
  // The reload waits for a timeout, and by then the screen has rendered with `enabled` false.
  // Reloading at once would ask for the points a second time, without a member.
  expect(askForPoints).toHaveBeenCalledTimes(1);
});
