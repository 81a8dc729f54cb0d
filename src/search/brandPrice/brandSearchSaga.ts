import { takeLatest } from 'redux-saga/effects';

import { createLoadSaga, takeLatestAndLoad } from '@/core/state/load';

import * as api from './brandSearchApi';
import { brandSearchSlice } from './brandSearchSlice';

const { actions } = brandSearchSlice;
const loadBrandAction = actions.handleBrandSearchDataLoadAction;
const loadElectricAction = actions.handleBrandSearchEvDataLoadAction;

const loadBrandPrices = createLoadSaga(
  api.fetchBrandSearchData,
  actions.handleBrandSearchDataSuccessAction,
  actions.handleBrandSearchDataFailureAction,
);
const loadElectricPrices = createLoadSaga(
  api.fetchBrandSearchEvData,
  actions.handleBrandSearchEvDataSuccessAction,
  actions.handleBrandSearchEvDataFaulureAction,
);

/** Sends the requests for the data of `BrandPriceMainScreen`. */
export function* brandSearchSaga() {
  // Both price lists use the same loading flag and error in the store. So a new request for one list cancels a running
  // request for the other.
  yield takeLatest(
    [loadBrandAction, loadElectricAction],
    (action: ReturnType<typeof loadBrandAction> | ReturnType<typeof loadElectricAction>) =>
      loadBrandAction.match(action) ? loadBrandPrices(action) : loadElectricPrices(action),
  );
  yield takeLatestAndLoad(actions.handleBrandMonthlyNoticeLoadAction, api.fetchBrandMonthlyNotice, [
    actions.handleBrandMonthlyNoticeSuccessAction,
    actions.handleBrandMonthlyNoticeFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handlePopularBrandListLoadAction, api.fetchPopularBrandList, [
    actions.handlePopularBrandListSuccessAction,
    actions.handlePopularBrandListFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handlePopularEvBrandListLoadAction, api.fetchPopularEvBrandList, [
    actions.handlePopularEvBrandListSuccessAction,
    actions.handlePopularEvBrandListFailureAction,
  ]);
}
