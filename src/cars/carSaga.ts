import { loadLatest } from '@/core/state/load';

import {
  fetchBrandData,
  fetchCarBrandData,
  fetchCarGradeData,
  fetchCarModelData,
  fetchCarYearData,
  fetchElectricBrandData,
} from './carApi';
import { carSlice } from './carSlice';

const { actions } = carSlice;

/**
 * Sends the requests for the lists in `carSlice`. Each entry has a load action, its request, and the two result
 * actions.
 */
export function* carSaga() {
  yield loadLatest(actions.handleBrandDataLoadAction, fetchBrandData, [
    actions.handleBrandDataSuccessAction,
    actions.handleBrandDataFailureAction,
  ]);
  yield loadLatest(actions.handleElectricBrandDataLoadAction, fetchElectricBrandData, [
    actions.handleElectricBrandDataSuccessAction,
    actions.handleElectricBrandDataFailureAction,
  ]);
  yield loadLatest(actions.handleCarBrandDataLoadAction, fetchCarBrandData, [
    actions.handleCarBrandDataSuccessAction,
    actions.handleCarBrandDataFailureAction,
  ]);
  yield loadLatest(actions.handleCarModelDataLoadAction, fetchCarModelData, [
    actions.handleCarModelDataSuccessAction,
    actions.handleCarModelDataFailureAction,
  ]);
  yield loadLatest(actions.handleCarYearDataLoadAction, fetchCarYearData, [
    actions.handleCarYearDataSuccessAction,
    actions.handleCarYearDataFailureAction,
  ]);
  yield loadLatest(actions.handleCarGradeDataLoadAction, fetchCarGradeData, [
    actions.handleCarGradeDataSuccessAction,
    actions.handleCarGradeDataFailureAction,
  ]);
}
