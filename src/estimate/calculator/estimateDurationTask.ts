import { takeLatest } from 'redux-saga/effects';

import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { createLoadSaga } from '@/core/state/load';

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
 * Returns the terms of each buy type, in the order of `CALCULATOR_BUY_TYPES`. Instalments have the same terms for every
 * car. A car can be rented or leased only if the server sends a monthly payment for that buy type: without one, the
 * terms are null. Cash has no terms.
 */
function getTermsByBuyType(infos: BuyRequestInfo[]): CarDurationTable {
  const findTerms = (payType: number) => {
    const { monthly_pay, available_duration: terms } =
      infos.findLast((info) => info.pay_type === payType) ?? {};
    return monthly_pay && Array.isArray(terms) && terms.length > 0 ? terms : null;
  };
  const { RENT, LEASE } = BUY_TYPES_PARAMS;
  return [INSTALLMENT_TERMS, INSTALLMENT_TERMS, findTerms(RENT), findTerms(LEASE), []];
}

async function fetchTermsByBuyType(grade: Pick<BuyRequestPrepare, 'id_cargrade'>): Promise<CarDurationTable> {
  const { infos } = (await fetchEstimateCaculatorDurationData(grade)).data;
  if (!Array.isArray(infos)) throw new Error('The reply has no infos.');
  return getTermsByBuyType(infos);
}

/** Loads the terms that a car is offered with. */
export function* estimateDurationTask() {
  const loadTerms = createLoadSaga(fetchTermsByBuyType, handleCarDurationSuccessAction, () =>
    handleCarDurationFailureAction(getTermsByBuyType([])),
  );
  // `handleCalculatorReturnAction` restores the terms of a calculator that was covered by another one. No request is
  // needed then. But `takeLatest` watches this action too, so that it cancels a request of the other calculator. Its
  // result would replace the restored terms.
  yield takeLatest([handleCarDurationLoadAction, handleCalculatorReturnAction], function* (action) {
    if (handleCarDurationLoadAction.match(action)) yield* loadTerms(action);
  });
}
