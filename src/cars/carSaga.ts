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

/** The pickers walk their lists without looking at them first, so whatever is no list counts as a failure. */
function rowsOf<Row>(reply: { data?: { data?: Row[] } }): Row[] {
  const rows = dataOf(reply);
  if (!Array.isArray(rows)) throw new Error('The reply has no list.');
  return rows;
}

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
      (query: CarListQuery) => fetchCarBrandData(query).then(rowsOf),
      handleCarBrandDataSuccessAction,
      handleCarBrandDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCarModelDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarModelData(query).then(rowsOf),
      handleCarModelDataSuccessAction,
      handleCarModelDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCarYearDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarYearData(query).then(rowsOf),
      handleCarYearDataSuccessAction,
      handleCarYearDataFailureAction,
    ),
  );
  yield takeLatest(
    handleCarGradeDataLoadAction,
    load(
      (query: CarListQuery) => fetchCarGradeData(query).then(rowsOf),
      handleCarGradeDataSuccessAction,
      handleCarGradeDataFailureAction,
    ),
  );
}
