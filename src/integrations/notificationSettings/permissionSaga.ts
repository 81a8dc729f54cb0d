import type { UnknownAction } from '@reduxjs/toolkit';
import type { SagaIterator, Task } from 'redux-saga';
import { call, fork, join, put, race, select, take, takeEvery } from 'redux-saga/effects';

import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { isWeb } from '@/core/config/platformFlags';
import { memberChangeAction } from '@/core/session/authSlice';
import { load } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

import * as permission from './permissionSlice';
import { fetchPushData, requestPushSetting } from './pushSettingsApi';

// A request to change one setting replaces all settings on the server. So loads and changes run one after the other,
// and each change is based on the settings that the server has at that time.

type SettingsOrNull = permission.PushSettings | null;

const FAILED = '에러가 발생했습니다.';

const selectPermission = (state: RootState) => state.permission;

/**
 * `all_recv_push` is for the service's news, which users switch on and off in the phone's own settings. On the server
 * it has to be on if the device has an ID to which pushes can be sent, and off if not. Returns the corrected settings,
 * or null if they are correct.
 */
function correctSettings(settings: permission.PushSettings, deviceId: string | undefined): SettingsOrNull {
  if (isWeb) return null;
  const correctValue = deviceId ? 'Y' : 'N';
  const wrongValue = deviceId ? 'N' : 'Y';
  return settings.all_recv_push === wrongValue ? { ...settings, all_recv_push: correctValue } : null;
}

function* loadSettings(deviceId: string | undefined): SagaIterator {
  try {
    const settings: permission.PushSettings = yield call(fetchPushData, deviceId);
    const corrected = correctSettings(settings, deviceId);
    if (corrected) yield put(permission.handlePushSetLoadAllAction(corrected));
    yield put(permission.handlePushDataSuccessAction(corrected ?? settings));
    // Wait until the correction is sent. Otherwise it could reach the server after the user's next change, and undo
    // that.
    if (corrected) {
      yield take([
        permission.handlePushSetLoadAllSuccessAction,
        permission.handlePushSetLoadAllFailureAction,
      ]);
    }
  } catch (failure) {
    yield put(permission.handlePushDataFailureAction(toRequestFailure(failure)));
  }
}

/**
 * Switches one setting to the opposite of what the user saw, which is in `shownSettings`. The other settings don't
 * change on the server.
 */
function* toggleSetting(
  { targetKey, deviceId }: permission.PushToggle,
  shownSettings: SettingsOrNull,
): SagaIterator {
  try {
    if (!shownSettings) throw new Error('The settings have not been loaded.');
    const { pushData, pushError }: RootState['permission'] = yield select(selectPermission);
    // After a failure, `pushData` may be outdated.
    const latest: permission.PushSettings = pushError ? yield call(fetchPushData, deviceId) : pushData;
    const newValue = shownSettings[targetKey] === 'Y' ? 'N' : 'Y';
    const changed = { ...latest, device_id: deviceId, [targetKey]: newValue };
    const stored: permission.PushSettings = yield call(() => sendChange(() => requestPushSetting(changed)));
    yield put(permission.handlePushSetSuccessAction(stored));
  } catch (thrown) {
    const failure = toRequestFailure(thrown);
    yield put(permission.handlePushSetFailureAction(failure));
    // This sets `pushError`, so that the next change loads the settings first.
    yield put(permission.handlePushDataFailureAction(failure));
    // `showFailure` shows nothing for an expired session, because the login opens then. These requests don't open it.
    if (getRefusal(thrown)) Toast.show(FAILED);
    else showFailure(thrown, FAILED);
  }
}

/** Waits for the previous load or change of the settings, and then runs the one that `action` asks for. */
function* runAfterPrevious(previousTask: Task | undefined, action: UnknownAction): SagaIterator {
  // Read the settings before waiting: these are what the user saw when the switch was tapped.
  const { pushData: shownSettings }: RootState['permission'] = yield select(selectPermission);
  const toggle = permission.handlePushSetLoadAction.match(action) ? action.payload : undefined;
  try {
    if (previousTask) yield join(previousTask);
    if (permission.handlePushDataLoadAction.match(action)) yield call(loadSettings, action.payload);
    if (toggle) yield call(toggleSetting, toggle, shownSettings);
  } finally {
    toggle?.onDone?.();
  }
}

function* watchSettings(): SagaIterator {
  yield takeEvery(
    permission.handlePushSetLoadAllAction,
    load(
      requestPushSetting,
      permission.handlePushSetLoadAllSuccessAction,
      permission.handlePushSetLoadAllFailureAction,
    ),
  );
  let lastTask: Task | undefined;
  while (true) {
    const action = yield take([permission.handlePushDataLoadAction, permission.handlePushSetLoadAction]);
    lastTask = yield fork(runAfterPrevious, lastTask, action);
  }
}

/** Cancels all pending loads and changes when the user signs in or out, and starts again. */
export function* permissionSaga(): SagaIterator {
  while (true) yield race([call(watchSettings), take(memberChangeAction)]);
}
