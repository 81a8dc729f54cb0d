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
      async (query: CenterQuery) => dataOf(await fetchCityData(query)) ?? {},
      handleCityDataSuccessAction,
      handleCityDataFailureAction,
    ),
  );
  yield takeLatest(
    handleDistrictDataLoadAction,
    load(
      async (query: CenterQuery) => dataOf(await fetchDistrictData(query)) ?? {},
      handleDistrictDataSuccessAction,
      handleDistrictDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCenterDataLoadAction,
    load(
      async (query: CenterQuery) => dataOf(await fetchCenterData(query)) ?? {},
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
