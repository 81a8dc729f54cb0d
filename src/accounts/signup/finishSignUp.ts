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

/** The sign-up's pages lie in a stack without a landing to go back to. */
function lacksLanding(): boolean {
  const front = splitStackAtLogin().signIn.at(-1);
  return front?.name === AUTH && !front.state?.routes.some(({ name }) => name === LOGIN);
}

/** The login takes the place of the sign-up's pages, except where a landing lies beneath them. */
const open: Navigate = (name, ...params) => {
  // The screen that has opened the gate is still there, and waits for the new member.
  const isAwaited = Boolean(getLoginParams().routeName);
  if (name === TAB_MY_PAGE) {
    if (!isAwaited) returnToMyPage();
  } else if (isAwaited || lacksLanding()) {
    navigationDispatch({ ...routeActions.replace(name, ...params), target: getRootState()?.key });
  } else navigate(name, ...params);
};

/** A sign-up opens no session: the new member is sent on to sign in. */
export function finishSignUp({ form, phone, from, platform, isReferral }: NewMember): void {
  void postOrvikCheckIn(5);
  // A gate that named a place still leads there. The address that it knew is not the new member's.
  const { email: _, ...gate } = getLoginParams();
  markSignUpAsFinished();
  const { screensBelowLogin: behind, signIn } = splitStackAtLogin();
  const others = behind.filter((screen) => !isSignInStack(screen));
  // Its user has gone on to a screen above, and stays there.
  if (signIn.length === 0 && others.length < behind.length) leaveWithoutConfirm(() => setOpenScreens(others));
  else navigateToLogin(open, toSignInPlatform(platform) !== KAVRIN, { ...gate, phone, from: 'signup' });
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
