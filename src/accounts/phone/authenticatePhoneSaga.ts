import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';

import * as phone from './authenticatePhoneSlice';
import { cancelOnAction } from '../cancelOnAction';

/**
 * Runs the workers that send codes by SMS and verify them. The workers are in `phoneWorkers.ts`, which the app loads
 * only together with the first form that verifies a phone number. `runLazyWorker` finds the worker for each action.
 * When the form closes, the worker is cancelled.
 */
export function* authenticatePhoneSaga() {
  const isFormClosing = phone.clearPhoneDataAction.match;
  const worker = cancelOnAction(isFormClosing, runLazyWorker);
  yield takeUnlessRunning(phone.requestAuthNumberAction, worker);
  yield takeUnlessRunning(phone.requestAuthenticateAction, worker);
  yield takeLatest(phone.requestAgainPhoneNumberAction, worker);
}
