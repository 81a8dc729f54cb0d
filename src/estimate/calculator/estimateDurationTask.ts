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

function toDurationTable(infos: BuyRequestInfo[]): CarDurationTable {
  const termsOf = (payType: number) => {
    const { monthly_pay, available_duration: terms } =
      infos.findLast((one) => one.pay_type === payType) ?? {};
    return monthly_pay && Array.isArray(terms) && terms.length > 0 ? terms : null;
  };
  const { RENT, LEASE } = BUY_TYPES_PARAMS;
  return [INSTALLMENT_TERMS, INSTALLMENT_TERMS, termsOf(RENT), termsOf(LEASE), []];
}

async function fetchDurationTable(grade: Pick<BuyRequestPrepare, 'id_cargrade'>): Promise<CarDurationTable> {
  const { infos } = (await fetchEstimateCaculatorDurationData(grade)).data;
  if (!Array.isArray(infos)) throw new Error('The reply has no infos.');
  return toDurationTable(infos);
}

export function* estimateDurationTask() {
  const loadTerms = load(fetchDurationTable, handleCarDurationSuccessAction, () =>
    handleCarDurationFailureAction(toDurationTable([])),
  );
  // A calculator that comes back has its own terms: those for the one above it come too late.
  yield takeLatest([handleCarDurationLoadAction, handleCalculatorReturnAction], function* (action) {
    if (handleCarDurationLoadAction.match(action)) yield* loadTerms(action);
  });
}
