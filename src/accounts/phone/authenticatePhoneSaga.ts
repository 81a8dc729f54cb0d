import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';

import * as phone from './authenticatePhoneSlice';
import { cancelOnAction } from '../cancelOnAction';

/** Starts the worker for each action that sends, verifies or cancels an SMS code. */
export function* authenticatePhoneSaga() {
  const isFormClosing = phone.clearPhoneDataAction.match;
  // `runLazyWorker` calls the function in `phoneWorkers.ts` that handles the action. The app loads that file only with
  // the first form that verifies a phone number.
  const worker = cancelOnAction(isFormClosing, runLazyWorker);
  yield takeUnlessRunning(phone.requestAuthNumberAction, worker);
  yield takeUnlessRunning(phone.requestAuthenticateAction, worker);
  yield takeLatest(phone.requestAgainPhoneNumberAction, worker);
}
