import type { UnknownAction } from '@reduxjs/toolkit';
import type { SagaIterator, Task } from 'redux-saga';
import { call, fork, join, put, race, select, take, takeEvery } from 'redux-saga/effects';

import { toRequestFailure } from '@/core/api/requestFailure';
import { isWeb } from '@/core/config/platformFlags';
import { memberChangeAction } from '@/core/session/authSlice';
import { load } from '@/core/state/load';
import type { RootState } from '@/core/state/store';

import * as permission from './permissionSlice';
import { fetchPushData, requestPushSetting } from './pushSettingsApi';

type Held = permission.PushSettings | null;

const selectPushData = (state: RootState) => state.permission.pushData;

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
    const data = permission.DEFAULT_PUSH_SETTINGS;
    yield put(permission.handlePushDataFailureAction({ data, err: toRequestFailure(failure) }));
  }
}

/** Asks for the opposite of what was `shown` at the tap. All other settings stay as the server has them. */
function* toggle({ targetKey, deviceId }: permission.PushToggle, shown: Held): SagaIterator {
  try {
    if (!shown) throw new Error('The settings have not been loaded.');
    const held: permission.PushSettings = yield select(selectPushData);
    const record: permission.PushSettings =
      held === permission.DEFAULT_PUSH_SETTINGS ? yield call(fetchPushData, deviceId) : held;
    const body = { ...record, device_id: deviceId, [targetKey]: shown[targetKey] === 'Y' ? 'N' : 'Y' };
    yield put(permission.handlePushSetSuccessAction(yield call(requestPushSetting, body)));
  } catch (failure) {
    yield put(permission.handlePushSetFailureAction(toRequestFailure(failure)));
  }
}

function* inTurn(previous: Task | undefined, action: UnknownAction): SagaIterator {
  const shown: Held = yield select(selectPushData);
  if (previous) yield join(previous);
  if (permission.handlePushDataLoadAction.match(action)) yield call(loadSettings, action.payload);
  if (permission.handlePushSetLoadAction.match(action)) yield call(toggle, action.payload, shown);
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
