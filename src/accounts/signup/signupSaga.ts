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
import { checkDuplicate, isEmailOrNicknameTaken, type EmailOrNickname } from '../checkDuplicate';
import { handleModalCloseAction, handleModalShowAction } from '../modalSlice';
import { showExistingSocialAccountNotice } from './showExistingSocialAccountNotice';
import { clearPhoneDataAction } from '../phone/authenticatePhoneSlice';
import { getRefusalMessage } from '../showGeneralError';
import type { SignUpRecord } from '../types';
import { finishSignUp } from './finishSignUp';
import { toSignUpRecord } from './signUpRecord';
import * as actions from './signupSlice';

/** The `error_code` for a phone number whose account was deleted only a few days ago. */
const REJOIN_BARRED = 317;

/** For each field, the actions for a text that is still free, and for a text that somebody else has already taken. */
const CHECK_RESULT_ACTIONS = {
  email: [actions.successCheckDuplicateEmailAction, actions.failureCheckDuplicateEmailAction],
  nickname: [actions.successCheckDuplicateNicknameAction, actions.failureCheckDuplicateNicknameAction],
} as const;

const isFormClosing = actions.clearSignUpFormAction.match;

/**
 * Creates a function for `cancelOnAction`. The function returns true for an action that changes one of these fields or
 * closes the form.
 */
const createChangeMatcher =
  (...fields: (keyof actions.SignUpForm)[]) =>
  (action: Action) =>
    isFormClosing(action) ||
    (actions.setSignUpFormAction.match(action) && fields.some((field) => field in action.payload));

/**
 * Creates the worker that asks the server if the text of a field is free or taken. The worker is cancelled when the
 * user edits the field.
 */
function createDuplicateCheck(field: keyof typeof CHECK_RESULT_ACTIONS) {
  const [createFreeAction, createErrorAction] = CHECK_RESULT_ACTIONS[field];
  const createTakenActions = (message: string) => [
    createErrorAction({ [field]: message }),
    actions.setSignUpFormAction({ [field]: '' }),
  ];
  const checkField = ({ payload }: PayloadAction<EmailOrNickname>) =>
    checkDuplicate(payload, { createFreeAction, createTakenActions });
  return cancelOnAction(createChangeMatcher(field), checkField);
}

const isFormChanging = createChangeMatcher(
  'email',
  'password',
  'passwordCheck',
  'privacyAgreement',
  'serviceAgreement',
  'thirdPartyAgreement',
  'nickname',
);

/**
 * True for the actions that cancel the check for a guest, so that the form is not submitted. The user has edited the
 * form, or has left the second page. That page closes its modals when the user leaves it.
 */
const isCancellingSubmit = (action: Action) =>
  isFormChanging(action) || (handleModalCloseAction.match(action) && action.payload === 'isGuestCheckShow');

/**
 * Asks the server if somebody has requested consultations with this phone number as a guest. If so, a modal asks what
 * to do with them. Otherwise, the form is submitted at once.
 */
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

/** Creates the member on the server. If the first request gets no answer, `sendChange` repeats it. */
function signUp(record: SignUpRecord) {
  /**
   * The server refuses the repeated request if the first one has already created the member. Then both the nickname and
   * the address are taken, which were free before.
   */
  const hasFirstRequestSucceeded = async () =>
    (await isEmailOrNicknameTaken({ nickname: record.nickname })) &&
    isEmailOrNicknameTaken({ email: record.email });
  return sendChange(() => requestSignUp(record), hasFirstRequestSucceeded);
}

/** Creates the member from the data of both pages, and opens the login. */
function* submitSignUp({ payload }: ReturnType<typeof actions.requestSubmitSignUpFormAction>) {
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
    const isRejoinBarred = getRefusal(failure)?.data?.error_code === REJOIN_BARRED;
    if (isRejoinBarred) yield put(handleModalShowAction('isNoticeDeleteAccountShow'));
    else showFailure(failure, getRefusalMessage);
  }
}

/** Starts the matching worker for every request of the sign-up. */
export function* signupSaga() {
  yield takeUnlessRunning(actions.requestCheckDuplicateEmailAction, createDuplicateCheck('email'));
  yield takeUnlessRunning(actions.requestCheckDuplicateNicknameAction, createDuplicateCheck('nickname'));
  yield takeUnlessRunning(actions.requestCheckGuestAction, cancelOnAction(isCancellingSubmit, checkGuest));
  yield takeUnlessRunning(actions.requestSubmitSignUpFormAction, submitSignUp);
  yield takeLatest(actions.handlePlatformConnectionPopupAction, ({ payload }) => {
    Keyboard.dismiss();
    showExistingSocialAccountNotice(payload);
  });
}
