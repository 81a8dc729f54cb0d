import { takeLatest } from 'redux-saga/effects';

import { dataOf } from '@/core/api/requests';
import { load } from '@/core/state/load';

import {
  fetchElectricSearchResultData,
  fetchNonElectricSearchResultData,
  fetchSliderData,
} from './conditionSearchApi';
import {
  handleElectricSearchResultDataFailureAction,
  handleElectricSearchResultDataLoadAction,
  handleElectricSearchResultDataSuccessAction,
  handleElectricSliderDataFailureAction,
  handleElectricSliderDataLoadAction,
  handleElectricSliderDataSuccessAction,
  handleNonElectricSearchResultDataFailureAction,
  handleNonElectricSearchResultDataLoadAction,
  handleNonElectricSearchResultDataSuccessAction,
  handleNonElectricSliderDataFailureAction,
  handleNonElectricSliderDataLoadAction,
  handleNonElectricSliderDataSuccessAction,
} from './conditionSearchSlice';
import type { ConditionSearchQuery, ElectricConditionSearchQuery } from './types';

function recordOf<Data>(reply: { data?: { data?: Data | null } }): Data {
  const data = dataOf(reply);
  if (!data) throw new Error('The reply has no record.');
  return data;
}

export function* conditionSearchSaga() {
  yield takeLatest(
    handleNonElectricSearchResultDataLoadAction,
    load(
      (query: ConditionSearchQuery) => fetchNonElectricSearchResultData(query).then(recordOf),
      handleNonElectricSearchResultDataSuccessAction,
      handleNonElectricSearchResultDataFailureAction,
    ),
  );
  yield takeLatest(
    handleElectricSearchResultDataLoadAction,
    load(
      (query: ElectricConditionSearchQuery) => fetchElectricSearchResultData(query).then(recordOf),
      handleElectricSearchResultDataSuccessAction,
      handleElectricSearchResultDataFailureAction,
    ),
  );
  yield takeLatest(
    handleNonElectricSliderDataLoadAction,
    load(
      () => fetchSliderData({ mode: 'normal' }).then(recordOf),
      handleNonElectricSliderDataSuccessAction,
      handleNonElectricSliderDataFailureAction,
    ),
  );
  yield takeLatest(
    handleElectricSliderDataLoadAction,
    load(
      () => fetchSliderData({ mode: 'electric' }).then(recordOf),
      handleElectricSliderDataSuccessAction,
      handleElectricSliderDataFailureAction,
    ),
  );
}
