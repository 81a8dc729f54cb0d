import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, select } from 'redux-saga/effects';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { sendOnPress } from '@/core/api/sending';
import { withLazyWorker } from '@/core/state/lazyWorkers';
import type { RootState } from '@/core/state/store';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';

import {
  createSentCodeState,
  failureAuthNumberAction,
  NO_CODE_PENDING,
  requestAgainPhoneNumberAction,
  requestAuthenticateAction,
  requestAuthNumberAction,
  setPhoneAuthAction,
  setPhoneErrorAction,
  successAgainPhoneNumberAction,
  successAuthenticateAction,
  successAuthNumberAction,
  type AuthenticateRequest,
  type AuthNumberRequest,
} from './authenticatePhoneSlice';
import { requestAgainPhoneNumber, requestAuthenticate, requestAuthNumber } from './phoneApi';
import { getRefusalMessage } from '../showGeneralError';
import { handlePlatformConnectionPopupAction, type SocialAccount } from '../signup/signupSlice';

/** No server tells whether it has sent a code, or whether it has taken one. */
const LOST = {
  code: '인증번호가 발송되었는지 확인하지 못했습니다. 문자를 받으셨다면 입력하시고, 오지 않으면 다시 전송해 주세요.',
  verdict: '인증되었는지 확인하지 못했습니다. 다시 인증해 주세요.',
  usedCode: '앞선 인증의 결과를 확인하지 못했습니다. 인증번호를 다시 받아 주세요.',
};

/** The field can be edited while a request is under way. A success locks it, at the number that was sent. */
function* sendCode({ payload }: PayloadAction<AuthNumberRequest>) {
  try {
    const { data }: Awaited<ReturnType<typeof requestAuthNumber>> = yield call(sendOnPress, () =>
      requestAuthNumber(payload),
    );
    if (data.message) Toast.show(data.message);
    yield put(setPhoneAuthAction({ phone: payload.phone }));
    yield put(successAuthNumberAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal) {
      yield* explainRefusedNumber(refusal);
      return;
    }
    yield put(setPhoneAuthAction({ phone: payload.phone, ...createSentCodeState() }));
    yield put(setPhoneErrorAction({ phone: false, authNumber: LOST.code }));
  }
}

function* explainRefusedNumber(refusal: Refusal) {
  const { email, platform }: Refusal['data'] & Partial<SocialAccount> = refusal.data ?? {};
  const message = getRefusalMessage(refusal);
  const error = { phone: message };
  switch (refusal.status) {
    case 300:
      yield put(
        email && platform
          ? handlePlatformConnectionPopupAction({ email, platform })
          : setPhoneErrorAction(error),
      );
      break;
    case 305:
    case 306:
      Toast.show(message);
      break;
    case 317:
      Popup.show({ title: '가입 제한 안내', description: message, rightButtonTitle: '확인' });
      break;
    default:
      yield put(failureAuthNumberAction(error));
  }
}

const WRONG_CODE = 309;
const VOID_CODE = 400;

function* verifyCode({ payload }: PayloadAction<AuthenticateRequest>) {
  const { authenticatePhone }: RootState = yield select();
  try {
    yield call(sendOnPress, () => requestAuthenticate(payload));
    yield put(setPhoneAuthAction({ phone: payload.phone }));
    yield put(successAuthenticateAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (!refusal) {
      yield put(setPhoneAuthAction({ isUnconfirmed: true }));
      yield put(setPhoneErrorAction({ authNumber: LOST.verdict }));
      return;
    }
    const isWrong = refusal.status === WRONG_CODE;
    const isVoid = refusal.status === VOID_CODE;
    const isUnconfirmed = authenticatePhone.phoneAuth.isUnconfirmed && !isWrong;
    // A wrong code may be typed again while the countdown runs. Every other refusal calls for a new one.
    yield put(
      setPhoneAuthAction({
        authenticated: false,
        isUnconfirmed,
        ...(!isWrong && NO_CODE_PENDING),
        ...(isVoid && { authNumber: '' }),
      }),
    );
    yield put(
      setPhoneErrorAction({
        authNumber: isVoid && isUnconfirmed ? LOST.usedCode : getRefusalMessage(refusal),
      }),
    );
  }
}

function* withdrawCode({ payload }: PayloadAction<{ phone: string }>) {
  try {
    yield call(requestAgainPhoneNumber, payload);
    yield put(successAgainPhoneNumberAction());
  } catch {
    // The code stays pending, and runs out by itself.
  }
}

export const sendCodeAction = withLazyWorker(requestAuthNumberAction, sendCode);
export const verifyCodeAction = withLazyWorker(requestAuthenticateAction, verifyCode);
export const withdrawCodeAction = withLazyWorker(requestAgainPhoneNumberAction, withdrawCode);
