import { takeLatest } from 'redux-saga/effects';

import { load, loadLatest } from '@/core/state/load';

import * as api from './brandSearchApi';
import { brandSearchSlice } from './brandSearchSlice';

const { actions } = brandSearchSlice;
const { handleBrandSearchDataLoadAction: startBrand, handleBrandSearchEvDataLoadAction: startElectric } =
  actions;

const loadBrand = load(
  api.fetchBrandSearchData,
  actions.handleBrandSearchDataSuccessAction,
  actions.handleBrandSearchDataFailureAction,
);
const loadElectric = load(
  api.fetchBrandSearchEvData,
  actions.handleBrandSearchEvDataSuccessAction,
  actions.handleBrandSearchEvDataFaulureAction,
);

export function* brandSearchSaga() {
  // The two price lists share one wait and one error, so only the answer to the last one counts.
  yield takeLatest(
    [startBrand, startElectric],
    (action: ReturnType<typeof startBrand> | ReturnType<typeof startElectric>) =>
      startBrand.match(action) ? loadBrand(action) : loadElectric(action),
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
