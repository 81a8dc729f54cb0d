import { useCallback, type RefObject } from 'react';
import type { TextInputInstance } from 'react-native';

import { sendLogEvent } from '@/core/analytics/eventLog';
import { AUTH_PHONE_MODE } from '@/core/config/constants';
import { useAppDispatch, useAppSelector } from '@/core/state/store';
import { Toast } from '@/ui/overlays/Toast';

import {
  PHONE_CODE_LENGTH,
  NO_CODE_PENDING,
  setPhoneAuthAction,
  setPhoneErrorAction,
  type PhoneAuth,
} from './authenticatePhoneSlice';
import { cancelCodeAction, sendCodeAction, verifyCodeAction } from './phoneWorkers';
import { useCodeCountdown } from './useCodeCountdown';

/** Numbers with this prefix only forward calls to another phone. They can't receive an SMS. */
const CALL_FORWARDING_PREFIX = '050';

const usePhoneAuth = () => useAppSelector((state) => state.authenticatePhone.phoneAuth);

/** Returns a function that changes fields of the phone verification, such as the typed number. */
export function useOnChangeAuthenticatePhone() {
  const dispatch = useAppDispatch();
  return useCallback((fields: Partial<PhoneAuth>) => void dispatch(setPhoneAuthAction(fields)), [dispatch]);
}

/** True if the user has typed a whole code and can have it verified. */
export function useIsActiveAuthenticate(): boolean {
  const { authenticated, isAbleAuth, authNumber } = usePhoneAuth();
  return !authenticated && isAbleAuth && authNumber.length === PHONE_CODE_LENGTH;
}

/** Returns a function that clears the typed phone number and the error message below it. */
export function useOnPressClearPhone() {
  const dispatch = useAppDispatch();
  return () => {
    dispatch(setPhoneAuthAction({ phone: '' }));
    dispatch(setPhoneErrorAction({ phone: false }));
  };
}

/** Returns a function that has the server send a code by SMS. */
export function useOnPressReqAuthNumber(
  isGuestFindPassword: boolean,
  codeRef: RefObject<TextInputInstance | null>,
  mode: number,
) {
  const dispatch = useAppDispatch();
  const { phoneAuth, error } = useAppSelector((state) => state.authenticatePhone);
  const { phone, authenticating, authenticated } = phoneAuth;
  const clearRefusedPhone = useOnPressClearPhone();

  return () => {
    if (phone.startsWith(CALL_FORWARDING_PREFIX)) {
      Toast.show('안심번호가 아닌 실제 휴대폰 번호를 입력해주세요.');
    } else if (authenticating || authenticated) {
      // A code was already sent to this number. Only cancel that code.
      dispatch(cancelCodeAction({ phone }));
    } else if (isGuestFindPassword && error.phone) {
      // The server has refused this number. Clear it, so that the guest can type another one.
      clearRefusedPhone();
    } else {
      dispatch(setPhoneAuthAction({ authNumber: '', authenticated: false }));
      dispatch(sendCodeAction({ phone, mode }));
      codeRef.current?.focus();
    }
  };
}

/** Returns a function that logs the press of the verify button, and sends the typed code if it is complete. */
export function useOnPressAuthenticate(email: string | undefined, mode: number, from: string | undefined) {
  const dispatch = useAppDispatch();
  const { phone, authNumber } = usePhoneAuth();
  const isActive = useIsActiveAuthenticate();
  const isFindPassword = mode === AUTH_PHONE_MODE.USER_FIND_PASSWORD;

  return () => {
    if (isFindPassword) {
      sendLogEvent(
        { airbridge: 'find_id_code_click' },
        { airbridge: { action: '아이디 찾기 인증하기 클릭' } },
      );
    } else {
      sendLogEvent(
        { airbridge: 'signup_page1_code_click' },
        { airbridge: { action: '회원가입 인증하기 클릭', from } },
      );
    }
    if (!isActive) return;
    // The server needs the address only when a member searches for a password.
    const emailOrFalse = isFindPassword ? (email ?? false) : false;
    dispatch(verifyCodeAction({ phone, number: Number(authNumber), email: emailOrFalse }));
  };
}

/** Updates the countdown below the code field every second. When the code has expired, shows an error message. */
export function usePhoneAuthTimer(): void {
  const dispatch = useAppDispatch();
  const { codeSentAt, showTimer, authenticated } = usePhoneAuth();

  useCodeCountdown(showTimer ? codeSentAt : undefined, (secondsLeft) => {
    const isExpired = secondsLeft < 0;
    if (!isExpired) {
      dispatch(setPhoneAuthAction({ timer: secondsLeft }));
      return;
    }
    dispatch(setPhoneAuthAction(NO_CODE_PENDING));
    if (!authenticated) dispatch(setPhoneErrorAction({ authNumber: '인증 시간이 만료되었습니다.' }));
  });
}
