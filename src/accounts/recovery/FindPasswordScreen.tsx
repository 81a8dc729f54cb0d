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
 * Shows why the server has refused a request. If the status is one of `statusesWithMessage`, this passes the server's
 * message to `showMessage`. For any other status, it shows a general error.
 */
function showServerMessageOrGeneralError(
  failure: unknown,
  statusesWithMessage: number[],
  showMessage: (message: string) => void,
): void {
  const refusal = getRefusal(failure);
  if (!refusal) return; // The server has not answered. The callers have their own message for that.
  const hasMessageForUser = statusesWithMessage.includes(refusal.status);
  if (hasMessageForUser && refusal.data?.message) showMessage(refusal.data.message);
  else showGeneralError();
}

/**
 * Returns the text of the e-mail field, and a function that changes it. At first, the text is the address in the
 * route's parameters.
 */
function useEmailField(params: { email?: unknown }) {
  const emailFromParams = typeof params.email === 'string' ? params.email : '';
  const [typed, setTyped] = useState({ params, email: emailFromParams });
  // The user may open this screen again with another address. Then show that address instead of the typed text.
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
  async function checkEmailAndEnablePhoneFields(): Promise<void> {
    checkCount.current += 1;
    const checkNumber = checkCount.current;
    // True if the user has started another check meanwhile. Only the answer to the latest check counts.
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
      // If the status is 400, the server's message replaces `CHECK_FAILED`.
      showServerMessageOrGeneralError(failure, [400], setError);
    }
  }

  function returnToLogin(login: 'EmailLogin' | 'GuestLogin'): void {
    if (isMounted.current) navigation.dispatch(routeActions.popTo(login, { from: 'find_password' }));
    Toast.show('임시 비밀번호가 SMS 문자로 발송되었습니다. \n 문자 전송은 약 2분 정도 소요됩니다.');
  }

  const requestTemporaryPassword = (body: Parameters<typeof requestFindPassword>[0]) =>
    sendWithoutRepeating(() => requestFindPassword(body));
  /** Stores that the member has a temporary password. After the next login, the app then asks for a new one. */
  const rememberTemporaryPassword = () => setLocalStorageValue(SHARED_KEYS.hasTemporaryPassword, true);

  async function requestMemberPasswordAndOpenLogin(phone: string): Promise<void> {
    logAction('find_pw_code_click', '비밀번호 찾기 인증하기 클릭');
    try {
      await requestTemporaryPassword({ email, phone });
    } catch (failure) {
      // If only the answer was lost, the server has sent the password. The member may then use it for the next login.
      if (failure instanceof UnknownOutcomeError) await rememberTemporaryPassword();
      throw failure;
    }
    await rememberTemporaryPassword();
    returnToLogin(EMAIL_LOGIN);
  }

  async function requestGuestPasswordAndOpenLogin(phone: string): Promise<void> {
    logAction('find_pw_phone_click', '비밀번호 찾기 인증번호 전송 클릭');
    await requestTemporaryPassword({ phone });
    returnToLogin(GUEST_LOGIN);
  }

  /**
   * Shows the server's reason for a failure, if there is one. Returns the text that appears beside the retry button.
   */
  function showReasonAndGetRetryText(failure: unknown): string {
    if (failure instanceof UnknownOutcomeError) return MAYBE_SENT;
    // `setError` shows a message below the e-mail field. Guests have no such field, so they get a toast.
    const showMessage = isGuest ? Toast.show : setError;
    showServerMessageOrGeneralError(failure, STATUSES_WITH_MESSAGE, showMessage);
    return NOT_SENT;
  }

  return (
    <AuthPageTemplate>
      <FindPassword
        email={email}
        error={error}
        isPhoneCheckEditable={isPhoneCheckEditable}
        onChangeEmail={setEmail}
        useOnBlurEmail={checkEmailAndEnablePhoneFields}
        onPressUserFindPassword={requestMemberPasswordAndOpenLogin}
        onPressGuestFindPassword={requestGuestPasswordAndOpenLogin}
        describeFailure={showReasonAndGetRetryText}
      />
    </AuthPageTemplate>
  );
}
