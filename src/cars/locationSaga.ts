import { takeLatest } from 'redux-saga/effects';

import { load, loadShown } from '@/core/state/load';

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

export function* locationSaga() {
  yield takeLatest(
    handleCityDataLoadAction,
    load(fetchCityData, handleCityDataSuccessAction, handleCityDataFailureAction),
  );
  yield takeLatest(
    handleDistrictDataLoadAction,
    load(fetchDistrictData, handleDistrictDataSuccessAction, handleDistrictDataFailureAction),
  );
  yield takeLatest(
    handleCenterDataLoadAction,
    load(fetchCenterData, handleCenterDataSuccessAction, handleCenterDataFailureAction),
  );
  yield takeLatest(
    handleElectricLocationListLoadAction,
    loadShown(
      fetchElectricLocationList,
      handleElectricLocationListSuccessAction,
      handleElectricLocationListFailureAction,
    ),
  );
}
