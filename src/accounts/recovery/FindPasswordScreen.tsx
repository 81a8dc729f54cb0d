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

/** When the server refuses to send a password with one of these statuses, the user sees the server's message. */
const STATUSES_WITH_MESSAGE = [401, 404];

const CHECK_FAILED = '이메일을 확인하지 못했습니다. 다시 입력해 주세요.';
const NOT_SENT = '임시 비밀번호를 보내지 못했습니다.';
/** Shown if the server did not answer. It may have sent a new password all the same. */
const MAYBE_SENT =
  '임시 비밀번호가 발송되었는지 확인하지 못했습니다. 문자를 받으셨다면 그 비밀번호로 로그인해 주세요.';

/**
 * Shows why the server has refused a request. With one of `statusesWithMessage`, the server sends a message for the
 * user, which is passed to `showMessage`. With any other status, a general error appears.
 */
function showServerMessageOrGeneralError(
  failure: unknown,
  statusesWithMessage: number[],
  showMessage: (message: string) => void,
): void {
  const refusal = getRefusal(failure);
  if (!refusal) return;
  const hasMessageForUser = statusesWithMessage.includes(refusal.status);
  if (hasMessageForUser && refusal.data?.message) showMessage(refusal.data.message);
  else showGeneralError();
}

/**
 * Returns the text of the e-mail field, and a function that changes it. The field starts with the address in the
 * route's parameters.
 */
function useEmailField(params: { email?: unknown }) {
  const emailFromParams = typeof params.email === 'string' ? params.email : '';
  const [typed, setTyped] = useState({ params, email: emailFromParams });
  // If the user opens this screen again with another address, the route gets new parameters. Then drop what the user
  // has typed before.
  const hasNewParams = typed.params !== params;
  const email = hasNewParams ? emailFromParams : typed.email;
  return [email, (text: string) => setTyped({ params, email: text })] as const;
}

/**
 * The screen for a forgotten password. After the user has verified the phone number, the server sends a temporary
 * password to it. There are two routes with this screen: one for members and one for guests.
 */
export default function FindPasswordScreen() {
  const navigation = useNavigation();
  const params = useRouteParams<'FindPassword'>();
  const [email, setEmail] = useEmailField(params);
  const [error, setError] = useState<string | false>(false);
  const [isPhoneCheckEditable, setIsPhoneCheckEditable] = useState(false);
  const checkCount = useRef(0);
  const isMounted = useMountedRef();
  const isGuest = useRoute().name === GUEST_FIND_PASSWORD;

  useEffect(() => logAction('view_find_pw', '비밀번호 찾기 화면'), [params]);

  /** Asks the server if a member has the typed e-mail address. If so, the fields for the phone number are enabled. */
  async function checkEmailIsRegistered(): Promise<void> {
    checkCount.current += 1;
    const checkNumber = checkCount.current;
    // True if another check has started since then. Only the answer to the latest check counts.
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
      const hasServerAnswered = !!getRefusal(failure);
      if (hasServerAnswered) setIsPhoneCheckEditable(false);
      setError(CHECK_FAILED);
      // After a 400, the server's message replaces `CHECK_FAILED`.
      showServerMessageOrGeneralError(failure, [400], setError);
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

  async function sendMemberPasswordAndOpenLogin(phone: string): Promise<void> {
    logAction('find_pw_code_click', '비밀번호 찾기 인증하기 클릭');
    try {
      await requestTemporaryPassword({ email, phone });
    } catch (failure) {
      // No answer came, but the server may have sent the password. The member most likely uses it for the next login.
      if (failure instanceof UnknownOutcomeError) await rememberTemporaryPassword();
      throw failure;
    }
    await rememberTemporaryPassword();
    returnToLogin(EMAIL_LOGIN);
  }

  async function sendGuestPasswordAndOpenLogin(phone: string): Promise<void> {
    logAction('find_pw_phone_click', '비밀번호 찾기 인증번호 전송 클릭');
    await requestTemporaryPassword({ phone });
    returnToLogin(GUEST_LOGIN);
  }

  /** Returns the text beside the retry button. If the server has given a reason for the failure, also shows that. */
  function showReasonAndGetRetryText(failure: unknown): string {
    if (failure instanceof UnknownOutcomeError) return MAYBE_SENT;
    // Guests have no e-mail field, below which `setError` shows the message.
    showServerMessageOrGeneralError(failure, STATUSES_WITH_MESSAGE, isGuest ? Toast.show : setError);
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
        onPressUserFindPassword={sendMemberPasswordAndOpenLogin}
        onPressGuestFindPassword={sendGuestPasswordAndOpenLogin}
        describeFailure={showReasonAndGetRetryText}
      />
    </AuthPageTemplate>
  );
}
