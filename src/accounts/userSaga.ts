import type { Action, PayloadAction } from '@reduxjs/toolkit';
import type { SagaIterator } from 'redux-saga';
import { call, put, select, takeLatest } from 'redux-saga/effects';

import { fetchBookmarkedCarData } from '@/cars/carApi';
import { queryClient } from '@/core/api/query';
import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { getReplyData } from '@/core/api/requests';
import { sendChange } from '@/core/api/sending';
import { AUTH, EMAIL_LOGIN, RESET_PASSWORD } from '@/core/navigation/routeNames';
import { findSendingScreen } from '@/core/navigation/sendingScreen';
import { handleCleanUpAction, successLogoutAction } from '@/core/session/authSlice';
import { load } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';
import { Popup } from '@/ui/overlays/Popup';
import type { PopupOptions } from '@/ui/overlays/PopupCard';
import { showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

import { cancelOnAction } from './cancelOnAction';
import { checkDuplicate } from './checkDuplicate';
import { endVisitAndReturnToMyPage, sendWithdrawal } from './leaveAccount';
import { handleModalCloseAction } from './modalSlice';
import { setPhoneAuthAction } from './phone/authenticatePhoneSlice';
import { getChangedFields, toAccountEditForm, toProfileChange } from './profile/profileRecord';
import { getRefusalMessage } from './showGeneralError';
import * as api from './userApi';
import * as user from './userSlice';

async function readProfile(): Promise<api.UserInfo> {
  const info = getReplyData(await api.requestUserInfo());
  if (typeof info.nickname !== 'string') throw new Error('The reply has no profile.');
  return info;
}

const toRecord = (info: api.UserInfo) => toProfileChange(toAccountEditForm(info), info.phone || '');

function* fillForm(info: api.UserInfo) {
  yield put(user.handleUserInfoDataSuccessAction(toAccountEditForm(info)));
  yield put(setPhoneAuthAction({ phone: info.phone || '' }));
  yield put(user.setLoadedProfileAction(toRecord(info)));
}

function* loadProfile(): SagaIterator {
  try {
    yield* fillForm(yield call(readProfile));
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

/** The new password may be the old one: then it proves nothing. */
const changePassword = (change: api.PasswordChange) =>
  sendChange(
    () => api.requestModifyPassword(change),
    () => change.new_password !== change.prev_password && api.isCurrentPassword(change.new_password),
  );

const holdsForm = ({ state }: { state?: { routes: readonly { name: string }[] } }) =>
  !!state?.routes.some(({ name }) => name === RESET_PASSWORD);

function* modifyPassword({ payload }: PayloadAction<api.PasswordChange>) {
  try {
    yield call(changePassword, payload);
    yield put(user.handleModifyPasswordSuccessAction());
    yield put(user.clearModifyUserAction());
    yield put(successLogoutAction());
    findSendingScreen(holdsForm)?.replaceBy(AUTH, { screen: EMAIL_LOGIN });
    Toast.show('비밀번호가 변경되었습니다. \n 다시 로그인 해주세요.');
  } catch (failure) {
    yield put(user.handleModifyPasswordFailureAction(toRequestFailure(failure)));
    showFailure(failure, getRefusalMessage);
  }
}

const checkNickname = ({ payload }: PayloadAction<{ nickname: string }>) =>
  checkDuplicate(payload, {
    free: user.handleDuplicateNicknameSuccessAction,
    taken: (nickname) => [
      user.handleDuplicateNicknameFailureAction({ nickname }),
      user.setModifyUserAction({ nickname: '' }),
    ],
  });

const selectLoaded = ({ user: { loadedProfile } }: RootState) => loadedProfile;

/** The server takes the whole record. What was changed elsewhere since the form was filled stays as it is there. */
function* saveProfile({ payload }: PayloadAction<api.ProfileChange>): SagaIterator {
  try {
    const loaded: ReturnType<typeof selectLoaded> = yield select(selectLoaded);
    const current: api.UserInfo = yield call(readProfile);
    const record = { ...toRecord(current), ...getChangedFields(payload, loaded) };
    yield call(() => sendChange(() => api.requestModifyUserInfo(record)));
    yield put(user.hanldeModifyUserInfoSuccessAction());
    // Unless the form has closed meanwhile.
    if (loaded && loaded === (yield select(selectLoaded)))
      yield* fillForm({ ...current, ...record, buy_count: record.buy_count || null });
    // The nickname stands in many places, also on the screens beneath.
    void queryClient.invalidateQueries();
    Toast.show('회원정보가 수정되었습니다.');
  } catch (failure) {
    yield put(user.hanldeModifyUserInfoFailureAction(toRequestFailure(failure)));
    showFailure(failure, getRefusalMessage);
  }
}

const MAYBE_WITHDRAWN: PopupOptions = {
  title: '로그아웃되었습니다.',
  description:
    '탈퇴가 완료되었는지 확인하지 못했습니다.\n다시 로그인해 보시면 계정이 남아 있는지 알 수 있습니다.',
  rightButtonTitle: '확인',
};

function* withdraw() {
  try {
    const isGone: boolean = yield call(sendWithdrawal);
    yield put(user.handleUserInfoDeleteSuccessAction());
    yield put(user.clearModifyUserAction());
    yield put(handleCleanUpAction());
    // In one step: it ends all workflows, this one too.
    yield call(() => {
      endVisitAndReturnToMyPage();
      if (isGone) Toast.show('회원 탈퇴가 완료되었습니다.');
      // The dialogs of the former member close first.
      else setTimeout(() => Popup.show(MAYBE_WITHDRAWN));
    });
  } catch (failure) {
    const { status, data } = getRefusal(failure) ?? {};
    yield put(user.handleUserInfoDeleteFailureAction({ state: status, error_code: data?.error_code }));
    yield put(handleModalCloseAction('isDeleteAccountShow'));
    yield put(user.handleUserInfoDeleteClearAction());
    showFailure(failure, getRefusalMessage);
  }
}

const isClosing = user.clearModifyUserAction.match;

/** The form of the password empties it when it closes. */
const dropsPassword = (action: Action) =>
  isClosing(action) || (user.setModifyUserAction.match(action) && action.payload.password === '');

const changesNickname = (action: Action) =>
  isClosing(action) || (user.setModifyUserAction.match(action) && 'nickname' in action.payload);

const loadBookmarkedCars = load(
  fetchBookmarkedCarData,
  user.handleBookmarkedCarDataSuccessAction,
  user.handleBookmarkedCarDataFailureAction,
);

const loadInterestPreview = load(
  async () => (await api.fetchInterestedCarPreviewData()).data ?? {},
  user.handleInterestedCarPreviewDataSuccessAction,
  user.handleInterestedCarPreviewDataFailureAction,
);

export function* userSaga() {
  yield takeLatest(user.handleUserInfoDataLoadAction, cancelOnAction(isClosing, loadProfile));
  yield takeLatest(user.handleVerifyPasswordRequestAction, cancelOnAction(dropsPassword, verifyPassword));
  // Only once: after a double tap the server would refuse the second, and a success be told as a failure.
  yield takeUnlessRunning(user.handleModifyPasswordRequestAction, modifyPassword);
  yield takeUnlessRunning(user.handleUserInfoDeleteRequestAction, withdraw);
  yield takeUnlessRunning(user.hanldeModifyUserInfoRequestAction, saveProfile);
  yield takeUnlessRunning(
    user.handleDuplicateNicknameRequestAction,
    cancelOnAction(changesNickname, checkNickname),
  );
  yield takeLatest(
    user.handleBookmarkedCarDataLoadAction,
    cancelOnAction(user.handleInterestedCarDataResetAction.match, loadBookmarkedCars),
  );
  yield takeLatest(user.handleInterestedCarPreviewDataLoadAction, loadInterestPreview);
}
