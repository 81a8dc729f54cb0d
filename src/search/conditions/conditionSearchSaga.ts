import { takeLatest } from 'redux-saga/effects';

import { runLazyWorker } from '@/core/state/lazyWorkers';

import * as search from './conditionSearchSlice';

/**
 * Handles the actions that request data for the search by conditions. `runLazyWorker` runs the saga for an action.
 * These sagas are in `searchWorkers.ts`, which the app loads only with the screens of the search.
 */
export function* conditionSearchSaga() {
  yield takeLatest(search.handleNonElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSearchResultDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleNonElectricSliderDataLoadAction, runLazyWorker);
  yield takeLatest(search.handleElectricSliderDataLoadAction, runLazyWorker);
}
