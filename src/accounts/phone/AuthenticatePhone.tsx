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
  useClearRefusedPhone,
  useOnPressReqAuthNumber,
  usePhoneAuthTimer,
} from './phoneHooks';
import { useClaimVerification, useScreenVerification } from './screenVerification';

type Props = {
  /** A value of `AUTH_PHONE_MODE`. */
  mode: number;
  /** Goes along with the code when a member recovers the password. */
  email?: string;
  /** A refused number is locked until the guest chooses to change it. */
  isGuestFindPassword?: boolean;
  /** False makes both fields read-only. */
  isPhoneCheckEditable?: boolean;
  /** Gives the number's field the focus when it appears. */
  inputRef?: RefObject<TextInputInstance | null>;
};

/**
 * Proves a mobile number by a code sent by SMS. The form around it reads `authenticated` from the store.
 * Only one may be on a screen: its verification ends when the block goes away.
 */
export function AuthenticatePhone({
  mode: formMode,
  email,
  isGuestFindPassword = false,
  isPhoneCheckEditable = true,
  inputRef,
}: Props) {
  // To the server a member's new number is the same as a new member's.
  const mode = formMode === AUTH_PHONE_MODE.MODIFY ? AUTH_PHONE_MODE.SIGN_UP : formMode;
  const dispatch = useAppDispatch();
  const { from } = useRouteParams();
  const { phoneAuth, error } = useScreenVerification();
  const { phone, authNumber, authenticated, authenticating, timer, showTimer } = phoneAuth;
  const codeRef = useRef<TextInputInstance>(null);
  const { preventSerialClicksWrapper, isPreventing } = usePreventSerialClicks(1000);
  const change = useOnChangeAuthenticatePhone();
  const changePhone = useClearRefusedPhone();
  const requestCode = useOnPressReqAuthNumber(isGuestFindPassword, codeRef, mode);
  const verify = useOnPressAuthenticate(email, mode, from);
  const isSending = useIsRunning(requestAuthNumberAction);
  const isVerifying = useIsRunning(requestAuthenticateAction);
  const canVerify = useIsActiveAuthenticate() && !isVerifying;

  usePhoneAuthTimer();
  useClaimVerification();

  const isRefusedGuest = isGuestFindPassword && !!error.phone;
  const isPhoneOpen = !authenticating && !authenticated && !isRefusedGuest;
  const canSend = hasPhoneLength(phone) && isPhoneOpen && !isPreventing && !isSending;

  function typePhone(number: string): void {
    change({ phone: number });
    // It was about another number.
    if (error.phone) dispatch(setPhoneErrorAction({ phone: false }));
  }

  function send(): void {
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
        editable={isPhoneOpen && isPhoneCheckEditable}
        error={error.phone}
        buttonText={isRefusedGuest ? '번호 변경' : '인증번호 전송'}
        buttonActive={isRefusedGuest || canSend}
        isBusy={isSending}
        onChangeText={typePhone}
        onPressButton={isRefusedGuest ? changePhone : send}
        onSubmitEditing={canSend ? send : undefined}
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
        onChangeText={(code) => change({ authNumber: code })}
        onPressButton={verify}
        onSubmitEditing={canVerify ? verify : undefined}
      />
    </View>
  );
}
