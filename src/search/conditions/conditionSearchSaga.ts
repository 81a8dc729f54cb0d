import { takeLatest } from 'redux-saga/effects';

import { load } from '@/core/state/load';

import * as api from './conditionSearchApi';
import * as actions from './conditionSearchSlice';

export function* conditionSearchSaga() {
  yield takeLatest(
    actions.handleNonElectricSearchResultDataLoadAction,
    load(
      api.fetchNonElectricSearchResultData,
      actions.handleNonElectricSearchResultDataSuccessAction,
      actions.handleNonElectricSearchResultDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleElectricSearchResultDataLoadAction,
    load(
      api.fetchElectricSearchResultData,
      actions.handleElectricSearchResultDataSuccessAction,
      actions.handleElectricSearchResultDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleNonElectricSliderDataLoadAction,
    load(
      () => api.fetchSliderData({ mode: 'normal' }),
      actions.handleNonElectricSliderDataSuccessAction,
      actions.handleNonElectricSliderDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleElectricSliderDataLoadAction,
    load(
      () => api.fetchSliderData({ mode: 'electric' }),
      actions.handleElectricSliderDataSuccessAction,
      actions.handleElectricSliderDataFailureAction,
    ),
  );
}
