import { act } from '@testing-library/react-native';

import { getRootState, navigateGoBack } from '@/core/navigation/navigation';
import { expireSessionAction, followStoredSessionAction, memberLeftAction } from '@/core/session/authSlice';
import { Toast } from '@/ui/overlays/Toast';
import { flush, getFocusedRoute, getRootRouteNames, renderLoginApp, type RouteToOpen } from '@test/loginApp';

import { store } from './store';

const show = jest.spyOn(Toast, 'show');
const dispatch = jest.spyOn(store, 'dispatch');

const signIn = (userId: number, accessToken = `token of ${userId}`) =>
  act(async () => {
    store.dispatch(
      followStoredSessionAction({ ...store.getState().auth, accessToken, userId, isExpired: false }),
    );
  });

const refuse = (...urls: string[]) =>
  act(async () => urls.forEach((url) => store.dispatch(expireSessionAction(url))));

const keys = () => getRootState()!.routes.map(({ key }) => key);

const POST: RouteToOpen = ['CommunityDetail', { contentId: 7 }];
const EDITOR: RouteToOpen = ['CommunityWrite', { type: 13 }];

/** Opens these screens as a member. After that the test lets the session expire. */
async function expire(...steps: RouteToOpen[]): Promise<void> {
  await signIn(1);
  await renderLoginApp(['Main'], ...steps);
  await signIn(1);
  show.mockClear();
  dispatch.mockClear();
}

test('the login opens once above the focused screen, which is unchanged when the same member signs in again', async () => {
  await expire(POST, EDITOR);
  const before = keys();
  await refuse('v7/community/13', 'v7/community/temp');
  expect(getRootRouteNames()).toEqual(['Main', 'CommunityDetail', 'CommunityWrite', 'Auth']);
  expect(show.mock.calls).toEqual([['로그인을 해 주세요.']]);

  await signIn(1, 'a new token');
  expect(keys()).toEqual(before);
  expect(store.getState().auth).toMatchObject({ accessToken: 'a new token', isExpired: false });
});

test('a member who closes the login goes on as a guest, and finds the same screens after a later login', async () => {
  await expire(POST);
  const before = keys();
  await refuse('v7/community/13/7');
  await act(async () => navigateGoBack());
  await flush();
  expect(store.getState().auth.accessToken).toBeNull();
  await signIn(1);
  expect(keys()).toEqual(before);
  expect(dispatch).not.toHaveBeenCalledWith(memberLeftAction());
});

test('when another member signs in, open screens are recreated and personal ones close', async () => {
  await expire(POST, EDITOR);
  const before = keys();
  await refuse('v7/community/13');
  await signIn(2);
  expect(dispatch).toHaveBeenCalledWith(memberLeftAction());
  expect(getFocusedRoute()).toEqual(POST);
  expect(keys()).toHaveLength(2);
  expect(before).not.toEqual(expect.arrayContaining(keys()));
});

test.each([
  ['v7.1/user/car/request/guest/7', ['GuestLogin', undefined]],
  ['v7.1/user/car/request/7', ['EmailLogin', { routeName: 'EstimateList' }]],
])('if the request %s of an estimate box is refused, the login replaces the box', async (url, login) => {
  await expire(['User', { screen: 'EstimateList' }]);
  await refuse(url);
  expect(getRootRouteNames()).toHaveLength(2);
  expect(getFocusedRoute()).toEqual(login);
});
