import { takeLatest } from 'redux-saga/effects';

import { load, loadLatest } from '@/core/state/load';

import * as api from './brandSearchApi';
import { brandSearchSlice } from './brandSearchSlice';

const { actions } = brandSearchSlice;
const loadBrandAction = actions.handleBrandSearchDataLoadAction;
const loadElectricAction = actions.handleBrandSearchEvDataLoadAction;

const loadBrandPrices = load(
  api.fetchBrandSearchData,
  actions.handleBrandSearchDataSuccessAction,
  actions.handleBrandSearchDataFailureAction,
);
const loadElectricPrices = load(
  api.fetchBrandSearchEvData,
  actions.handleBrandSearchEvDataSuccessAction,
  actions.handleBrandSearchEvDataFaulureAction,
);

/** Sends the requests for the data of `BrandPriceMainScreen`. */
export function* brandSearchSaga() {
  // The two price lists share one loading flag and one error in the store. So a new request for either list replaces a
  // pending request for the other list.
  yield takeLatest(
    [loadBrandAction, loadElectricAction],
    (action: ReturnType<typeof loadBrandAction> | ReturnType<typeof loadElectricAction>) =>
      loadBrandAction.match(action) ? loadBrandPrices(action) : loadElectricPrices(action),
  );
  yield loadLatest(actions.handleBrandMonthlyNoticeLoadAction, api.fetchBrandMonthlyNotice, [
    actions.handleBrandMonthlyNoticeSuccessAction,
    actions.handleBrandMonthlyNoticeFailureAction,
  ]);
  yield loadLatest(actions.handlePopularBrandListLoadAction, api.fetchPopularBrandList, [
    actions.handlePopularBrandListSuccessAction,
    actions.handlePopularBrandListFailureAction,
  ]);
  yield loadLatest(actions.handlePopularEvBrandListLoadAction, api.fetchPopularEvBrandList, [
    actions.handlePopularEvBrandListSuccessAction,
    actions.handlePopularEvBrandListFailureAction,
  ]);
}
