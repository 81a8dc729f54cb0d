import { loadLatest } from '@/core/state/load';

import { fetchCenterData, fetchCityData, fetchDistrictData, fetchElectricLocationList } from './locationApi';
import { locationSlice } from './locationSlice';

const { actions } = locationSlice;

/**
 * Loads the lists of `locationSlice`. Each call names the action that starts a load, the request, and the actions for
 * its success and its failure.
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
