import { takeLatestAndLoad } from '@/core/state/load';

import { fetchCenterData, fetchCityData, fetchDistrictData, fetchElectricLocationList } from './locationApi';
import { locationSlice } from './locationSlice';

const { actions } = locationSlice;

/**
 * Sends the requests for the lists in `locationSlice`. Each entry has a load action, its request, and the two result
 * actions.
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
