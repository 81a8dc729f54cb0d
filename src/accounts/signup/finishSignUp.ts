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
import { markSignUpAsFinished, getLoginParams, isSignInStack, splitScreensAtLogin } from '../signInStacks';
import { toSignInPlatform } from './signUpRecord';
import type { SignUpForm, SubmitRequest } from './signupSlice';

type NewMember = Omit<SubmitRequest, 'deviceId'> & {
  form: SignUpForm;
  phone: string;
  isReferral: boolean | undefined;
};

/** True if the sign-up was opened without the login screen, so that no login screen is open below it. */
function isLoginMissingBelowSignUp(): boolean {
  const topStack = splitScreensAtLogin().signInStacks.at(-1);
  return topStack?.name === AUTH && !topStack.state?.routes.some(({ name }) => name === LOGIN);
}

/**
 * Opens a screen after the sign-up. `navigateToLogin` calls this with the name of the login. For the login by e-mail,
 * it first calls this with the name of the my-page tab, so that the tab is open below the login.
 */
const openLoginOrMyPage: Navigate = (name, ...params) => {
  // The user may have signed up to use a certain screen. That screen opens after the login, so the my-page tab is not
  // needed.
  const hasScreenToReturnTo = Boolean(getLoginParams().routeName);
  if (name === TAB_MY_PAGE) {
    if (!hasScreenToReturnTo) returnToMyPage();
    return;
  }
  const shouldReplaceSignUp = hasScreenToReturnTo || isLoginMissingBelowSignUp();
  if (shouldReplaceSignUp) {
    // The pages of the sign-up are in a nested navigator. With the root navigator as `target`, the login replaces all
    // of them, and not only the topmost page.
    navigationDispatch({ ...routeActions.replace(name, ...params), target: getRootState()?.key });
  } else {
    navigate(name, ...params);
  }
};

/** Closes the pages of the sign-up, and opens the login in their place. */
function closeSignUpAndOpenLogin(phone: string, platform: string): void {
  // The parameters of the login below the sign-up say which screen opens after the login. Pass them on, but without the
  // `email`, which may belong to another account.
  const { email: _, ...loginParams } = getLoginParams();
  markSignUpAsFinished();

  const { screensBelowLogin, signInStacks } = splitScreensAtLogin();
  const otherScreens = screensBelowLogin.filter((screen) => !isSignInStack(screen));
  const isSignUpCovered = signInStacks.length === 0 && otherScreens.length < screensBelowLogin.length;
  if (isSignUpCovered) {
    // The user has opened another screen while the sign-up was being sent. Keep that screen, and close only the sign-up
    // below it.
    leaveWithoutConfirm(() => setOpenScreens(otherScreens));
  } else {
    const isSocialLogin = toSignInPlatform(platform) !== KAVRIN;
    navigateToLogin(openLoginOrMyPage, isSocialLogin, { ...loginParams, phone, from: 'signup' });
  }
}

/** Reports the sign-up to all analytics services. */
function logSignUp({ form, phone, from, isReferral }: NewMember): void {
  const now = new Date();
  airbridge.signUp({ email: form.email, phone }, { action: form.gender.value, label: form.birth.value });
  sendLogEvent({ braze: 'joined_date' }, { braze: { created: now.toISOString() } });
  if (from) {
    logAction('sign_up', '회원가입', { from, type: isReferral });
  }
  void callSdkForResult(() => logEvent('joined', { created: formatDate(now) }));
  if (!isWeb) facebook.logCompletedRegistration('email');
}

/** Call this when the server has created the member. Opens the login, because the new member is not signed in yet. */
export function finishSignUp(member: NewMember): void {
  const maxRetries = 5;
  void postOrvikCheckIn(maxRetries);
  closeSignUpAndOpenLogin(member.phone, member.platform);
  Toast.show('가입이 완료되었습니다. \n로그인하고 가입 축하 포인트 확인하세요~!');
  logSignUp(member);
}
