import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';

import * as search from './conditionSearchSlice';

/**
 * Runs a worker for each action that requests data for the search by conditions. The workers are in `searchWorkers.ts`,
 * which is only loaded with the screens of the search.
 */
export function* conditionSearchSaga() {
  yield takeLatest(search.handleNonElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleNonElectricSliderDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSliderDataLoadAction, runLazyWorker);
}
