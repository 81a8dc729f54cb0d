import { takeLatest } from 'redux-saga/effects';

import { loadShown } from '@/core/state/load';

import * as api from './brandSearchApi';
import * as actions from './brandSearchSlice';

export function* brandSearchSaga() {
  yield takeLatest(
    actions.handleBrandSearchDataLoadAction,
    loadShown(
      api.fetchBrandSearchData,
      actions.handleBrandSearchDataSuccessAction,
      actions.handleBrandSearchDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleBrandSearchEvDataLoadAction,
    loadShown(
      api.fetchBrandSearchEvData,
      actions.handleBrandSearchEvDataSuccessAction,
      actions.handleBrandSearchEvDataFaulureAction,
    ),
  );
  yield takeLatest(
    actions.handleBrandMonthlyNoticeLoadAction,
    loadShown(
      api.fetchBrandMonthlyNotice,
      actions.handleBrandMonthlyNoticeSuccessAction,
      actions.handleBrandMonthlyNoticeFailureAction,
    ),
  );
  yield takeLatest(
    actions.handlePopularBrandListLoadAction,
    loadShown(
      api.fetchPopularBrandList,
      actions.handlePopularBrandListSuccessAction,
      actions.handlePopularBrandListFailureAction,
    ),
  );
  yield takeLatest(
    actions.handlePopularEvBrandListLoadAction,
    loadShown(
      api.fetchPopularEvBrandList,
      actions.handlePopularEvBrandListSuccessAction,
      actions.handlePopularEvBrandListFailureAction,
    ),
  );
}
