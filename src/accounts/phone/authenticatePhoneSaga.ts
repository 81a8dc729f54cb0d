import { takeLatest } from 'redux-saga/effects';

import { runLateWorker } from '@/core/state/lateWorkers';
import { takeOne } from '@/core/state/takeOne';

import * as phone from './authenticatePhoneSlice';
import { abandonOn } from '../abandonOn';

/** The workers are in `phoneWorkers.ts`, and come with the forms that verify a number. */
export function* authenticatePhoneSaga() {
  const worker = abandonOn(phone.clearPhoneDataAction.match, runLateWorker);
  yield takeOne(phone.requestAuthNumberAction, worker);
  yield takeOne(phone.requestAuthenticateAction, worker);
  yield takeLatest(phone.requestAgainPhoneNumberAction, worker);
}
