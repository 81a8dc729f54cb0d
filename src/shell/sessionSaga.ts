import type { NavigationAction } from '@react-navigation/native';
import { takeEvery } from 'redux-saga/effects';

import { navigateAfterLogin } from '@/accounts/navigateAfterLogin';
import { isSignUpOpen, isSignInStack, splitScreensAtLogin } from '@/accounts/signInStacks';
import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import {
  navigationDispatch,
  RETURN_TO_OPENER,
  routeActions,
  setOpenScreens,
} from '@/core/navigation/navigation';
import { AUTH, EMAIL_LOGIN, ESTIMATE_LIST, GUEST, GUEST_LOGIN, POLICY } from '@/core/navigation/routeNames';
import {
  expireSessionAction,
  followStoredSessionAction,
  handleCleanUpAction,
  memberLeftAction,
} from '@/core/session/authSlice';
import { getStore } from '@/core/state/store';
import { LoadingOverlay } from '@/ui/overlays/LoadingOverlay';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';

import { copyRoutesWithoutPersonalScreens } from './memberScreens';

/** Creates the navigation action that opens the login after the server has refused a request with a 401. */
function createLoginAction(failedUrl: string): NavigationAction {
  // Only the estimate box, the list of the user's consultations, sends requests to `car/request`. The login replaces the
  // estimate box, and opens it again afterwards.
  const isEstimateBoxOfGuest = failedUrl.includes('car/request/guest');
  if (isEstimateBoxOfGuest) return routeActions.replace(GUEST, { screen: GUEST_LOGIN });
  const isEstimateBoxOfMember = failedUrl.includes('car/request');
  if (isEstimateBoxOfMember) return routeActions.replace(AUTH, createEmailLoginParams(ESTIMATE_LIST));

  // All other screens stay open below the login.
  return routeActions.navigate(AUTH, createEmailLoginParams(RETURN_TO_OPENER));
}

/** `routeName` is the screen that opens after the login. */
const createEmailLoginParams = (routeName: string) =>
  ({ screen: EMAIL_LOGIN, params: { routeName } }) as const;

/** Opens the login after a session has expired. If several requests were refused, the login opens only once. */
function askToSignIn({ payload: failedUrl }: ReturnType<typeof expireSessionAction>): void {
  const isLoginOpen = splitScreensAtLogin().signInStacks.length > 0;
  if (isLoginOpen) return;
  navigationDispatch(createLoginAction(failedUrl));
  // The screen that sent the request may show an error. This toast replaces that error, and names the real reason.
  setTimeout(() => {
    Popup.close();
    Toast.show('로그인을 해 주세요.');
  });
}

/**
 * When a session has expired, the login opens. If the user closes the login without signing in, this signs the user
 * out. Call it after each navigation, with the name of the focused route in the root stack.
 */
export function clearExpiredSessionUnlessSigningIn(focusedRoute: string | undefined): void {
  const { dispatch, getState } = getStore();
  // A sign-up has links to the legal texts, so a user who reads them is still signing in.
  const isSigningIn =
    focusedRoute === POLICY || (focusedRoute !== undefined && isSignInStack({ name: focusedRoute }));
  if (getState().auth.isExpired && !isSigningIn) dispatch(handleCleanUpAction());
}

/** Replaces all open screens by new ones, so that they no longer show the data of the member who has left. */
function recreateOpenScreens(): void {
  Popup.close();
  LoadingOverlay.close();
  const { screensBelowLogin, signInStacks } = splitScreensAtLogin();
  leaveWithoutConfirm(() =>
    setOpenScreens([...copyRoutesWithoutPersonalScreens(screensBelowLogin), ...signInStacks]),
  );
}

/** If a member has signed in in another browser tab, this closes the login that is open in this tab. */
function closeLoginAfterSignInElsewhere({ payload }: ReturnType<typeof followStoredSessionAction>): void {
  const { accessToken } = payload;
  // If the user is signing up in this tab, keep the form: it is for another account.
  if (!accessToken || isSignUpOpen()) return;
  const isLoginOpen = splitScreensAtLogin().signInStacks.length > 0;
  if (isLoginOpen) Popup.close(); // The login may have opened a dialog.
  navigateAfterLogin('home', accessToken);
}

/** Changes the open screens when the session changes. */
export function* sessionSaga() {
  yield takeEvery(expireSessionAction, askToSignIn);
  yield takeEvery(memberLeftAction, recreateOpenScreens);
  yield takeEvery(followStoredSessionAction, closeLoginAfterSignInElsewhere);
}
