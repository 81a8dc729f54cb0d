import { takeLatest } from 'redux-saga/effects';

import { load } from '@/core/state/load';

import * as api from './brandSearchApi';
import * as actions from './brandSearchSlice';

export function* brandSearchSaga() {
  yield takeLatest(
    actions.handleBrandSearchDataLoadAction,
    load(
      api.fetchBrandSearchData,
      actions.handleBrandSearchDataSuccessAction,
      actions.handleBrandSearchDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleBrandSearchEvDataLoadAction,
    load(
      api.fetchBrandSearchEvData,
      actions.handleBrandSearchEvDataSuccessAction,
      actions.handleBrandSearchEvDataFaulureAction,
    ),
  );
  yield takeLatest(
    actions.handleBrandMonthlyNoticeLoadAction,
    load(
      api.fetchBrandMonthlyNotice,
      actions.handleBrandMonthlyNoticeSuccessAction,
      actions.handleBrandMonthlyNoticeFailureAction,
    ),
  );
  yield takeLatest(
    actions.handlePopularBrandListLoadAction,
    load(
      api.fetchPopularBrandList,
      actions.handlePopularBrandListSuccessAction,
      actions.handlePopularBrandListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handlePopularEvBrandListLoadAction,
    load(
      api.fetchPopularEvBrandList,
      actions.handlePopularEvBrandListSuccessAction,
      actions.handlePopularEvBrandListFailureAction,
    ),
  );
}
