import type { Action, PayloadAction } from '@reduxjs/toolkit';
import { Keyboard } from 'react-native';
import { call, put, select, takeLatest } from 'redux-saga/effects';

import { getRefusal } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import type { RootState } from '@/core/state/store';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';
import { showFailure } from '@/ui/overlays/showFailure';

import { reqeustCheckGuest, requestSignUp } from '../authApi';
import { cancelOnAction } from '../cancelOnAction';
import { checkDuplicate, isTaken } from '../checkDuplicate';
import { handleModalCloseAction, handleModalShowAction } from '../modalSlice';
import { showPlatformConnectionNotice } from './PlatformConnectionNotice';
import { clearPhoneDataAction } from '../phone/authenticatePhoneSlice';
import { getRefusalMessage } from '../showGeneralError';
import type { SignUpRecord } from '../types';
import { finishSignUp } from './finishSignUp';
import { toSignUpRecord } from './signUpRecord';
import * as actions from './signupSlice';

const REJOIN_BARRED = 317;

const VERDICTS = {
  email: [actions.successCheckDuplicateEmailAction, actions.failureCheckDuplicateEmailAction],
  nickname: [actions.successCheckDuplicateNicknameAction, actions.failureCheckDuplicateNicknameAction],
} as const;

const isClosing = actions.clearSignUpFormAction.match;

const changes =
  (...fields: (keyof actions.SignUpForm)[]) =>
  (action: Action) =>
    isClosing(action) ||
    (actions.setSignUpFormAction.match(action) && fields.some((field) => field in action.payload));

function checkField(field: keyof typeof VERDICTS) {
  const [free, fail] = VERDICTS[field];
  const taken = (message: string) => [
    fail({ [field]: message }),
    actions.setSignUpFormAction({ [field]: '' }),
  ];
  return cancelOnAction(changes(field), ({ payload }: PayloadAction<Parameters<typeof checkDuplicate>[0]>) =>
    checkDuplicate(payload, { free, taken }),
  );
}

const isRefilled = changes(
  'email',
  'password',
  'passwordCheck',
  'privacyAgreement',
  'serviceAgreement',
  'thirdPartyAgreement',
  'nickname',
);

/** Whoever leaves the second page, which closes its dialogs, or fills the form in anew has yet to finish it. */
const isTakenBack = (action: Action) =>
  isRefilled(action) || (handleModalCloseAction.match(action) && action.payload === 'isGuestCheckShow');

/** A number that has asked for consultations as a guest is submitted only after the user's choice. */
function* checkGuest({ payload }: ReturnType<typeof actions.requestCheckGuestAction>) {
  try {
    const { phone } = payload;
    const { data }: Awaited<ReturnType<typeof reqeustCheckGuest>> = yield call(reqeustCheckGuest, { phone });
    const idUserGuest = data.data?.id_user_guest ?? null;
    yield put(actions.setSignUpFormAction({ idUserGuest, isNew: !idUserGuest }));
    yield put(
      idUserGuest
        ? handleModalShowAction('isGuestCheckShow')
        : actions.requestSubmitSignUpFormAction(payload),
    );
  } catch (failure) {
    showFailure(failure, getRefusalMessage);
  }
}

const signUp = (record: SignUpRecord) =>
  sendChange(
    () => requestSignUp(record),
    // The form has found the nickname free, and nobody else would take the address with it.
    async () => (await isTaken({ nickname: record.nickname })) && isTaken({ email: record.email }),
  );

function* submit({ payload }: ReturnType<typeof actions.requestSubmitSignUpFormAction>) {
  const state: RootState = yield select();
  const record = toSignUpRecord(state, payload);
  try {
    const reply: Awaited<ReturnType<typeof signUp>> = yield call(signUp, record);
    yield put(actions.successSubmitSignUpFormAction());
    yield put(actions.clearSignUpFormAction());
    yield put(clearPhoneDataAction());
    const isReferral = reply?.data.data?.is_referral_sign_up;
    finishSignUp({ ...payload, form: state.signup.form, phone: record.phone, isReferral });
  } catch (failure) {
    yield put(actions.failureSubmitSignUpFormAction());
    if (getRefusal(failure)?.data?.error_code === REJOIN_BARRED) {
      yield put(handleModalShowAction('isNoticeDeleteAccountShow'));
    } else showFailure(failure, getRefusalMessage);
  }
}

export function* signupSaga() {
  yield takeUnlessRunning(actions.requestCheckDuplicateEmailAction, checkField('email'));
  yield takeUnlessRunning(actions.requestCheckDuplicateNicknameAction, checkField('nickname'));
  yield takeUnlessRunning(actions.requestCheckGuestAction, cancelOnAction(isTakenBack, checkGuest));
  yield takeUnlessRunning(actions.requestSubmitSignUpFormAction, submit);
  yield takeLatest(actions.handlePlatformConnectionPopupAction, ({ payload }) => {
    Keyboard.dismiss();
    showPlatformConnectionNotice(payload);
  });
}
