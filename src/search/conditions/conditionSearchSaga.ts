import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';

import * as search from './conditionSearchSlice';

/** The workers are in `searchWorkers.ts`, and come with the screens of the search. */
export function* conditionSearchSaga() {
  yield takeLatest(search.handleNonElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleNonElectricSliderDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSliderDataLoadAction, runLazyWorker);
}
