import type { NavigationAction } from '@react-navigation/native';
import { takeEvery } from 'redux-saga/effects';

import { navigateAfterLogin } from '@/accounts/navigateAfterLogin';
import { isSigningUp, isSignInStack, splitStackAtLogin } from '@/accounts/signInStacks';
import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import { navigationDispatch, OPENER, routeActions, setOpenScreens } from '@/core/navigation/navigation';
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

import { renew } from './memberScreens';

/** The two estimate boxes open anew after their login. Every other screen waits behind it. */
function chooseLogin(failedUrl: string): NavigationAction {
  if (failedUrl.includes('car/request/guest')) return routeActions.replace(GUEST, { screen: GUEST_LOGIN });
  const isEstimateBox = failedUrl.includes('car/request');
  const open = isEstimateBox ? routeActions.replace : routeActions.navigate;
  const routeName = isEstimateBox ? ESTIMATE_LIST : OPENER;
  return open(AUTH, { screen: EMAIL_LOGIN, params: { routeName } });
}

/** What a 401 does. Several requests that are refused together ask once. */
function askToSignIn({ payload: failedUrl }: ReturnType<typeof expireSessionAction>): void {
  if (splitStackAtLogin().signIn.length > 0) return;
  navigationDispatch(chooseLogin(failedUrl));
  // Whoever sent the request tells first that it has failed, in a toast or a dialog. This is the reason.
  setTimeout(() => {
    Popup.close();
    Toast.show('로그인을 해 주세요.');
  });
}

/** Call this when another screen has come to the front: a login that was closed leaves a guest behind. */
export function endExpiredSession(front: string | undefined): void {
  const { dispatch, getState } = getStore();
  // A sign-up shows the policies that it asks consent to.
  const isSigningIn = front === POLICY || (front !== undefined && isSignInStack({ name: front }));
  if (getState().auth.isExpired && !isSigningIn) dispatch(handleCleanUpAction());
}

/** No screen keeps anything of the former member. */
function closeFormer(): void {
  Popup.close();
  LoadingOverlay.close();
  const { screensBelowLogin: behind, signIn } = splitStackAtLogin();
  leaveWithoutConfirm(() => setOpenScreens([...renew(behind), ...signIn]));
}

/** What a change of the session does to the screens. */
export function* sessionSaga() {
  yield takeEvery(expireSessionAction, askToSignIn);
  yield takeEvery(memberLeftAction, closeFormer);
  // The member has signed in in another browser tab, so a login that is open here has served its purpose. A sign-up
  // is somebody else's, who goes on.
  yield takeEvery(followStoredSessionAction, ({ payload: { accessToken } }) => {
    if (!accessToken || isSigningUp()) return;
    // It may have asked whether to sign in.
    if (splitStackAtLogin().signIn.length > 0) Popup.close();
    navigateAfterLogin('home', accessToken);
  });
}
