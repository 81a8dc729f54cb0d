import type { Action } from '@reduxjs/toolkit';
import { Keyboard } from 'react-native';
import { call, put, select, takeLatest } from 'redux-saga/effects';

import { ApiError } from '@/core/api/apiError';
import { getRefusal } from '@/core/api/requestFailure';
import type { RootState } from '@/core/state/store';

import { abandonOn } from '../abandonOn';
import { reqeustCheckGuest, requestCheckDuplicateUser, requestSignUp } from '../authApi';
import { handleModalShowAction } from '../modalSlice';
import { clearPhoneDataAction } from '../phone/authenticatePhoneSlice';
import { showGeneralError } from '../showGeneralError';
import { finishSignUp } from './finishSignUp';
import { showPlatformConnectionNotice } from './PlatformConnectionNotice';
import { toSignUpRecord } from './signUpRecord';
import * as actions from './signupSlice';

const TAKEN = 409;
const REJOIN_BARRED = 317;

const VERDICTS = {
  email: [actions.successCheckDuplicateEmailAction, actions.failureCheckDuplicateEmailAction],
  nickname: [actions.successCheckDuplicateNicknameAction, actions.failureCheckDuplicateNicknameAction],
} as const;

type CheckedField = keyof typeof VERDICTS;

const isClosing = actions.clearSignUpFormAction.match;

const changes = (field: CheckedField) => (action: Action) =>
  isClosing(action) || (actions.setSignUpFormAction.match(action) && field in action.payload);

const checkDuplicate = (field: CheckedField) =>
  abandonOn(
    changes(field),
    function* ({ payload }: { type: string; payload: Parameters<typeof requestCheckDuplicateUser>[0] }) {
      const [success, failure] = VERDICTS[field];
      try {
        yield call(requestCheckDuplicateUser, payload);
        yield put(success());
      } catch (thrown) {
        const refusal = getRefusal(thrown);
        if (!refusal) return;
        if (refusal.status === TAKEN) yield put(failure({ [field]: refusal.data?.message ?? false }));
        yield put(actions.setSignUpFormAction({ [field]: '' }));
      }
    },
  );

/** A number that has asked for consultations as a guest is submitted only after the user's choice. */
function* checkGuest({ payload: { phone, ...request } }: ReturnType<typeof actions.requestCheckGuestAction>) {
  try {
    const { data }: Awaited<ReturnType<typeof reqeustCheckGuest>> = yield call(reqeustCheckGuest, { phone });
    const idUserGuest = data.data?.id_user_guest ?? null;
    yield put(actions.setSignUpFormAction({ idUserGuest, isNew: !idUserGuest }));
    yield put(
      idUserGuest
        ? handleModalShowAction('isGuestCheckShow')
        : actions.requestSubmitSignUpFormAction(request),
    );
  } catch {
    // Nothing has been submitted, and the button can be pressed again.
    showGeneralError();
  }
}

function* submit({ payload }: ReturnType<typeof actions.requestSubmitSignUpFormAction>) {
  const state: RootState = yield select();
  const record = toSignUpRecord(state, payload);
  try {
    const { data }: Awaited<ReturnType<typeof requestSignUp>> = yield call(requestSignUp, record);
    yield put(actions.successSubmitSignUpFormAction());
    yield put(actions.clearSignUpFormAction());
    yield put(clearPhoneDataAction());
    const isReferral = data.data?.is_referral_sign_up;
    finishSignUp({ ...payload, form: state.signup.form, phone: record.phone, isReferral });
  } catch (failure) {
    if (failure instanceof ApiError) {
      showGeneralError();
      return;
    }
    yield put(actions.failureSubmitSignUpFormAction());
    if (getRefusal(failure)?.data?.error_code === REJOIN_BARRED) {
      yield put(handleModalShowAction('isNoticeDeleteAccountShow'));
    } else showGeneralError();
  }
}

export function* signupSaga() {
  yield takeLatest(actions.requestCheckDuplicateEmailAction, checkDuplicate('email'));
  yield takeLatest(actions.requestCheckDuplicateNicknameAction, checkDuplicate('nickname'));
  yield takeLatest(actions.requestCheckGuestAction, abandonOn(isClosing, checkGuest));
  yield takeLatest(actions.requestSubmitSignUpFormAction, submit);
  yield takeLatest(actions.handlePlatformConnectionPopupAction, ({ payload }) => {
    Keyboard.dismiss();
    showPlatformConnectionNotice(payload);
  });
}
