import { loadLatestShown } from '@/core/state/load';

import * as api from './brandSearchApi';
import { brandSearchSlice } from './brandSearchSlice';

const { actions } = brandSearchSlice;

export function* brandSearchSaga() {
  yield loadLatestShown(actions.handleBrandSearchDataLoadAction, api.fetchBrandSearchData, [
    actions.handleBrandSearchDataSuccessAction,
    actions.handleBrandSearchDataFailureAction,
  ]);
  yield loadLatestShown(actions.handleBrandSearchEvDataLoadAction, api.fetchBrandSearchEvData, [
    actions.handleBrandSearchEvDataSuccessAction,
    actions.handleBrandSearchEvDataFaulureAction,
  ]);
  yield loadLatestShown(actions.handleBrandMonthlyNoticeLoadAction, api.fetchBrandMonthlyNotice, [
    actions.handleBrandMonthlyNoticeSuccessAction,
    actions.handleBrandMonthlyNoticeFailureAction,
  ]);
  yield loadLatestShown(actions.handlePopularBrandListLoadAction, api.fetchPopularBrandList, [
    actions.handlePopularBrandListSuccessAction,
    actions.handlePopularBrandListFailureAction,
  ]);
  yield loadLatestShown(actions.handlePopularEvBrandListLoadAction, api.fetchPopularEvBrandList, [
    actions.handlePopularEvBrandListSuccessAction,
    actions.handlePopularEvBrandListFailureAction,
  ]);
}
