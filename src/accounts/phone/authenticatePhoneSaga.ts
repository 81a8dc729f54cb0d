import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';
import { takeUnlessRunning } from '@/core/state/takeUnlessRunning';

import * as phone from './authenticatePhoneSlice';
import { cancelOnAction } from '../cancelOnAction';

/** The workers are in `phoneWorkers.ts`, and come with the forms that verify a number. */
export function* authenticatePhoneSaga() {
  const worker = cancelOnAction(phone.clearPhoneDataAction.match, runLazyWorker);
  yield takeUnlessRunning(phone.requestAuthNumberAction, worker);
  yield takeUnlessRunning(phone.requestAuthenticateAction, worker);
  yield takeLatest(phone.requestAgainPhoneNumberAction, worker);
}
