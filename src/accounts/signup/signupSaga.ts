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

/**
 * The actions after a duplicate check. The first one means that nobody has the text yet, the second that it is taken.
 */
const CHECK_RESULT_ACTIONS = {
  email: [actions.successCheckDuplicateEmailAction, actions.failureCheckDuplicateEmailAction],
  nickname: [actions.successCheckDuplicateNicknameAction, actions.failureCheckDuplicateNicknameAction],
} as const;

const isFormClosing = actions.clearSignUpFormAction.match;

/** Returns a function that is true for an action that changes one of these fields, or that closes the form. */
const createChangeOrClosingMatcher =
  (...fields: (keyof actions.SignUpForm)[]) =>
  (action: Action) =>
    isFormClosing(action) ||
    (actions.setSignUpFormAction.match(action) && fields.some((field) => field in action.payload));

/** Creates the worker that asks the server if another account already has the typed e-mail address or nickname. */
function createDuplicateCheckWorker(field: keyof typeof CHECK_RESULT_ACTIONS) {
  const [createActionIfFree, createErrorAction] = CHECK_RESULT_ACTIONS[field];
  // Show the server's message, and clear the field.
  const createActionsIfTaken = (message: string) => [
    createErrorAction({ [field]: message }),
    actions.setSignUpFormAction({ [field]: '' }),
  ];
  const checkField = ({ payload }: PayloadAction<EmailOrNickname>) =>
    checkDuplicate(payload, { createActionIfFree, createActionsIfTaken });
  // If the user edits the field during the check, the result would be about the old text.
  return cancelOnAction(createChangeOrClosingMatcher(field), checkField);
}

const isFormChangingOrClosing = createChangeOrClosingMatcher(
  'email',
  'password',
  'passwordCheck',
  'privacyAgreement',
  'serviceAgreement',
  'thirdPartyAgreement',
  'nickname',
);

/** True if the user leaves the second page. The page then dispatches this action to close its modal. */
const isSecondPageClosing = (action: Action) =>
  handleModalCloseAction.match(action) && action.payload === 'isGuestCheckShow';

/** True if the user has edited or left the form, so that it must not be submitted any more. */
const shouldCancelSubmit = (action: Action) => isFormChangingOrClosing(action) || isSecondPageClosing(action);

/**
 * Asks the server if a guest has requested consultations with the new member's phone number. If so, a modal asks if the
 * member wants to keep them. Otherwise, submits the form at once.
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
  /** If the server refuses the repeated request, this finds out if the first one has already created the member. */
  const wasMemberAlreadyCreated = async () =>
    (await isEmailOrNicknameTaken({ nickname: record.nickname })) &&
    isEmailOrNicknameTaken({ email: record.email });
  return sendChange(() => requestSignUp(record), wasMemberAlreadyCreated);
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
  yield takeUnlessRunning(actions.requestCheckDuplicateEmailAction, createDuplicateCheckWorker('email'));
  yield takeUnlessRunning(
    actions.requestCheckDuplicateNicknameAction,
    createDuplicateCheckWorker('nickname'),
  );
  yield takeUnlessRunning(actions.requestCheckGuestAction, cancelOnAction(shouldCancelSubmit, checkGuest));
  yield takeUnlessRunning(actions.requestSubmitSignUpFormAction, submitSignUp);
  yield takeLatest(actions.handlePlatformConnectionPopupAction, ({ payload }) => {
    Keyboard.dismiss();
    showExistingSocialAccountNotice(payload);
  });
}
