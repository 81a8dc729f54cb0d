import { takeLatest } from 'redux-saga/effects';

import { load } from '@/core/state/load';

import {
  fetchBrandData,
  fetchCarBrandData,
  fetchCarGradeData,
  fetchCarModelData,
  fetchCarYearData,
  fetchElectricBrandData,
} from './carApi';
import {
  handleBrandDataFailureAction,
  handleBrandDataLoadAction,
  handleBrandDataSuccessAction,
  handleCarBrandDataFailureAction,
  handleCarBrandDataLoadAction,
  handleCarBrandDataSuccessAction,
  handleCarGradeDataFailureAction,
  handleCarGradeDataLoadAction,
  handleCarGradeDataSuccessAction,
  handleCarModelDataFailureAction,
  handleCarModelDataLoadAction,
  handleCarModelDataSuccessAction,
  handleCarYearDataFailureAction,
  handleCarYearDataLoadAction,
  handleCarYearDataSuccessAction,
  handleElectricBrandDataFailureAction,
  handleElectricBrandDataLoadAction,
  handleElectricBrandDataSuccessAction,
} from './carSlice';

export function* carSaga() {
  yield takeLatest(
    handleBrandDataLoadAction,
    load(fetchBrandData, handleBrandDataSuccessAction, handleBrandDataFailureAction),
  );
  yield takeLatest(
    handleElectricBrandDataLoadAction,
    load(fetchElectricBrandData, handleElectricBrandDataSuccessAction, handleElectricBrandDataFailureAction),
  );
  yield takeLatest(
    handleCarBrandDataLoadAction,
    load(fetchCarBrandData, handleCarBrandDataSuccessAction, handleCarBrandDataFailureAction),
  );
  yield takeLatest(
    handleCarModelDataLoadAction,
    load(fetchCarModelData, handleCarModelDataSuccessAction, handleCarModelDataFailureAction),
  );
  yield takeLatest(
    handleCarYearDataLoadAction,
    load(fetchCarYearData, handleCarYearDataSuccessAction, handleCarYearDataFailureAction),
  );
  yield takeLatest(
    handleCarGradeDataLoadAction,
    load(fetchCarGradeData, handleCarGradeDataSuccessAction, handleCarGradeDataFailureAction),
  );
}
