import { useRef, type RefObject } from 'react';
import { View, type TextInputInstance } from 'react-native';

import { logAction } from '@/core/analytics/logAction';
import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { useRouteParams } from '@/core/navigation/useRouteParams';
import { useAppDispatch } from '@/core/state/store';
import { useIsRunning } from '@/core/state/takeUnlessRunning';
import { usePreventSerialClicks } from '@/ui/buttons/usePreventSerialClicks';
import { cleanPhone } from '@/ui/inputs/cleanText';
import { InputWithButton } from '@/ui/inputs/TextInputs';

import {
  hasPhoneLength,
  requestAuthenticateAction,
  requestAuthNumberAction,
  setPhoneErrorAction,
} from './authenticatePhoneSlice';
import { InputWithTimer } from './InputWithTimer';
import {
  useIsActiveAuthenticate,
  useOnChangeAuthenticatePhone,
  useOnPressAuthenticate,
  useOnPressClearPhone,
  useOnPressReqAuthNumber,
  usePhoneAuthTimer,
} from './phoneHooks';
import { useResetPhoneVerificationOnOpen, usePhoneVerification } from './phoneVerification';

type Props = {
  /** A value of `AUTH_PHONE_MODE`. */
  mode: number;
  /**
   * The member's address. It is sent together with the code, but only when a member searches for a forgotten password.
   */
  email?: string;
  /** True on the screen where guests get a new password. */
  isGuestFindPassword?: boolean;
  /** False makes both fields read-only. */
  isPhoneCheckEditable?: boolean;
  /** If set, the field for the phone number is focused when it appears. */
  inputRef?: RefObject<TextInputInstance | null>;
};

/**
 * Two fields that verify a phone number: one for the number, and one for the code that the server sends by SMS. The
 * result is in the store. A screen may show this component only once.
 */
export function AuthenticatePhone({
  mode: formMode,
  email,
  isGuestFindPassword = false,
  isPhoneCheckEditable = true,
  inputRef,
}: Props) {
  // The server has no mode for a member who changes the phone number. The mode of the sign-up does the same.
  const mode = formMode === AUTH_PHONE_MODE.MODIFY ? AUTH_PHONE_MODE.SIGN_UP : formMode;
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const { phoneAuth, error } = usePhoneVerification();
  const { phone, authNumber, authenticated, authenticating, timer, showTimer } = phoneAuth;
  const codeRef = useRef<TextInputInstance>(null);
  const { preventSerialClicksWrapper, isPreventing } = usePreventSerialClicks(1000);
  const changeFields = useOnChangeAuthenticatePhone();
  const clearRefusedPhone = useOnPressClearPhone();
  const requestCode = useOnPressReqAuthNumber(isGuestFindPassword, codeRef, mode);
  const verify = useOnPressAuthenticate(email, mode, from);
  const isSending = useIsRunning(requestAuthNumberAction);
  const isVerifying = useIsRunning(requestAuthenticateAction);
  const canVerify = useIsActiveAuthenticate() && !isVerifying;

  usePhoneAuthTimer();
  useResetPhoneVerificationOnOpen();

  // A guest whose number the server has refused gets a button that clears the number.
  const isRefusedGuest = isGuestFindPassword && !!error.phone;
  const isCodeSentOrUsed = authenticating || authenticated;
  const canChangePhone = !isCodeSentOrUsed && !isRefusedGuest;
  const canSendCode = hasPhoneLength(phone) && canChangePhone && !isPreventing && !isSending;

  function changePhone(newPhone: string): void {
    changeFields({ phone: newPhone });
    // The error message was about the previous number.
    if (error.phone) dispatch(setPhoneErrorAction({ phone: false }));
  }

  function sendCode(): void {
    logAction('signup_page1_phone_click', '회원가입 인증번호 전송 클릭', { from });
    preventSerialClicksWrapper(requestCode);
  }

  return (
    <View>
      <InputWithButton
        inputRef={inputRef}
        label="휴대전화 번호"
        placeholder="휴대전화 번호를 입력해주세요."
        keyboardType="numeric"
        autoComplete="tel"
        clean={cleanPhone}
        returnKeyType="send"
        value={phone}
        editable={canChangePhone && isPhoneCheckEditable}
        error={error.phone}
        buttonText={isRefusedGuest ? '번호 변경' : '인증번호 전송'}
        buttonActive={isRefusedGuest || canSendCode}
        isBusy={isSending}
        onChangeText={changePhone}
        onPressButton={isRefusedGuest ? clearRefusedPhone : sendCode}
        onSubmitEditing={canSendCode ? sendCode : undefined}
      />
      <InputWithTimer
        inputRef={codeRef}
        label={null}
        placeholder="인증번호를 입력해주세요."
        keyboardType="numeric"
        autoComplete="one-time-code"
        returnKeyType="done"
        value={authNumber}
        editable={!authenticated && isPhoneCheckEditable}
        timer={timer}
        isShowTimer={showTimer}
        error={!authenticated && error.authNumber}
        success={authenticated && '인증이 완료되었습니다.'}
        buttonText="인증하기"
        buttonActive={canVerify}
        isBusy={isVerifying}
        onChangeText={(code) => changeFields({ authNumber: code })}
        onPressButton={verify}
        onSubmitEditing={canVerify ? verify : undefined}
      />
    </View>
  );
}
