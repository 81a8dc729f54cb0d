import { sendLogEvent } from '@/core/analytics/eventLog';
import { logAction } from '@/core/analytics/logAction';
import { KAVRIN } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { leaveWithoutConfirm } from '@/core/navigation/leaveGuard';
import {
  getRootState,
  navigate,
  navigateToLogin,
  navigationDispatch,
  routeActions,
  setOpenScreens,
  type Navigate,
} from '@/core/navigation/navigation';
import { AUTH, LOGIN, TAB_MY_PAGE } from '@/core/navigation/routeNames';
import { formatDate } from '@/core/utils';
import { postOrvikCheckIn } from '@/integrations/device/orvikService';
import { logEvent } from '@/integrations/firebase/firebaseService';
import { airbridge } from '@/platform/airbridge';
import { callSdkForResult } from '@/platform/callSdkForResult';
import { facebook } from '@/platform/facebook';
import { Toast } from '@/ui/overlays/Toast';

import { returnToMyPage } from '../returnToMyPage';
import { markSignUpAsFinished, getLoginParams, isSignInStack, splitStackAtLogin } from '../signInStacks';
import { toSignInPlatform } from './signUpRecord';
import type { SignUpForm, SubmitRequest } from './signupSlice';

type NewMember = Omit<SubmitRequest, 'deviceId'> & {
  form: SignUpForm;
  phone: string;
  isReferral: boolean | undefined;
};

/**
 * True if the sign-up was opened directly, and not from the login screen. Then there is no login screen to go back to.
 */
function isLoginScreenMissing(): boolean {
  const topStack = splitStackAtLogin().signIn.at(-1);
  return topStack?.name === AUTH && !topStack.state?.routes.some(({ name }) => name === LOGIN);
}

/**
 * `navigateToLogin` calls this to open the login after a sign-up. For a login by e-mail, it opens the my-page tab
 * first, so that the tab is below the login.
 */
const openAfterSignUp: Navigate = (name, ...params) => {
  // True if the user has signed up in order to use a certain screen. The app returns to that screen after the login.
  const hasScreenToReturnTo = Boolean(getLoginParams().routeName);
  if (name === TAB_MY_PAGE) {
    if (!hasScreenToReturnTo) returnToMyPage();
  } else if (hasScreenToReturnTo || isLoginScreenMissing()) {
    // The login replaces the pages of the sign-up.
    navigationDispatch({ ...routeActions.replace(name, ...params), target: getRootState()?.key });
  } else {
    navigate(name, ...params);
  }
};

/** Closes the sign-up and opens the login, because the server has created no session for the new member. */
export function finishSignUp({ form, phone, from, platform, isReferral }: NewMember): void {
  void postOrvikCheckIn(5);
  // The login gets the same parameters as before, so that it returns to the same screen. Only the address may be
  // another account's, so it is left out.
  const { email: _, ...loginParams } = getLoginParams();
  markSignUpAsFinished();

  const { screensBelowLogin, signIn } = splitStackAtLogin();
  const otherScreens = screensBelowLogin.filter((screen) => !isSignInStack(screen));
  // The user has opened another screen above the sign-up before the server has answered. Close only the sign-up then.
  const isSignUpCovered = signIn.length === 0 && otherScreens.length < screensBelowLogin.length;
  if (isSignUpCovered) {
    leaveWithoutConfirm(() => setOpenScreens(otherScreens));
  } else {
    const isSocialLogin = toSignInPlatform(platform) !== KAVRIN;
    navigateToLogin(openAfterSignUp, isSocialLogin, { ...loginParams, phone, from: 'signup' });
  }
  Toast.show('가입이 완료되었습니다. \n로그인하고 가입 축하 포인트 확인하세요~!');

  const now = new Date();
  airbridge.signUp({ email: form.email, phone }, { action: form.gender.value, label: form.birth.value });
  sendLogEvent({ braze: 'joined_date' }, { braze: { created: now.toISOString() } });
  if (from) {
    logAction('sign_up', '회원가입', { from, type: isReferral });
  }
  void callSdkForResult(() => logEvent('joined', { created: formatDate(now) }));
  if (!isWeb) facebook.logCompletedRegistration('email');
}
