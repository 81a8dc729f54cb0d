import { takeLatest } from 'redux-saga/effects';

import { loadShown } from '@/core/state/load';

import * as api from './conditionSearchApi';
import * as actions from './conditionSearchSlice';

export function* conditionSearchSaga() {
  yield takeLatest(
    actions.handleNonElectricSearchResultDataLoadAction,
    loadShown(
      api.fetchNonElectricSearchResultData,
      actions.handleNonElectricSearchResultDataSuccessAction,
      actions.handleNonElectricSearchResultDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleElectricSearchResultDataLoadAction,
    loadShown(
      api.fetchElectricSearchResultData,
      actions.handleElectricSearchResultDataSuccessAction,
      actions.handleElectricSearchResultDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleNonElectricSliderDataLoadAction,
    loadShown(
      () => api.fetchSliderData({ mode: 'normal' }),
      actions.handleNonElectricSliderDataSuccessAction,
      actions.handleNonElectricSliderDataFailureAction,
    ),
  );
  yield takeLatest(
    actions.handleElectricSliderDataLoadAction,
    loadShown(
      () => api.fetchSliderData({ mode: 'electric' }),
      actions.handleElectricSliderDataSuccessAction,
      actions.handleElectricSliderDataFailureAction,
    ),
  );
}
