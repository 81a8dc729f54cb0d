import type { NavigationAction } from '@react-navigation/native';
import { takeEvery } from 'redux-saga/effects';

import { navigateAfterLogin } from '@/accounts/navigateAfterLogin';
import { isSigningUp, isSignInStack, splitStackAtLogin } from '@/accounts/signInStacks';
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

import { recreateScreens } from './memberScreens';

/**
 * Returns the action that opens the login after this request was refused. The login replaces an estimate box, which
 * opens again afterwards. Any other screen stays open below the login.
 */
function chooseLogin(failedUrl: string): NavigationAction {
  if (failedUrl.includes('car/request/guest')) return routeActions.replace(GUEST, { screen: GUEST_LOGIN });
  const isEstimateBox = failedUrl.includes('car/request');
  const open = isEstimateBox ? routeActions.replace : routeActions.navigate;
  const routeName = isEstimateBox ? ESTIMATE_LIST : RETURN_TO_OPENER;
  return open(AUTH, { screen: EMAIL_LOGIN, params: { routeName } });
}

/** Opens the login after the server has answered a request with 401. If several requests fail, it opens only once. */
function askToSignIn({ payload: failedUrl }: ReturnType<typeof expireSessionAction>): void {
  if (splitStackAtLogin().signIn.length > 0) return;
  navigationDispatch(chooseLogin(failedUrl));
  // The failed request may open a toast or a dialog of its own first. This toast names the reason and replaces it.
  setTimeout(() => {
    Popup.close();
    Toast.show('로그인을 해 주세요.');
  });
}

/**
 * Call this with the root route that is focused after a navigation. If the session has expired and the user has closed
 * the login, the user goes on as a guest.
 */
export function endExpiredSession(focusedRoute: string | undefined): void {
  const { dispatch, getState } = getStore();
  // The policies are part of the sign-up, which asks the user to agree to them.
  const isSigningIn =
    focusedRoute === POLICY || (focusedRoute !== undefined && isSignInStack({ name: focusedRoute }));
  if (getState().auth.isExpired && !isSigningIn) dispatch(handleCleanUpAction());
}

/** Removes the data of the member who has left from all open screens. */
function resetScreens(): void {
  Popup.close();
  LoadingOverlay.close();
  const { screensBelowLogin, signIn } = splitStackAtLogin();
  leaveWithoutConfirm(() => setOpenScreens([...recreateScreens(screensBelowLogin), ...signIn]));
}

/** Changes the open screens when the session changes. */
export function* sessionSaga() {
  yield takeEvery(expireSessionAction, askToSignIn);
  yield takeEvery(memberLeftAction, resetScreens);
  // Another browser tab has stored a new session. If a member has signed in there, an open login is closed here. A
  // sign-up stays open, because it is for another account.
  yield takeEvery(followStoredSessionAction, ({ payload: { accessToken } }) => {
    if (!accessToken || isSigningUp()) return;
    // The login may have opened a dialog.
    if (splitStackAtLogin().signIn.length > 0) Popup.close();
    navigateAfterLogin('home', accessToken);
  });
}
