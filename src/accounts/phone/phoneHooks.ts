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
import { sendCodeAction, verifyCodeAction, withdrawCodeAction } from './phoneWorkers';
import { useCodeCountdown } from './useCodeCountdown';

/** Virtual numbers that only forward calls: no SMS reaches them. */
const RELAY_PREFIX = '050';

const usePhoneAuth = () => useAppSelector((state) => state.authenticatePhone.phoneAuth);

export function useOnChangeAuthenticatePhone() {
  const dispatch = useAppDispatch();
  return useCallback((fields: Partial<PhoneAuth>) => void dispatch(setPhoneAuthAction(fields)), [dispatch]);
}

export function useIsActiveAuthenticate(): boolean {
  const { authenticated, isAbleAuth, authNumber } = usePhoneAuth();
  return !authenticated && isAbleAuth && authNumber.length === PHONE_CODE_LENGTH;
}

/** Gives the action that empties a refused number, so that another can be typed. */
export function useClearRefusedPhone() {
  const dispatch = useAppDispatch();
  return () => {
    dispatch(setPhoneAuthAction({ phone: '' }));
    dispatch(setPhoneErrorAction({ phone: false }));
  };
}

export function useOnPressReqAuthNumber(
  isGuestFindPassword: boolean,
  codeRef: RefObject<TextInputInstance | null>,
  mode: number,
) {
  const dispatch = useAppDispatch();
  const { phoneAuth, error } = useAppSelector((state) => state.authenticatePhone);
  const { phone, authenticating, authenticated } = phoneAuth;
  const changePhone = useClearRefusedPhone();

  return () => {
    if (phone.startsWith(RELAY_PREFIX)) Toast.show('안심번호가 아닌 실제 휴대폰 번호를 입력해주세요.');
    else if (authenticating || authenticated) dispatch(withdrawCodeAction({ phone }));
    else if (isGuestFindPassword && error.phone) changePhone();
    else {
      dispatch(setPhoneAuthAction({ authNumber: '', authenticated: false }));
      dispatch(sendCodeAction({ phone, mode }));
      codeRef.current?.focus();
    }
  };
}

export function useOnPressAuthenticate(email: string | undefined, mode: number, from: string | undefined) {
  const dispatch = useAppDispatch();
  const { phone, authNumber } = usePhoneAuth();
  const isActive = useIsActiveAuthenticate();
  const isFindPassword = mode === AUTH_PHONE_MODE.USER_FIND_PASSWORD;

  return () => {
    const [name, airbridge] = isFindPassword
      ? ['find_id_code_click', { action: '아이디 찾기 인증하기 클릭' }]
      : ['signup_page1_code_click', { action: '회원가입 인증하기 클릭', from }];
    sendLogEvent({ airbridge: name }, { airbridge });
    if (!isActive) return;
    const number = Number(authNumber);
    dispatch(verifyCodeAction({ phone, number, email: isFindPassword && (email ?? false) }));
  };
}

/** Counts the pending code down. 0:00 stands for a second, like every other time, before the code expires. */
export function usePhoneAuthTimer(): void {
  const dispatch = useAppDispatch();
  const { codeSentAt, showTimer, authenticated } = usePhoneAuth();

  useCodeCountdown(showTimer ? codeSentAt : undefined, (timer) => {
    if (timer >= 0) {
      dispatch(setPhoneAuthAction({ timer }));
      return;
    }
    dispatch(setPhoneAuthAction(NO_CODE_PENDING));
    if (!authenticated) dispatch(setPhoneErrorAction({ authNumber: '인증 시간이 만료되었습니다.' }));
  });
}
