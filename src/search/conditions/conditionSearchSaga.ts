import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';

import * as search from './conditionSearchSlice';

/**
 * Starts the requests of the search. Their workers are in `searchWorkers.ts`, which is loaded with the search's
 * screens.
 */
export function* conditionSearchSaga() {
  yield takeLatest(search.handleNonElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleNonElectricSliderDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSliderDataLoadAction, runLazyWorker);
}
