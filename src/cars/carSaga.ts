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
 * Loads the lists of `carSlice`. Each call names the action that starts a load, the request, and the actions for its
 * success and its failure.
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
