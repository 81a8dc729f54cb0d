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
  if (failedUrl.includes('car/request/guest')) return routeActions.replace(GUEST, { screen: GUEST_LOGIN });
  // The estimate box lists the user's consultations. The login replaces it, and opens it again afterwards. Any other
  // screen stays open below the login.
  const isEstimateBox = failedUrl.includes('car/request');
  const open = isEstimateBox ? routeActions.replace : routeActions.navigate;
  const routeName = isEstimateBox ? ESTIMATE_LIST : RETURN_TO_OPENER;
  return open(AUTH, { screen: EMAIL_LOGIN, params: { routeName } });
}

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
 * After a session has expired, a login opens. If the user closes it without signing in, the user continues as a guest.
 * Call this after each navigation, with the name of the focused root route.
 */
export function clearExpiredSessionUnlessSigningIn(focusedRoute: string | undefined): void {
  const { dispatch, getState } = getStore();
  // The legal texts can be opened during a sign-up.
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
  // A sign-up stays open, because it is for another account.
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
