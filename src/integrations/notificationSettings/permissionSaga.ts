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

type Held = permission.PushSettings | null;

const FAILED = '에러가 발생했습니다.';

const selectPermission = (state: RootState) => state.permission;

/** The service's own news go to every installation that it can address: only the system's permission stops them. */
function correctionOf(record: permission.PushSettings, deviceId: string | undefined): Held {
  const [wrong, right] = deviceId ? (['N', 'Y'] as const) : (['Y', 'N'] as const);
  return !isWeb && record.all_recv_push === wrong ? { ...record, all_recv_push: right } : null;
}

function* loadSettings(deviceId: string | undefined): SagaIterator {
  try {
    const record: permission.PushSettings = yield call(fetchPushData, deviceId);
    const corrected = correctionOf(record, deviceId);
    if (corrected) yield put(permission.handlePushSetLoadAllAction(corrected));
    yield put(permission.handlePushDataSuccessAction(corrected ?? record));
    // The correction would undo a toggle that overtook it.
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

/** Asks for the opposite of what was `shown` at the tap. All other settings stay as the server has them. */
function* toggle({ targetKey, deviceId }: permission.PushToggle, shown: Held): SagaIterator {
  try {
    if (!shown) throw new Error('The settings have not been loaded.');
    const { pushData, pushError }: RootState['permission'] = yield select(selectPermission);
    const record: permission.PushSettings = pushError ? yield call(fetchPushData, deviceId) : pushData;
    const wanted = shown[targetKey] === 'Y' ? 'N' : 'Y';
    const change = { ...record, device_id: deviceId, [targetKey]: wanted };
    const stored: permission.PushSettings = yield call(() => sendChange(() => requestPushSetting(change)));
    yield put(permission.handlePushSetSuccessAction(stored));
  } catch (thrown) {
    const failure = toRequestFailure(thrown);
    yield put(permission.handlePushSetFailureAction(failure));
    // The next toggle reads first what the server has.
    yield put(permission.handlePushDataFailureAction(failure));
    // Here a refused session opens no login that would say it.
    if (getRefusal(thrown)) Toast.show(FAILED);
    else showFailure(thrown, FAILED);
  }
}

function* inTurn(previous: Task | undefined, action: UnknownAction): SagaIterator {
  const { pushData: shown }: RootState['permission'] = yield select(selectPermission);
  const toggled = permission.handlePushSetLoadAction.match(action) ? action.payload : undefined;
  try {
    if (previous) yield join(previous);
    if (permission.handlePushDataLoadAction.match(action)) yield call(loadSettings, action.payload);
    if (toggled) yield call(toggle, toggled, shown);
  } finally {
    toggled?.onDone?.();
  }
}

/** Every post replaces the whole record, so each load and toggle waits for the one before it. */
function* watchSettings(): SagaIterator {
  yield takeEvery(
    permission.handlePushSetLoadAllAction,
    load(
      requestPushSetting,
      permission.handlePushSetLoadAllSuccessAction,
      permission.handlePushSetLoadAllFailureAction,
    ),
  );
  let last: Task | undefined;
  while (true) {
    const action = yield take([permission.handlePushDataLoadAction, permission.handlePushSetLoadAction]);
    last = yield fork(inTurn, last, action);
  }
}

/** What one member has begun is dropped when the next one comes. */
export function* permissionSaga(): SagaIterator {
  while (true) yield race([call(watchSettings), take(memberChangeAction)]);
}
