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

// Loads and changes the user's settings for notifications. A request to change one setting replaces all of them on the
// server. So loads and changes run one after the other, and each change starts from the latest settings.

type SettingsOrNull = permission.PushSettings | null;

const FAILED = '에러가 발생했습니다.';

const selectPermission = (state: RootState) => state.permission;

/** Returns the settings with the correct value for news of the service. Returns null if they are already correct. */
function getCorrectedSettings(
  settings: permission.PushSettings,
  deviceId: string | undefined,
): SettingsOrNull {
  if (isWeb) return null;
  // Users switch off the news in the phone's own settings. So the server's setting must always be on if the device can
  // get pushes, which means that it has an ID.
  const correctValue = deviceId ? 'Y' : 'N';
  const wrongValue = deviceId ? 'N' : 'Y';
  return settings.all_recv_push === wrongValue ? { ...settings, all_recv_push: correctValue } : null;
}

/** Loads the settings into the store. */
function* loadPushSettings(deviceId: string | undefined): SagaIterator {
  try {
    const settings: permission.PushSettings = yield call(fetchPushData, deviceId);
    const corrected = getCorrectedSettings(settings, deviceId);
    if (corrected) yield put(permission.handlePushSetLoadAllAction(corrected)); // Sends them to the server.
    yield put(permission.handlePushDataSuccessAction(corrected ?? settings));
    // Wait for the server's answer. Otherwise the corrected settings could arrive after the user's next change, and
    // undo that change.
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

/** Switches one setting on or off. `shownSettings` are the settings that the user saw when tapping the switch. */
function* togglePushSetting(
  { targetKey, deviceId }: permission.PushToggle,
  shownSettings: SettingsOrNull,
): SagaIterator {
  try {
    if (!shownSettings) throw new Error('The settings have not been loaded.');
    const { pushData, pushError }: RootState['permission'] = yield select(selectPermission);
    // After a failure, `pushData` may be outdated. So load the settings again.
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
    // For an expired session, `showFailure` shows nothing, because most requests then open the login. This request
    // doesn't open it, so the user needs a message.
    if (getRefusal(thrown)) Toast.show(FAILED);
    else showFailure(thrown, FAILED);
  }
}

/** Runs the load or the change that `action` asks for, as soon as the previous one has ended. */
function* runAfterPrevious(previousTask: Task | undefined, action: UnknownAction): SagaIterator {
  // Read the settings before the wait: the user saw these when tapping the switch.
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
  // Sends the settings that `loadPushSettings` has corrected. The load waits for the answer to this request. So the
  // request must not wait for the end of the load, as other changes do.
  yield takeEvery(
    permission.handlePushSetLoadAllAction,
    createLoadSaga(
      requestPushSetting,
      permission.handlePushSetLoadAllSuccessAction,
      permission.handlePushSetLoadAllFailureAction,
    ),
  );

  // All loads and changes of the user run one after the other: each waits for `lastTask`.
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
