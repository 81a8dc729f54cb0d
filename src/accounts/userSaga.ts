import type { Action, PayloadAction } from '@reduxjs/toolkit';
import type { SagaIterator } from 'redux-saga';
import { call, put, select, take, takeLatest } from 'redux-saga/effects';

import { fetchBookmarkedCarData } from '@/cars/carApi';
import { queryClient } from '@/core/api/query';
import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { getReplyData } from '@/core/api/requests';
import { sendChange } from '@/core/api/sending';
import { AUTH, EMAIL_LOGIN, RESET_PASSWORD } from '@/core/navigation/routeNames';
import { findSendingScreen } from '@/core/navigation/sendingScreen';
import { handleCleanUpAction, successLogoutAction } from '@/core/session/authSlice';
import { createLoadSaga } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';
import { deepComparison, isRecord } from '@/core/utils';
import { Popup } from '@/ui/overlays/Popup';
import type { PopupOptions } from '@/ui/overlays/PopupCard';
import { showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

import { cancelOnAction } from './cancelOnAction';
import { checkDuplicate } from './checkDuplicate';
import { clearMemberDataAndOpenMyPage, sendAccountDeletion } from './leaveAccount';
import { handleModalCloseAction } from './modalSlice';
import { setPhoneAuthAction } from './phone/authenticatePhoneSlice';
import { toAccountEditForm, toServerProfile } from './profile/profileRecord';
import { getRefusalMessage } from './showGeneralError';
import * as api from './userApi';
import * as user from './userSlice';

async function fetchProfile(): Promise<api.UserInfo> {
  const info = getReplyData(await api.requestUserInfo());
  if (!isRecord(info)) throw new Error('The reply has no profile.');
  return info;
}

const selectIsSaving = (state: RootState) => state.user.isUserInfoModifying;
const selectLoadedProfile = (state: RootState) => state.user.loadedProfile;
const selectSavedProfiles = (state: RootState) => state.user.savedProfiles;

/** Returns the profile as the form would send it if the member changed nothing. */
const getUneditedProfile = (info: api.UserInfo) => toServerProfile(toAccountEditForm(info), info.phone || '');

/**
 * For some seconds after a change, the server may still return an earlier profile. The next change would send it back.
 * So this replaces it with the latest profile that the member has saved.
 */
function replaceOutdatedProfile(info: api.UserInfo, savedProfiles: api.ProfileChange[]): api.UserInfo {
  const latest = savedProfiles.at(-1);
  const isOutdated = savedProfiles.some((profile) => deepComparison(profile, getUneditedProfile(info)));
  return latest && isOutdated ? { ...info, ...latest, buy_count: latest.buy_count || null } : info;
}

/** Fills in the form in which members edit their account. The phone number has its own place in the store. */
function* loadProfile(): SagaIterator {
  // The member may have closed the form while it was being saved, and opened it again. Then wait for the new profile.
  while (yield select(selectIsSaving)) yield take('*');
  try {
    const loadedInfo: api.UserInfo = yield call(fetchProfile);
    const info = replaceOutdatedProfile(loadedInfo, yield select(selectSavedProfiles));
    yield put(user.handleUserInfoDataSuccessAction(toAccountEditForm(info)));
    yield put(setPhoneAuthAction({ phone: info.phone || '' }));
    yield put(user.setLoadedProfileAction(getUneditedProfile(info)));
  } catch (failure) {
    yield put(user.handleUserInfoDataFailureAction(toRequestFailure(failure)));
  }
}

/** Asks the server if the typed password is the current one. If not, an error appears below its field. */
function* verifyPassword({ payload }: PayloadAction<{ password: string }>) {
  try {
    yield call(api.requestVerifyPassword, payload);
    yield put(user.handleVerifyPasswordSuccessAction());
  } catch (failure) {
    const refusal = getRefusal(failure);
    if (!refusal) return;
    const isWrongPassword = refusal.status === 400;
    const reason = isWrongPassword
      ? { password: '현재 비밀번호와 일치하지 않습니다.' }
      : toRequestFailure(failure);
    yield put(user.handleVerifyPasswordFailureAction(reason));
  }
}

/** Changes the password. If the first request gets no answer, `sendChange` repeats it. */
function changePassword(change: api.PasswordChange) {
  const { prev_password: previousPassword, new_password: newPassword } = change;
  /** If the server refuses the repeated request, this finds out if the first one has already changed the password. */
  const wasPasswordAlreadyChanged = () =>
    newPassword !== previousPassword && api.isCurrentPassword(newPassword);
  return sendChange(() => api.requestModifyPassword(change), wasPasswordAlreadyChanged);
}

const containsPasswordScreen = ({ state }: { state?: { routes: readonly { name: string }[] } }) =>
  !!state?.routes.some(({ name }) => name === RESET_PASSWORD);

/** Changes the password, signs the member out, and opens the login in place of the password screen. */
function* modifyPassword({ payload }: PayloadAction<api.PasswordChange>) {
  try {
    yield call(changePassword, payload);
    yield put(user.handleModifyPasswordSuccessAction());
    yield put(user.clearModifyUserAction());
    yield put(successLogoutAction());
    findSendingScreen(containsPasswordScreen)?.replaceWith(AUTH, { screen: EMAIL_LOGIN });
    Toast.show('비밀번호가 변경되었습니다. \n 다시 로그인 해주세요.');
  } catch (failure) {
    yield put(user.handleModifyPasswordFailureAction(toRequestFailure(failure)));
    showFailure(failure, getRefusalMessage);
  }
}

/** Asks the server if the typed nickname is available. If it is taken, clears the field and shows an error below it. */
const checkNickname = ({ payload }: PayloadAction<{ nickname: string }>) =>
  checkDuplicate(payload, {
    createActionIfFree: user.handleDuplicateNicknameSuccessAction,
    createActionsIfTaken: (message) => [
      user.handleDuplicateNicknameFailureAction({ nickname: message }),
      user.setModifyUserAction({ nickname: '' }),
    ],
  });

/** Saves the profile as it is in the form. */
function* saveProfile({ payload: profile }: PayloadAction<api.ProfileChange>): SagaIterator {
  const profileBefore: ReturnType<typeof selectLoadedProfile> = yield select(selectLoadedProfile);
  // From now on, only what the member types during the request counts as unsaved.
  yield put(user.setLoadedProfileAction(profile));
  try {
    yield call(() => sendChange(() => api.requestModifyUserInfo(profile)));
    yield put(user.addSavedProfilesAction(profileBefore ? [profileBefore, profile] : [profile]));
    yield put(user.hanldeModifyUserInfoSuccessAction());
    // Refetch the data of all screens, because many of them show the nickname.
    void queryClient.invalidateQueries();
    Toast.show('회원정보가 수정되었습니다.');
  } catch (failure) {
    // If the form has closed meanwhile, it has cleared `loadedProfile`.
    const isFormOpen = Boolean(yield select(selectLoadedProfile));
    if (isFormOpen) yield put(user.setLoadedProfileAction(profileBefore));
    yield put(user.hanldeModifyUserInfoFailureAction(toRequestFailure(failure)));
    showFailure(failure, getRefusalMessage);
  }
}

/** Shown if the server has not confirmed that the account was deleted. */
const MAYBE_DELETED_POPUP: PopupOptions = {
  title: '로그아웃되었습니다.',
  description: '탈퇴가 완료되었는지 확인하지 못했습니다.\n다시 로그인해서 계정이 남아 있는지 확인해 주세요.',
  rightButtonTitle: '확인',
};

/** Deletes the account, removes the data of the member from the app, and opens the my-page tab. */
function* deleteAccount() {
  try {
    const isDeleted: boolean = yield call(sendAccountDeletion);
    yield put(user.handleUserInfoDeleteSuccessAction());
    yield put(user.clearModifyUserAction());
    yield put(handleCleanUpAction());
    // `clearMemberDataAndOpenMyPage` cancels all sagas, even this one. So no `yield` may follow it.
    yield call(() => {
      clearMemberDataAndOpenMyPage();
      if (isDeleted) Toast.show('회원 탈퇴가 완료되었습니다.');
      // `clearMemberDataAndOpenMyPage` also closes all popups. So show the next popup a moment later.
      else setTimeout(() => Popup.show(MAYBE_DELETED_POPUP));
    });
  } catch (failure) {
    const { status, data } = getRefusal(failure) ?? {};
    yield put(user.handleUserInfoDeleteFailureAction({ state: status, error_code: data?.error_code }));
    yield put(handleModalCloseAction('isDeleteAccountShow'));
    yield put(user.handleUserInfoDeleteClearAction());
    showFailure(failure, getRefusalMessage);
  }
}

const isAccountEditClosing = user.clearModifyUserAction.match;

/** True if the form for a new password closes. It then clears the typed password. */
const isPasswordFormClosing = (action: Action) =>
  isAccountEditClosing(action) || (user.setModifyUserAction.match(action) && action.payload.password === '');

const isNicknameChanging = (action: Action) =>
  isAccountEditClosing(action) || (user.setModifyUserAction.match(action) && 'nickname' in action.payload);

const loadBookmarkedCars = createLoadSaga(
  fetchBookmarkedCarData,
  user.handleBookmarkedCarDataSuccessAction,
  user.handleBookmarkedCarDataFailureAction,
);

const loadInterestPreview = createLoadSaga(
  async () => (await api.fetchInterestedCarPreviewData()).data ?? {},
  user.handleInterestedCarPreviewDataSuccessAction,
  user.handleInterestedCarPreviewDataFailureAction,
);

/** Runs a worker for each action that edits the account or loads the bookmarked cars. */
export function* userSaga() {
  yield takeLatest(user.handleUserInfoDataLoadAction, cancelOnAction(isAccountEditClosing, loadProfile));
  yield takeLatest(
    user.handleVerifyPasswordRequestAction,
    cancelOnAction(isPasswordFormClosing, verifyPassword),
  );
  // `takeUnlessRunning` ignores the second tap of a double tap. The server would refuse a second request, and the user
  // would see an error.
  yield takeUnlessRunning(user.handleModifyPasswordRequestAction, modifyPassword);
  yield takeUnlessRunning(user.handleUserInfoDeleteRequestAction, deleteAccount);
  yield takeUnlessRunning(user.hanldeModifyUserInfoRequestAction, saveProfile);
  yield takeUnlessRunning(
    user.handleDuplicateNicknameRequestAction,
    cancelOnAction(isNicknameChanging, checkNickname),
  );
  yield takeLatest(
    user.handleBookmarkedCarDataLoadAction,
    cancelOnAction(user.handleInterestedCarDataResetAction.match, loadBookmarkedCars),
  );
  yield takeLatest(user.handleInterestedCarPreviewDataLoadAction, loadInterestPreview);
}
