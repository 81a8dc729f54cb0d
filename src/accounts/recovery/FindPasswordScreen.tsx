import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { getRefusal } from '@/core/api/requestFailure';
import { sendOnPress, UnknownOutcomeError } from '@/core/api/sending';
import { routeActions } from '@/core/navigation/navigation';
import { EMAIL_LOGIN, GUEST_FIND_PASSWORD, GUEST_LOGIN } from '@/core/navigation/routeNames';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { setLocalStorageValue, SHARED_KEYS } from '@/core/state/storage';
import { useMountedRef } from '@/core/useMountedRef';
import { Toast } from '@/ui/overlays/Toast';

import { AuthPageTemplate } from '../form/AuthPageTemplate';
import { showGeneralError } from '../showGeneralError';
import { requestFindPassword, requestVerifyEmail } from '../userApi';
import { EMAIL_FORM_ERROR, regExpEmail } from '../validators';
import { FindPassword } from './FindPassword';

/** The statuses of a refused reset that come with words for the user. */
const NO_SUCH_ACCOUNT = [401, 404];

const CHECK_FAILED = '이메일을 확인하지 못했습니다. 다시 입력해 주세요.';
const NOT_SENT = '임시 비밀번호를 보내지 못했습니다.';
/** No server tells whether it has replaced the password. */
const MAYBE_SENT =
  '임시 비밀번호가 발송되었는지 확인하지 못했습니다. 문자를 받으셨다면 그 비밀번호로 로그인해 주세요.';

/** Shows the server's words for the given statuses, and the general toast for any other. */
function showRefusal(failure: unknown, statuses: number[], show: (message: string) => void): void {
  const refusal = getRefusal(failure);
  if (!refusal) return;
  if (statuses.includes(refusal.status) && refusal.data?.message) show(refusal.data.message);
  else showGeneralError();
}

/** The address in the field: what was typed, or what the route's newest parameters brought. */
function useEmail(params: { email?: unknown }) {
  const given = typeof params.email === 'string' ? params.email : '';
  const [typed, setTyped] = useState({ params, email: given });
  const email = typed.params === params ? typed.email : given;
  return [email, (text: string) => setTyped({ params, email: text })] as const;
}

/** Has a temporary password sent to a verified number: a member's, or on the guests' route a guest's. */
export default function FindPasswordScreen() {
  const navigation = useNavigation();
  const params = useRouteParams<'FindPassword'>();
  const [email, setEmail] = useEmail(params);
  const [error, setError] = useState<string | false>(false);
  const [isPhoneCheckEditable, setIsPhoneCheckEditable] = useState(false);
  const lastCheck = useRef(0);
  const isMounted = useMountedRef();
  const isGuest = useRoute().name === GUEST_FIND_PASSWORD;

  useEffect(() => logAction('view_find_pw', '비밀번호 찾기 화면'), [params]);

  async function checkEmail(): Promise<void> {
    // A slow answer about an earlier address must not decide about this one.
    lastCheck.current += 1;
    const check = lastCheck.current;
    if (!regExpEmail.test(email)) {
      setIsPhoneCheckEditable(false);
      setError(EMAIL_FORM_ERROR);
      return;
    }
    try {
      await requestVerifyEmail({ email });
      if (check !== lastCheck.current) return;
      setError(false);
      setIsPhoneCheckEditable(true);
      logAction('find_pw_email_click', '비밀번호 찾기 이메일 입력');
    } catch (failure) {
      if (check !== lastCheck.current) return;
      if (getRefusal(failure)) setIsPhoneCheckEditable(false);
      setError(CHECK_FAILED);
      showRefusal(failure, [400], setError);
    }
  }

  function returnTo(login: 'EmailLogin' | 'GuestLogin'): void {
    if (isMounted.current) navigation.dispatch(routeActions.popTo(login, { from: 'find_password' }));
    Toast.show('임시 비밀번호가 SMS 문자로 발송되었습니다. \n 문자 전송은 약 2분 정도 소요됩니다.');
  }

  const sendPassword = (body: Parameters<typeof requestFindPassword>[0]) =>
    sendOnPress(() => requestFindPassword(body));
  const markTemporary = () => setLocalStorageValue(SHARED_KEYS.hasTemporaryPassword, true);

  async function resetMemberPassword(phone: string): Promise<void> {
    logAction('find_pw_code_click', '비밀번호 찾기 인증하기 클릭');
    try {
      await sendPassword({ email, phone });
    } catch (failure) {
      // Whoever signs in after this does so most likely with what has come by SMS.
      if (failure instanceof UnknownOutcomeError) await markTemporary();
      throw failure;
    }
    await markTemporary();
    returnTo(EMAIL_LOGIN);
  }

  async function resetGuestPassword(phone: string): Promise<void> {
    logAction('find_pw_phone_click', '비밀번호 찾기 인증번호 전송 클릭');
    await sendPassword({ phone });
    returnTo(GUEST_LOGIN);
  }

  function explainFailure(failure: unknown): string {
    if (failure instanceof UnknownOutcomeError) return MAYBE_SENT;
    showRefusal(failure, NO_SUCH_ACCOUNT, isGuest ? Toast.show : setError);
    return NOT_SENT;
  }

  return (
    <AuthPageTemplate>
      <FindPassword
        email={email}
        error={error}
        isPhoneCheckEditable={isPhoneCheckEditable}
        onChangeEmail={setEmail}
        useOnBlurEmail={checkEmail}
        onPressUserFindPassword={resetMemberPassword}
        onPressGuestFindPassword={resetGuestPassword}
        explainFailure={explainFailure}
      />
    </AuthPageTemplate>
  );
}
