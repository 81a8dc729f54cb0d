import { call, put, takeLatest } from 'redux-saga/effects';

import { getRefusal, type Refusal } from '@/core/api/requestFailure';
import { Popup } from '@/ui/overlays/Popup';
import { Toast } from '@/ui/overlays/Toast';

import {
  clearPhoneDataAction,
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
} from './authenticatePhoneSlice';
import { requestAgainPhoneNumber, requestAuthenticate, requestAuthNumber } from './phoneApi';
import { abandonOn } from '../abandonOn';
import { handlePlatformConnectionPopupAction, type SocialAccount } from '../signup/signupSlice';

/** The field can be edited while a request is under way. A success locks it, at the number that was sent. */
function* sendCode({ payload }: ReturnType<typeof requestAuthNumberAction>) {
  try {
    const { data }: Awaited<ReturnType<typeof requestAuthNumber>> = yield call(requestAuthNumber, payload);
    if (data.message) Toast.show(data.message);
    yield put(setPhoneAuthAction({ phone: payload.phone }));
    yield put(successAuthNumberAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (refusal) yield* explainRefusedNumber(refusal);
  }
}

function* explainRefusedNumber({ status, data }: Refusal) {
  const { message = '', email, platform }: Refusal['data'] & Partial<SocialAccount> = data ?? {};
  const error = { phone: message || false } as const;
  switch (status) {
    case 300:
      yield put(
        email && platform
          ? handlePlatformConnectionPopupAction({ email, platform })
          : setPhoneErrorAction(error),
      );
      break;
    case 305:
      if (message) Toast.show(message);
      break;
    case 306:
      yield put(failureAuthNumberAction());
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

function* verifyCode({ payload }: ReturnType<typeof requestAuthenticateAction>) {
  try {
    yield call(requestAuthenticate, payload);
    yield put(setPhoneAuthAction({ phone: payload.phone }));
    yield put(successAuthenticateAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (!refusal) return;
    // A wrong code may be typed again while the countdown runs. Every other refusal calls for a new one.
    yield put(
      setPhoneAuthAction({
        authenticated: false,
        ...(refusal.status !== WRONG_CODE && NO_CODE_PENDING),
        ...(refusal.status === VOID_CODE && { authNumber: '' }),
      }),
    );
    yield put(setPhoneErrorAction({ authNumber: refusal.data?.message || false }));
  }
}

function* withdrawCode({ payload }: ReturnType<typeof requestAgainPhoneNumberAction>) {
  try {
    yield call(requestAgainPhoneNumber, payload);
    yield put(successAgainPhoneNumberAction());
  } catch {
    // The code stays pending, and runs out by itself.
  }
}

export function* authenticatePhoneSaga() {
  const isClosing = clearPhoneDataAction.match;
  yield takeLatest(requestAuthNumberAction, abandonOn(isClosing, sendCode));
  yield takeLatest(requestAuthenticateAction, abandonOn(isClosing, verifyCode));
  yield takeLatest(requestAgainPhoneNumberAction, abandonOn(isClosing, withdrawCode));
}
