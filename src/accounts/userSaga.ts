import type { Action, PayloadAction } from '@reduxjs/toolkit';
import type { SagaIterator } from 'redux-saga';
import { call, put, takeLatest, takeLeading } from 'redux-saga/effects';

import { USER_PROFILE_INFO } from '@/core/api/apiPaths';
import { queryClient } from '@/core/api/query';
import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { dataOf } from '@/core/api/requests';
import { navigationDispatch, routeActions } from '@/core/navigation/navigation';
import { AUTH, EMAIL_LOGIN } from '@/core/navigation/routeNames';
import { handleCleanUpAction, successLogoutAction } from '@/core/session/authSlice';
import { load } from '@/core/state/load';
import { Toast } from '@/ui/overlays/Toast';

import { abandonOn } from './abandonOn';
import { requestCheckDuplicateUser } from './authApi';
import { leaveForMyPage } from './leaveForMyPage';
import { handleModalCloseAction } from './modalSlice';
import { setPhoneAuthAction } from './phone/authenticatePhoneSlice';
import { BUY_COUNT, GENDER, RESIDENCE_LIST } from './profileLabels';
import { showGeneralError } from './showGeneralError';
import * as api from './userApi';
import * as user from './userSlice';

export function toAccountEditForm(info: api.UserInfo): Partial<user.AccountEditForm> {
  const gender = info.gender || 'female';
  const location = info.location || '';
  return {
    email: info.email,
    nickname: info.nickname,
    name: info.name || '',
    birth: info.birth_date ? { value: info.birth_date.slice(0, 4) } : {},
    gender: { value: gender, label: GENDER[gender] },
    residence: { value: location, label: RESIDENCE_LIST[location] ?? '' },
    buyCount: info.buy_count
      ? { value: info.buy_count, label: BUY_COUNT[Math.max(info.buy_count, 0)] ?? '' }
      : { value: '', label: '' },
  };
}

function* loadProfile(): SagaIterator {
  try {
    const info = dataOf<api.UserInfo>(yield call(api.requestUserInfo));
    if (typeof info.nickname !== 'string') throw new Error('The reply has no profile.');
    yield put(user.handleUserInfoDataSuccessAction(toAccountEditForm(info)));
    yield put(setPhoneAuthAction({ phone: info.phone || '' }));
  } catch (failure) {
    yield put(user.handleUserInfoDataFailureAction(toRequestFailure(failure)));
  }
}

function* verifyPassword({ payload }: PayloadAction<{ password: string }>) {
  try {
    yield call(api.requestVerifyPassword, payload);
    yield put(user.handleVerifyPasswordSuccessAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (!refusal) return;
    yield put(
      user.handleVerifyPasswordFailureAction(
        refusal.status === 400
          ? { password: '현재 비밀번호와 일치하지 않습니다.' }
          : toRequestFailure(failure),
      ),
    );
  }
}

function* modifyPassword({ payload }: PayloadAction<api.PasswordChange>) {
  try {
    yield call(api.requestModifyPassword, payload);
    yield put(user.handleModifyPasswordSuccessAction());
    yield put(user.clearModifyUserAction());
    yield put(successLogoutAction());
    navigationDispatch(routeActions.replace(AUTH, { screen: EMAIL_LOGIN }));
    Toast.show('비밀번호가 변경되었습니다. \n 다시 로그인 해주세요.');
  } catch (failure) {
    yield put(user.handleModifyPasswordFailureAction(toRequestFailure(failure)));
    showGeneralError();
  }
}

function* checkNickname({ payload }: PayloadAction<{ nickname: string }>) {
  try {
    yield call(requestCheckDuplicateUser, payload);
    yield put(user.handleDuplicateNicknameSuccessAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (!refusal) return;
    if (refusal.status === 409) {
      yield put(user.handleDuplicateNicknameFailureAction({ nickname: refusal.data?.message }));
    }
    yield put(user.setModifyUserAction({ nickname: '' }));
  }
}

function* saveProfile({ payload }: PayloadAction<api.ProfileChange>) {
  try {
    yield call(api.requestModifyUserInfo, payload);
    yield put(user.hanldeModifyUserInfoSuccessAction());
    // My page stays mounted beneath, and shows the nickname.
    void queryClient.invalidateQueries({ queryKey: [USER_PROFILE_INFO] });
    Toast.show('회원정보가 수정되었습니다.');
  } catch (failure) {
    yield put(user.hanldeModifyUserInfoFailureAction(toRequestFailure(failure)));
    showGeneralError();
  }
}

function* withdraw() {
  try {
    yield call(api.requestDeleteAccount);
    yield put(user.handleUserInfoDeleteSuccessAction());
    yield put(user.clearModifyUserAction());
    yield put(handleCleanUpAction());
    leaveForMyPage();
    Toast.show('회원 탈퇴가 완료되었습니다.');
  } catch (failure) {
    const { status, data } = getRefusal(failure) ?? {};
    yield put(user.handleUserInfoDeleteFailureAction({ state: status, error_code: data?.error_code }));
    yield put(handleModalCloseAction('isDeleteAccountShow'));
    yield put(user.handleUserInfoDeleteClearAction());
  }
}

const isClosing = user.clearModifyUserAction.match;

const changesNickname = (action: Action) =>
  isClosing(action) || (user.setModifyUserAction.match(action) && 'nickname' in action.payload);

const loadBookmarkedCars = load(
  api.fetchBookmarkedCarData,
  user.handleBookmarkedCarDataSuccessAction,
  user.handleBookmarkedCarDataFailureAction,
);

const loadInterestPreview = load(
  async () => (await api.fetchInterestedCarPreviewData()).data,
  user.handleInterestedCarPreviewDataSuccessAction,
  user.handleInterestedCarPreviewDataFailureAction,
);

export function* userSaga() {
  yield takeLatest(user.handleUserInfoDataLoadAction, abandonOn(isClosing, loadProfile));
  yield takeLatest(user.handleVerifyPasswordRequestAction, abandonOn(isClosing, verifyPassword));
  // Only once: after a double tap the server would refuse the second, and a success be told as a failure.
  yield takeLeading(user.handleModifyPasswordRequestAction, modifyPassword);
  yield takeLeading(user.handleUserInfoDeleteRequestAction, withdraw);
  yield takeLatest(user.handleDuplicateNicknameRequestAction, abandonOn(changesNickname, checkNickname));
  yield takeLatest(user.hanldeModifyUserInfoRequestAction, saveProfile);
  yield takeLatest(user.handleBookmarkedCarDataLoadAction, loadBookmarkedCars);
  yield takeLatest(user.handleInterestedCarPreviewDataLoadAction, loadInterestPreview);
}
