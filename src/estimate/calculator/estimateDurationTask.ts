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

/** Returns for each buy type the terms in months that the user can choose. Null if the car is not offered with it. */
function getTermsByBuyType(infos: BuyRequestInfo[]): CarDurationTable {
  /** Without a monthly payment, the car can't be rented or leased. */
  const findTerms = (payType: number) => {
    const { monthly_pay, available_duration: terms } =
      infos.findLast((info) => info.pay_type === payType) ?? {};
    return monthly_pay && Array.isArray(terms) && terms.length > 0 ? terms : null;
  };
  const { RENT, LEASE } = BUY_TYPES_PARAMS;
  // In the order of `CALCULATOR_BUY_TYPES`: card instalment, instalment, rent, lease, cash.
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
  // When the user returns from another calculator, the terms are restored without a request. `takeLatest` then only has
  // to cancel the other calculator's request, because its result would replace the restored terms.
  yield takeLatest([handleCarDurationLoadAction, handleCalculatorReturnAction], function* (action) {
    if (handleCarDurationLoadAction.match(action)) yield* loadTerms(action);
  });
}
