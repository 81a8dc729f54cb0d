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

// These are the settings for notifications. A request to change one of them replaces all of them on the server. So
// loads and changes run one after the other, and each change is based on the latest settings of the server.

type SettingsOrNull = permission.PushSettings | null;

const FAILED = '에러가 발생했습니다.';

const selectPermission = (state: RootState) => state.permission;

/**
 * Corrects the setting `all_recv_push`, which is for news of the service. Users switch these off in the phone's own
 * settings. So on the server, the setting always has to be on if the device has an ID to which pushes can be sent, and
 * off if not. Returns null if the setting is correct.
 */
function correctNewsSetting(settings: permission.PushSettings, deviceId: string | undefined): SettingsOrNull {
  if (isWeb) return null;
  const correctValue = deviceId ? 'Y' : 'N';
  const wrongValue = deviceId ? 'N' : 'Y';
  return settings.all_recv_push === wrongValue ? { ...settings, all_recv_push: correctValue } : null;
}

/** Loads the settings into the store. If one of them is wrong, this also sends the correction to the server. */
function* loadPushSettings(deviceId: string | undefined): SagaIterator {
  try {
    const settings: permission.PushSettings = yield call(fetchPushData, deviceId);
    const corrected = correctNewsSetting(settings, deviceId);
    if (corrected) yield put(permission.handlePushSetLoadAllAction(corrected));
    yield put(permission.handlePushDataSuccessAction(corrected ?? settings));
    // Wait until the correction is sent. Otherwise it could reach the server after the user's next change, and undo
    // that change.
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
 * Switches one setting on or off. `shownSettings` are the settings that the user saw when tapping the switch, so the
 * new value is the opposite of the one in there. The other settings don't change on the server.
 */
function* togglePushSetting(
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
    // If the session has expired, `showFailure` shows nothing, because other requests open the login then. This request
    // doesn't open the login, so the user needs a message.
    if (getRefusal(thrown)) Toast.show(FAILED);
    else showFailure(thrown, FAILED);
  }
}

/**
 * Waits until the previous load or change of the settings has ended, and then starts the load or change of `action`.
 */
function* runAfterPrevious(previousTask: Task | undefined, action: UnknownAction): SagaIterator {
  // Read the settings before waiting, because the user saw these when tapping the switch.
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

/** Runs all loads and changes of the settings, one after the other. */
function* watchPushSettings(): SagaIterator {
  yield takeEvery(
    permission.handlePushSetLoadAllAction,
    createLoadSaga(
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

/** When the user signs in or out, this cancels all pending loads and changes, and starts again for the new user. */
export function* permissionSaga(): SagaIterator {
  while (true) yield race([call(watchPushSettings), take(memberChangeAction)]);
}
