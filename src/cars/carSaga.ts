import { takeLatest } from 'redux-saga/effects';

import { bareListOf, dataOf } from '@/core/api/requests';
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
import type { CarListQuery } from './types';

export function* carSaga() {
  // These two replies are bare lists. A failed request has no body, and so leaves the list absent.
  yield takeLatest(
    handleBrandDataLoadAction,
    load(() => fetchBrandData().then(bareListOf), handleBrandDataSuccessAction, handleBrandDataFailureAction),
  );
  yield takeLatest(
    handleElectricBrandDataLoadAction,
    load(
      () => fetchElectricBrandData().then(bareListOf),
      handleElectricBrandDataSuccessAction,
      handleElectricBrandDataFailureAction,
    ),
  );

  yield takeLatest(
    handleCarBrandDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarBrandData(query).then(dataOf),
      handleCarBrandDataSuccessAction,
      handleCarBrandDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCarModelDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarModelData(query).then(dataOf),
      handleCarModelDataSuccessAction,
      handleCarModelDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCarYearDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarYearData(query).then(dataOf),
      handleCarYearDataSuccessAction,
      handleCarYearDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCarGradeDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarGradeData(query).then(dataOf),
      handleCarGradeDataSuccessAction,
      handleCarGradeDataFailureAction,
    ),
  );
}
