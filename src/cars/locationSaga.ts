import { takeLatestAndLoad } from '@/core/state/load';

import { fetchCenterData, fetchCityData, fetchDistrictData, fetchElectricLocationList } from './locationApi';
import { locationSlice } from './locationSlice';

const { actions } = locationSlice;

/**
 * Loads the lists of `locationSlice`. Each call names the action that starts a load, the request, and the actions for
 * its success and its failure.
 */
export function* locationSaga() {
  yield takeLatestAndLoad(actions.handleCityDataLoadAction, fetchCityData, [
    actions.handleCityDataSuccessAction,
    actions.handleCityDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleDistrictDataLoadAction, fetchDistrictData, [
    actions.handleDistrictDataSuccessAction,
    actions.handleDistrictDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleCenterDataLoadAction, fetchCenterData, [
    actions.handleCenterDataSuccessAction,
    actions.handleCenterDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleElectricLocationListLoadAction, fetchElectricLocationList, [
    actions.handleElectricLocationListSuccessAction,
    actions.handleElectricLocationListFailureAction,
  ]);
}
