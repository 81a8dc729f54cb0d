import type { PayloadAction } from '@reduxjs/toolkit';
import { call, put, select } from 'redux-saga/effects';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { sendWithoutRepeating } from '@/core/api/sending';
import { registerLazyWorker } from '@/core/state/lazyWorkers';
import type { RootState } from '@/core/state/store';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';

import {
  createCodeInputState,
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

/** Messages for requests without an answer. The server may have carried them out, but the app can't find that out. */
const NO_ANSWER_MESSAGES = {
  sendCode:
    '인증번호가 발송되었는지 확인하지 못했습니다. 문자를 받으셨다면 입력하시고, 오지 않으면 다시 전송해 주세요.',
  verifyCode: '인증 결과를 확인하지 못했습니다. 다시 인증해 주세요.',
  /** The user has sent the code a second time, and now the server says that it is no longer valid. */
  verifyCodeAgain: '이전 인증 결과를 확인하지 못했습니다. 인증번호를 다시 받아 주세요.',
};

/** Asks the server to send a code by SMS. */
function* sendCode({ payload }: PayloadAction<AuthNumberRequest>) {
  try {
    const { data }: Awaited<ReturnType<typeof requestAuthNumber>> = yield call(sendWithoutRepeating, () =>
      requestAuthNumber(payload),
    );
    if (data.message) Toast.show(data.message);
    // The user may have edited the number while the request ran. Show the number that has received the code.
    yield put(setPhoneAuthAction({ phone: payload.phone }));
    yield put(successAuthNumberAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal) {
      yield* showRefusedNumber(refusal);
      return;
    }
    // No answer came, but the server may have sent the code. Let the user type it.
    yield put(setPhoneAuthAction({ phone: payload.phone, ...createCodeInputState() }));
    yield put(setPhoneErrorAction({ phone: false, authNumber: NO_ANSWER_MESSAGES.sendCode }));
  }
}

/** Shows why the server has sent no code: below the phone number, in a toast, or in a popup. */
function* showRefusedNumber(refusal: Refusal) {
  const { email, platform }: Refusal['data'] & Partial<SocialAccount> = refusal.data ?? {};
  const message = getRefusalMessage(refusal);
  const error = { phone: message };
  switch (refusal.status) {
    case 300: // A member has this number already.
      if (email && platform) yield put(handlePlatformConnectionPopupAction({ email, platform }));
      else yield put(setPhoneErrorAction(error));
      break;
    case 305: // Too many codes were requested.
    case 306: // The SMS could not be delivered.
      Toast.show(message);
      break;
    case 317: // The number is barred from signing up.
      Popup.show({ title: '가입 제한 안내', description: message, rightButtonTitle: '확인' });
      break;
    default:
      yield put(failureAuthNumberAction(error));
  }
}

/** The server's status for a wrong code. */
const WRONG_CODE = 309;
/** The server's status for a code that is no longer valid. */
const INVALIDATED_CODE = 400;

/** Asks the server if the typed code is right. If so, the phone number is verified. */
function* verifyCode({ payload }: PayloadAction<AuthenticateRequest>) {
  const { authenticatePhone }: RootState = yield select();
  // True if the user has sent a code before, and the server has not answered.
  const wasLastAnswerLost = authenticatePhone.phoneAuth.isUnconfirmed;
  try {
    yield call(sendWithoutRepeating, () => requestAuthenticate(payload));
    yield put(setPhoneAuthAction({ phone: payload.phone }));
    yield put(successAuthenticateAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal) {
      yield* showRefusedCode(refusal, wasLastAnswerLost);
      return;
    }
    // No answer came, but the server may have accepted the code.
    yield put(setPhoneAuthAction({ isUnconfirmed: true }));
    yield put(setPhoneErrorAction({ authNumber: NO_ANSWER_MESSAGES.verifyCode }));
  }
}

/**
 * Shows why the server has refused the typed code. `wasLastAnswerLost` is true if the server did not answer the
 * previous attempt. It may have accepted the code then.
 */
function* showRefusedCode(refusal: Refusal, wasLastAnswerLost: boolean) {
  const message = getRefusalMessage(refusal);

  if (refusal.status === WRONG_CODE) {
    // The user can correct the code until the countdown ends.
    yield put(setPhoneAuthAction({ authenticated: false, isUnconfirmed: false }));
    yield put(setPhoneErrorAction({ authNumber: message }));
    return;
  }

  // After any other refusal, the user needs a new code.
  const isInvalidated = refusal.status === INVALIDATED_CODE;
  yield put(
    setPhoneAuthAction({
      authenticated: false,
      isUnconfirmed: wasLastAnswerLost,
      ...NO_CODE_PENDING,
      ...(isInvalidated && { authNumber: '' }),
    }),
  );
  // Maybe the code is invalid now because the server has accepted it in the previous attempt, whose answer was lost.
  const wasMaybeAccepted = isInvalidated && wasLastAnswerLost;
  yield put(
    setPhoneErrorAction({ authNumber: wasMaybeAccepted ? NO_ANSWER_MESSAGES.verifyCodeAgain : message }),
  );
}

/** Cancels the pending code, so that the user can edit the phone number again. */
function* cancelCode({ payload }: PayloadAction<{ phone: string }>) {
  try {
    yield call(requestAgainPhoneNumber, payload);
    yield put(successAgainPhoneNumberAction());
  } catch {
    // Ignore the failure. The code stays pending until it expires.
  }
}

export const sendCodeAction = registerLazyWorker(requestAuthNumberAction, sendCode);
export const verifyCodeAction = registerLazyWorker(requestAuthenticateAction, verifyCode);
export const cancelCodeAction = registerLazyWorker(requestAgainPhoneNumberAction, cancelCode);
