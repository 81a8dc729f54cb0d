import { takeLatest } from 'redux-saga/effects';

import { bareListOf, dataOf } from '@/core/api/requests';
import { load } from '@/core/state/load';

import { fetchCenterData, fetchCityData, fetchDistrictData, fetchElectricLocationList } from './locationApi';
import {
  handleCenterDataFailureAction,
  handleCenterDataLoadAction,
  handleCenterDataSuccessAction,
  handleCityDataFailureAction,
  handleCityDataLoadAction,
  handleCityDataSuccessAction,
  handleDistrictDataFailureAction,
  handleDistrictDataLoadAction,
  handleDistrictDataSuccessAction,
  handleElectricLocationListFailureAction,
  handleElectricLocationListLoadAction,
  handleElectricLocationListSuccessAction,
} from './locationSlice';
import type { CenterQuery } from './types';

export function* locationSaga() {
  yield takeLatest(
    handleCityDataLoadAction,
    load(
      (query: CenterQuery) => fetchCityData(query).then(dataOf),
      handleCityDataSuccessAction,
      handleCityDataFailureAction,
    ),
  );
  yield takeLatest(
    handleDistrictDataLoadAction,
    load(
      (query: CenterQuery) => fetchDistrictData(query).then(dataOf),
      handleDistrictDataSuccessAction,
      handleDistrictDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCenterDataLoadAction,
    load(
      (query: CenterQuery) => fetchCenterData(query).then(dataOf),
      handleCenterDataSuccessAction,
      handleCenterDataFailureAction,
    ),
  );

  // This reply is a bare list. A failed request has no body, and so leaves the list absent.
  yield takeLatest(
    handleElectricLocationListLoadAction,
    load(
      () => fetchElectricLocationList().then(bareListOf),
      handleElectricLocationListSuccessAction,
      handleElectricLocationListFailureAction,
    ),
  );
}
