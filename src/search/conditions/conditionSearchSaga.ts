import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';

import * as search from './conditionSearchSlice';

/**
 * Handles the actions that request data for the search by conditions. The sagas that send the requests are in
 * `searchWorkers.ts`. That file is only loaded with the screens of the search.
 */
export function* conditionSearchSaga() {
  yield takeLatest(search.handleNonElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleNonElectricSliderDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSliderDataLoadAction, runLazyWorker);
}
