import type { PayloadAction } from '@reduxjs/toolkit';
import { select, takeLatest } from 'redux-saga/effects';

import { createLoadSaga, takeLatestAndLoad } from '@/core/state/load';
import type { RootState } from '@/core/state/store';

import type { BodyType } from './popular/bodyTypes';
import { fetchBodyTypesViewMoreListData, fetchPriceRangeListData } from './recommendApi';
import {
  handleBodyTypesViewMoreListFailureAction,
  handleBodyTypesViewMoreListLoadAction,
  handleBodyTypesViewMoreListSuccessAction,
  handlePriceRangeListFailureAction,
  handlePriceRangeListLoadAction,
  handlePriceRangeListSuccessAction,
} from './recommendSlice';

/** Loads the popular cars for the monthly payment in the action. */
function* loadPriceRange(action: PayloadAction<number>) {
  // For each monthly payment, how the user wants to buy the car: by instalments, leasing or renting.
  const buyTypes: Record<number, number> | undefined = yield select(
    (state: RootState) => state.selectionList.buyType,
  );
  const requestCars = async (price: number) => ({
    key: price,
    data: await fetchPriceRangeListData({ price, buyType: buyTypes?.[price] }),
  });
  const loadCars = createLoadSaga(
    requestCars,
    handlePriceRangeListSuccessAction,
    handlePriceRangeListFailureAction,
  );
  yield* loadCars(action);
}

const requestBodyType = async ({ key, params }: BodyType) => ({
  key,
  data: await fetchBodyTypesViewMoreListData(params),
});

/** Loads the full lists of popular cars when a screen dispatches one of the two load actions. */
export function* recommendSaga() {
  yield takeLatest(handlePriceRangeListLoadAction, loadPriceRange);
  yield takeLatestAndLoad(handleBodyTypesViewMoreListLoadAction, requestBodyType, [
    handleBodyTypesViewMoreListSuccessAction,
    handleBodyTypesViewMoreListFailureAction,
  ]);
}
