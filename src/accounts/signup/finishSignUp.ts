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
 * True if the sign-up was opened directly, and not from the login screen. After the sign-up, the user cannot go back
 * to a login screen then.
 */
function wasSignUpOpenedDirectly(): boolean {
  const topStack = splitStackAtLogin().signInStacks.at(-1);
  return topStack?.name === AUTH && !topStack.state?.routes.some(({ name }) => name === LOGIN);
}

/**
 * `navigateToLogin` calls this function with the screen to open after a sign-up. For a login by e-mail, it calls the
 * function twice: first for the my-page tab, and then for the login above that tab.
 */
const openAfterSignUp: Navigate = (name, ...params) => {
  // True if the user has signed up to be able to use a certain screen. The app opens that screen after the login.
  const hasScreenToReturnTo = Boolean(getLoginParams().routeName);
  if (name === TAB_MY_PAGE) {
    if (!hasScreenToReturnTo) returnToMyPage();
  } else if (hasScreenToReturnTo || wasSignUpOpenedDirectly()) {
    // With the root navigator as `target`, the login replaces all pages of the sign-up.
    navigationDispatch({ ...routeActions.replace(name, ...params), target: getRootState()?.key });
  } else {
    navigate(name, ...params);
  }
};

/**
 * Closes the pages of the sign-up, and opens the login in their place. If the user has already opened another screen
 * above them, the login does not open.
 */
function closeSignUpAndOpenLogin(phone: string, platform: string): void {
  // The login gets the parameters of the earlier login, so that the app returns to the same screen after it. Only the
  // `email` is left out, because it may belong to another account.
  const { email: _, ...loginParams } = getLoginParams();
  markSignUpAsFinished();

  const { screensBelowLogin, signInStacks } = splitStackAtLogin();
  const otherScreens = screensBelowLogin.filter((screen) => !isSignInStack(screen));
  const isSignUpCovered = signInStacks.length === 0 && otherScreens.length < screensBelowLogin.length;
  if (isSignUpCovered) {
    // The user has opened another screen before the server has answered. Close the sign-up below that screen.
    leaveWithoutConfirm(() => setOpenScreens(otherScreens));
  } else {
    const isSocialLogin = toSignInPlatform(platform) !== KAVRIN;
    navigateToLogin(openAfterSignUp, isSocialLogin, { ...loginParams, phone, from: 'signup' });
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

/** Call this when the server has created the member. It has created no session, so the new member has to log in. */
export function finishSignUp(member: NewMember): void {
  const maxRetries = 5;
  void postOrvikCheckIn(maxRetries);
  closeSignUpAndOpenLogin(member.phone, member.platform);
  Toast.show('가입이 완료되었습니다. \n로그인하고 가입 축하 포인트 확인하세요~!');
  logSignUp(member);
}
