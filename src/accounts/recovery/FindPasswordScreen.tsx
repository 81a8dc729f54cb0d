import { useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';

import { logAction } from '@/core/analytics/logAction';
import { getRefusal } from '@/core/api/requestFailure';
import { sendWithoutRepeating, UnknownOutcomeError } from '@/core/api/sending';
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
/** For a request without an answer. The server may have replaced the password, but the app can't find that out. */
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

/**
 * Returns the text of the e-mail field, and a function that changes it. The field starts with the `email` from the
 * route's parameters. If the route gets new parameters, their `email` replaces the typed text.
 */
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
  /** Counts the checks of the e-mail address. */
  const checkCount = useRef(0);
  const isMounted = useMountedRef();
  const isGuest = useRoute().name === GUEST_FIND_PASSWORD;

  useEffect(() => logAction('view_find_pw', '비밀번호 찾기 화면'), [params]);

  /** Asks the server if a member has this e-mail address. Only then can the user verify the phone number. */
  async function checkEmailIsRegistered(): Promise<void> {
    checkCount.current += 1;
    const checkNumber = checkCount.current;
    // The server may answer an earlier check after a later one. Only the answer to the latest check counts.
    const isOutdated = () => checkNumber !== checkCount.current;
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
      // After a 400, the server's own message replaces the general one.
      showRefusal(failure, [400], setError);
    }
  }

  function returnToLogin(login: 'EmailLogin' | 'GuestLogin'): void {
    if (isMounted.current) navigation.dispatch(routeActions.popTo(login, { from: 'find_password' }));
    Toast.show('임시 비밀번호가 SMS 문자로 발송되었습니다. \n 문자 전송은 약 2분 정도 소요됩니다.');
  }

  const requestTemporaryPassword = (body: Parameters<typeof requestFindPassword>[0]) =>
    sendWithoutRepeating(() => requestFindPassword(body));
  /** After the next login, the app asks the member to replace the temporary password. */
  const rememberTemporaryPassword = () => setLocalStorageValue(SHARED_KEYS.hasTemporaryPassword, true);

  /** Has the server send a temporary password to the member, and then returns to the login. */
  async function sendTemporaryPasswordAndOpenLogin(phone: string): Promise<void> {
    logAction('find_pw_code_click', '비밀번호 찾기 인증하기 클릭');
    try {
      await requestTemporaryPassword({ email, phone });
    } catch (failure) {
      // No answer came, but the server may have sent the temporary password. The next login most likely uses it.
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

  /**
   * Returns the message that is shown below the phone verification after a failed request. If the server has given a
   * reason, also shows that reason, in a toast or below the e-mail address.
   */
  function showReasonAndDescribeFailure(failure: unknown): string {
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
        useOnBlurEmail={checkEmailIsRegistered}
        onPressUserFindPassword={sendTemporaryPasswordAndOpenLogin}
        onPressGuestFindPassword={resetGuestPassword}
        describeFailure={showReasonAndDescribeFailure}
      />
    </AuthPageTemplate>
  );
}
