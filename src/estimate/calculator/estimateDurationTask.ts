import { takeLatest } from 'redux-saga/effects';

import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { load } from '@/core/state/load';

import { fetchEstimateCaculatorDurationData } from './calculatorClient';
import {
  handleCalculatorReturnAction,
  handleCarDurationFailureAction,
  handleCarDurationLoadAction,
  handleCarDurationSuccessAction,
} from './estimateCalculatorSlice';
import type { BuyRequestInfo, BuyRequestPrepare, CarDurationTable } from './types';

const INSTALLMENT_TERMS = [12, 24, 36, 48, 60];

/**
 * Returns the terms for each `CalculatorBuyType`. Only those of a rent and a lease depend on the car. If the server
 * sends no monthly payment for one of these two, the car is not offered with it.
 */
function toDurationTable(infos: BuyRequestInfo[]): CarDurationTable {
  const findTerms = (payType: number) => {
    const { monthly_pay, available_duration: terms } =
      infos.findLast((info) => info.pay_type === payType) ?? {};
    return monthly_pay && Array.isArray(terms) && terms.length > 0 ? terms : null;
  };
  const { RENT, LEASE } = BUY_TYPES_PARAMS;
  return [INSTALLMENT_TERMS, INSTALLMENT_TERMS, findTerms(RENT), findTerms(LEASE), []];
}

async function fetchDurationTable(grade: Pick<BuyRequestPrepare, 'id_cargrade'>): Promise<CarDurationTable> {
  const { infos } = (await fetchEstimateCaculatorDurationData(grade)).data;
  if (!Array.isArray(infos)) throw new Error('The reply has no infos.');
  return toDurationTable(infos);
}

/** Loads the terms that a car is offered with. */
export function* estimateDurationTask() {
  const loadTerms = load(fetchDurationTable, handleCarDurationSuccessAction, () =>
    handleCarDurationFailureAction(toDurationTable([])),
  );
  // When a covered calculator is focused again, its own terms are restored. `takeLatest` then cancels the request of
  // the other calculator, whose result would replace them.
  yield takeLatest([handleCarDurationLoadAction, handleCalculatorReturnAction], function* (action) {
    if (handleCarDurationLoadAction.match(action)) yield* loadTerms(action);
  });
}
