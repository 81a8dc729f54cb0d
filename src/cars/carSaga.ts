/*
 * Connects the load actions of the car catalogue with their requests. The payload of a load action
 * becomes the argument of the request, and the outcome returns to the slice through the success or
 * the failure action. Each list is registered separately, so a newer load replaces an unfinished
 * one of the same list only.
 */
import { takeLatestAndLoad } from '@/core/state/load';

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
  yield takeLatestAndLoad(actions.handleBrandDataLoadAction, fetchBrandData, [
    actions.handleBrandDataSuccessAction,
    actions.handleBrandDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleElectricBrandDataLoadAction, fetchElectricBrandData, [
    actions.handleElectricBrandDataSuccessAction,
    actions.handleElectricBrandDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleCarBrandDataLoadAction, fetchCarBrandData, [
    actions.handleCarBrandDataSuccessAction,
    actions.handleCarBrandDataFailureAction,
  ]);
  // The brand ID becomes part of the path, so the action must contain it: `brandId: 2` requests
  // `car/model/2`. Model years need `modelId` in the same way, and grades need `yearId`.
  yield takeLatestAndLoad(actions.handleCarModelDataLoadAction, fetchCarModelData, [
    actions.handleCarModelDataSuccessAction,
    actions.handleCarModelDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleCarYearDataLoadAction, fetchCarYearData, [
    actions.handleCarYearDataSuccessAction,
    actions.handleCarYearDataFailureAction,
  ]);
  yield takeLatestAndLoad(actions.handleCarGradeDataLoadAction, fetchCarGradeData, [
    actions.handleCarGradeDataSuccessAction,
    actions.handleCarGradeDataFailureAction,
  ]);
}
