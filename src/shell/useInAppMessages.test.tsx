/*
 * Tests `useInAppMessages` together with the two queries behind it, against service routes that
 * offer messages for two screens. `reachHome` opens the first screen and waits until its message
 * is in the query cache, and the tests then count the calls of `InAppMessageModal.show`.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { IN_APP_MESSAGE } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { successLogoutAction } from '@/core/session/authSlice';
import { InAppMessageModal } from '@/integrations/messages/InAppMessageModal';
import { useFetchInAppMessageList } from '@/integrations/messages/inAppMessageQueries';
import { answerWithData, createRoute } from '@service/http';
import { runService } from '@test/service';
import { settled } from '@test/settled';
import { signInAs } from '@test/signInAs';
import { wrapper } from '@test/wrapper';

import { store } from './store';
import { useInAppMessages } from './useInAppMessages';

runService({
  overrides: [
    createRoute('main', 'GET', 'v7.2/inapp/messages/enable', () =>
      answerWithData(['Recommend', 'CafeLanding']),
    ),
    createRoute('main', 'GET', 'v7.2/inapp/messages', ({ query }) =>
      answerWithData([
        { id: 1, key: query.get('key'), title: '공지', environment: 'A', banner: '', button: [] },
      ]),
    ),
  ],
});
/**
 * The spy has no replacement, so the real `show` still runs and the tests only count its calls.
 */
const show = jest.spyOn(InAppMessageModal, 'show');

async function reachHome() {
  const useScreens = () => ({ enter: useInAppMessages(), withMessages: useFetchInAppMessageList() });
  const { result } = renderHook(useScreens, { wrapper });
  // `enter` ignores a route that isn't in the loaded list, so calling it earlier would load no
  // message.
  await waitFor(() => expect(result.current.withMessages).toContain('Recommend'));
  await act(() => result.current.enter('Recommend'));
  // This holds for members too. It proves that their message was loaded, so a missing modal can't
  // be put down to missing data.
  await waitFor(() => expect(queryClient.getQueryData([IN_APP_MESSAGE, 'Recommend'])).toHaveLength(1));
  await settled();
  return result.current;
}

beforeEach(() => {
  jest.clearAllMocks();
  queryClient.clear();
});

test('a user who is not signed in sees the message of the first screen that has one, and no other', async () => {
  const { enter } = await reachHome();
  expect(show).toHaveBeenCalledTimes(1);
  // The second route has a message as well, but `hasMessages` is already true, so the effect that
  // shows messages doesn't run again.
  await act(() => enter('CafeLanding'));
  await settled();
  expect(show).toHaveBeenCalledTimes(1);
});

test('a member sees no message, also not after the logout', async () => {
  signInAs(1);
  await reachHome();
  // The logout changes `isLoggedIn`, on which the effect doesn't depend, so the message already
  // loaded stays unshown.
  act(() => void store.dispatch(successLogoutAction()));
  await settled();
  expect(show).not.toHaveBeenCalled();
});
