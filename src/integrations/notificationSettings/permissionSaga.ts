import type { UnknownAction } from '@reduxjs/toolkit';
import type { SagaIterator, Task } from 'redux-saga';
import { call, fork, join, put, race, select, take, takeEvery } from 'redux-saga/effects';

import { getRefusal, toRequestFailure } from '@/core/api/requestFailure';
import { sendChange } from '@/core/api/sending';
import { isWeb } from '@/core/config/platformFlags';
import { memberChangeAction } from '@/core/session/authSlice';
import { createLoadSaga } from '@/core/state/load';
import type { RootState } from '@/core/state/store';
import { showFailure } from '@/ui/overlays/showFailure';
import { Toast } from '@/ui/overlays/Toast';

import * as permission from './permissionSlice';
import { fetchPushData, requestPushSetting } from './pushSettingsApi';

// Loads and changes the user's settings for notifications. The server only accepts all settings together, even if
// only one has changed. Two changes at the same time would undo each other, so all loads and changes run one after
// the other.

type SettingsOrNull = permission.PushSettings | null;

const FAILED = '에러가 발생했습니다.';

const selectPermission = (state: RootState) => state.permission;

/**
 * The setting `all_recv_push` allows news of the service. It must be on for each device that can get pushes, and off
 * for all others. If it is wrong, returns the settings with the correct value. Otherwise returns null.
 */
function getCorrectedSettings(
  settings: permission.PushSettings,
  deviceId: string | undefined,
): SettingsOrNull {
  if (isWeb) return null;
  const canGetPushes = Boolean(deviceId);
  const correctValue = canGetPushes ? 'Y' : 'N';
  const wrongValue = canGetPushes ? 'N' : 'Y';
  return settings.all_recv_push === wrongValue ? { ...settings, all_recv_push: correctValue } : null;
}

/** Loads the settings from the server into the store. If they are wrong, also sends corrected ones to the server. */
function* loadPushSettings(deviceId: string | undefined): SagaIterator {
  try {
    const settings: permission.PushSettings = yield call(fetchPushData, deviceId);
    const corrected = getCorrectedSettings(settings, deviceId);
    // This action sends the corrected settings to the server, while the next one already shows them.
    if (corrected) yield put(permission.handlePushSetLoadAllAction(corrected));
    yield put(permission.handlePushDataSuccessAction(corrected ?? settings));
    // Wait until the server has answered. Otherwise the correction could undo the user's next change.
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
 * Switches one setting on or off, and keeps all others as they are on the server. `shownSettings` are the settings
 * that the user saw when tapping the switch: if the switch was on, the user wants it off.
 */
function* togglePushSetting(
  { targetKey, deviceId }: permission.PushToggle,
  shownSettings: SettingsOrNull,
): SagaIterator {
  try {
    if (!shownSettings) throw new Error('The settings have not been loaded.');
    const { pushData, pushError }: RootState['permission'] = yield select(selectPermission);
    // If the last request has failed, `pushData` may be outdated. So load the settings again.
    const latestSettings: permission.PushSettings = pushError
      ? yield call(fetchPushData, deviceId)
      : pushData;
    const newValue = shownSettings[targetKey] === 'Y' ? 'N' : 'Y';
    const changedSettings = { ...latestSettings, device_id: deviceId, [targetKey]: newValue };
    const storedSettings: permission.PushSettings = yield call(() =>
      sendChange(() => requestPushSetting(changedSettings)),
    );
    yield put(permission.handlePushSetSuccessAction(storedSettings));
  } catch (thrown) {
    const failure = toRequestFailure(thrown);
    yield put(permission.handlePushSetFailureAction(failure));
    // This action sets `pushError`, so that the next change loads the settings again.
    yield put(permission.handlePushDataFailureAction(failure));
    // If the session has expired, `showFailure` shows nothing, because the login usually opens then. After this request
    // it doesn't open, so show a message.
    if (getRefusal(thrown)) Toast.show(FAILED);
    else showFailure(thrown, FAILED);
  }
}

/** Loads the settings or changes one of them, depending on `action`. First waits until `previousTask` has ended. */
function* runAfterPrevious(previousTask: Task | undefined, action: UnknownAction): SagaIterator {
  // Read the settings now, because `previousTask` may change them. The user saw these when tapping the switch.
  const { pushData: shownSettings }: RootState['permission'] = yield select(selectPermission);
  const toggle = permission.handlePushSetLoadAction.match(action) ? action.payload : undefined;
  try {
    if (previousTask) yield join(previousTask);
    if (permission.handlePushDataLoadAction.match(action)) yield call(loadPushSettings, action.payload);
    if (toggle) yield call(togglePushSetting, toggle, shownSettings);
  } finally {
    toggle?.onDone?.();
  }
}

function* watchPushSettings(): SagaIterator {
  // Sends the settings that `loadPushSettings` has corrected. This can't wait in the queue below:
  // `loadPushSettings` only ends after the answer to this request.
  yield takeEvery(
    permission.handlePushSetLoadAllAction,
    createLoadSaga(
      requestPushSetting,
      permission.handlePushSetLoadAllSuccessAction,
      permission.handlePushSetLoadAllFailureAction,
    ),
  );

  // The queue: each load or change of the user waits until `lastTask` has ended.
  let lastTask: Task | undefined;
  while (true) {
    const action = yield take([permission.handlePushDataLoadAction, permission.handlePushSetLoadAction]);
    lastTask = yield fork(runAfterPrevious, lastTask, action);
  }
}

/** When the user signs in or out, this cancels all pending loads and changes, and starts again for the new user. */
export function* permissionSaga(): SagaIterator {
  while (true) yield race([call(watchPushSettings), take(memberChangeAction)]);
}
