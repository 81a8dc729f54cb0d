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

/** If the server refuses a new password with one of these statuses, its message is meant for the user. */
const STATUSES_WITH_MESSAGE = [401, 404];

const CHECK_FAILED = '이메일을 확인하지 못했습니다. 다시 입력해 주세요.';
const NOT_SENT = '임시 비밀번호를 보내지 못했습니다.';
/** For a request without an answer. The server may have replaced the password, but can't be asked about it. */
const MAYBE_SENT =
  '임시 비밀번호가 발송되었는지 확인하지 못했습니다. 문자를 받으셨다면 그 비밀번호로 로그인해 주세요.';

/**
 * Passes the server's message to `showMessage` if the server has refused with one of `statuses`. For any other refusal,
 * shows a toast with a general message.
 */
function showRefusal(failure: unknown, statuses: number[], showMessage: (message: string) => void): void {
  const refusal = getRefusal(failure);
  if (!refusal) return;
  if (statuses.includes(refusal.status) && refusal.data?.message) showMessage(refusal.data.message);
  else showGeneralError();
}

/** The text of the e-mail field. It starts with the `email` from the route's parameters. New parameters replace it. */
function useEmailField(params: { email?: unknown }) {
  const emailFromParams = typeof params.email === 'string' ? params.email : '';
  const [typed, setTyped] = useState({ params, email: emailFromParams });
  const isTypedForTheseParams = typed.params === params;
  const email = isTypedForTheseParams ? typed.email : emailFromParams;
  return [email, (text: string) => setTyped({ params, email: text })] as const;
}

/**
 * Verifies a phone number, and has the server send a temporary password to it by SMS. This screen serves two routes:
 * one for members and one for guests.
 */
export default function FindPasswordScreen() {
  const navigation = useNavigation();
  const params = useRouteParams<'FindPassword'>();
  const [email, setEmail] = useEmailField(params);
  const [error, setError] = useState<string | false>(false);
  const [isPhoneCheckEditable, setIsPhoneCheckEditable] = useState(false);
  /** The number of the latest check of the e-mail address. */
  const lastCheck = useRef(0);
  const isMounted = useMountedRef();
  const isGuest = useRoute().name === GUEST_FIND_PASSWORD;

  useEffect(() => logAction('view_find_pw', '비밀번호 찾기 화면'), [params]);

  async function checkEmail(): Promise<void> {
    lastCheck.current += 1;
    const check = lastCheck.current;
    // The server may answer an earlier check after a later one. Only the answer to the latest check counts.
    const isOutdated = () => check !== lastCheck.current;
    if (!regExpEmail.test(email)) {
      setIsPhoneCheckEditable(false);
      setError(EMAIL_FORM_ERROR);
      return;
    }
    try {
      await requestVerifyEmail({ email });
      if (isOutdated()) return;
      setError(false);
      setIsPhoneCheckEditable(true);
      logAction('find_pw_email_click', '비밀번호 찾기 이메일 입력');
    } catch (failure) {
      if (isOutdated()) return;
      if (getRefusal(failure)) setIsPhoneCheckEditable(false);
      setError(CHECK_FAILED);
      showRefusal(failure, [400], setError);
    }
  }

  function returnToLogin(login: 'EmailLogin' | 'GuestLogin'): void {
    if (isMounted.current) navigation.dispatch(routeActions.popTo(login, { from: 'find_password' }));
    Toast.show('임시 비밀번호가 SMS 문자로 발송되었습니다. \n 문자 전송은 약 2분 정도 소요됩니다.');
  }

  const requestTemporaryPassword = (body: Parameters<typeof requestFindPassword>[0]) =>
    sendOnPress(() => requestFindPassword(body));
  const rememberTemporaryPassword = () => setLocalStorageValue(SHARED_KEYS.hasTemporaryPassword, true);

  async function resetMemberPassword(phone: string): Promise<void> {
    logAction('find_pw_code_click', '비밀번호 찾기 인증하기 클릭');
    try {
      await requestTemporaryPassword({ email, phone });
    } catch (failure) {
      // No answer came, but the server may have sent the password. The next login is most likely with that password.
      if (failure instanceof UnknownOutcomeError) await rememberTemporaryPassword();
      throw failure;
    }
    await rememberTemporaryPassword();
    returnToLogin(EMAIL_LOGIN);
  }

  async function resetGuestPassword(phone: string): Promise<void> {
    logAction('find_pw_phone_click', '비밀번호 찾기 인증번호 전송 클릭');
    await requestTemporaryPassword({ phone });
    returnToLogin(GUEST_LOGIN);
  }

  /** Returns the message to show below the code. If the server has given a reason, also shows that. */
  function describeFailure(failure: unknown): string {
    if (failure instanceof UnknownOutcomeError) return MAYBE_SENT;
    showRefusal(failure, STATUSES_WITH_MESSAGE, isGuest ? Toast.show : setError);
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
        describeFailure={describeFailure}
      />
    </AuthPageTemplate>
  );
}
