import { sendLogEvent } from '@/core/analytics/eventLog';
import { KAVRIN } from '@/core/config/constants';
import { isWeb } from '@/core/config/platformFlags';
import { navigate, navigateToLogin, type Navigate } from '@/core/navigation/navigation';
import { TAB_MY_PAGE } from '@/core/navigation/routeNames';
import { formatDate } from '@/core/utils';
import { postOrvikCheckIn } from '@/integrations/device/orvikService';
import { logEvent } from '@/integrations/firebase/firebaseService';
import { airbridge } from '@/platform/airbridge';
import { askSdk } from '@/platform/askSdk';
import { facebook } from '@/platform/facebook';
import { Toast } from '@/ui/overlays/Toast';

import { leaveForMyPage } from '../leaveForMyPage';
import { getGateParams } from '../signInStacks';
import { toSignInPlatform } from './signUpRecord';
import type { SignUpForm, SubmitRequest } from './signupSlice';

type NewMember = Omit<SubmitRequest, 'deviceId'> & {
  form: SignUpForm;
  phone: string;
  isReferral: boolean | undefined;
};

/** After the splash or a link there are no tabs to go back to: they then take the place of the sign-up. */
const open: Navigate = (name, ...params) => {
  if (name === TAB_MY_PAGE) leaveForMyPage();
  else navigate(name, ...params);
};

/** A sign-up opens no session: the new member is sent on to sign in. */
export function finishSignUp({ form, phone, from, platform, isReferral }: NewMember): void {
  void postOrvikCheckIn(5);
  // A gate that named a place still leads there. The address that it knew is not the new member's.
  const { email: _, ...gate } = getGateParams();
  navigateToLogin(open, toSignInPlatform(platform) !== KAVRIN, { ...gate, phone, from: 'signup' });
  Toast.show('가입이 완료되었습니다. \n로그인하고 가입 축하 포인트 확인하세요~!');

  const now = new Date();
  airbridge.signUp({ email: form.email, phone }, { action: form.gender.value, label: form.birth.value });
  sendLogEvent({ braze: 'joined_date' }, { braze: { created: now.toISOString() } });
  if (from) {
    sendLogEvent({ airbridge: 'sign_up' }, { airbridge: { action: '회원가입', from, type: isReferral } });
  }
  void askSdk(() => logEvent('joined', { created: formatDate(now) }));
  if (!isWeb) facebook.logCompletedRegistration('email');
}
