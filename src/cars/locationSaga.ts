import { loadLatest } from '@/core/state/load';

import { fetchCenterData, fetchCityData, fetchDistrictData, fetchElectricLocationList } from './locationApi';
import { locationSlice } from './locationSlice';

const { actions } = locationSlice;

/**
 * Sends the requests for the lists in `locationSlice`. Each entry has a load action, its request, and the two result
 * actions.
 */
export function* locationSaga() {
  yield loadLatest(actions.handleCityDataLoadAction, fetchCityData, [
    actions.handleCityDataSuccessAction,
    actions.handleCityDataFailureAction,
  ]);
  yield loadLatest(actions.handleDistrictDataLoadAction, fetchDistrictData, [
    actions.handleDistrictDataSuccessAction,
    actions.handleDistrictDataFailureAction,
  ]);
  yield loadLatest(actions.handleCenterDataLoadAction, fetchCenterData, [
    actions.handleCenterDataSuccessAction,
    actions.handleCenterDataFailureAction,
  ]);
  yield loadLatest(actions.handleElectricLocationListLoadAction, fetchElectricLocationList, [
    actions.handleElectricLocationListSuccessAction,
    actions.handleElectricLocationListFailureAction,
  ]);
}
