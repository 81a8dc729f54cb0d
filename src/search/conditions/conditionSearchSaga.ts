import { takeLatest } from 'redux-saga/effects';

import { runLateWorker } from '@/core/state/lateWorkers';

import * as search from './conditionSearchSlice';

/** The workers are in `searchWorkers.ts`, and come with the screens of the search. */
export function* conditionSearchSaga() {
  yield takeLatest(search.handleNonElectricSearchResultDataLoadAction, runLateWorker);
  yield takeLatest(search.handleElectricSearchResultDataLoadAction, runLateWorker);
  yield takeLatest(search.handleNonElectricSliderDataLoadAction, runLateWorker);
  yield takeLatest(search.handleElectricSliderDataLoadAction, runLateWorker);
}
