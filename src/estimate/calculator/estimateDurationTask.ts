import { takeLatest } from 'redux-saga/effects';

import { BUY_TYPES_PARAMS } from '@/cars/buyTypes';
import { requireList } from '@/core/api/requests';
import { createLoadSaga } from '@/core/state/load';

import { fetchEstimateCaculatorDurationData } from './calculatorClient';
import {
  handleCalculatorReturnAction,
  handleCarDurationFailureAction,
  handleCarDurationLoadAction,
  handleCarDurationSuccessAction,
} from './estimateCalculatorSlice';
import type { BuyRequestInfo, BuyRequestPrepare, CarDurationTable } from './types';

// "Durations" are the lengths of a contract in months that the user can choose, such as 36 or 48 for a lease.

const INSTALLMENT_DURATIONS = [12, 24, 36, 48, 60];

/** Returns the durations for each buy type. Null if the car is not offered with this buy type. */
function getDurationsByBuyType(infos: BuyRequestInfo[]): CarDurationTable {
  /** Returns null if the car can't be rented or leased. The server then sends no monthly payment. */
  const findDurations = (payType: number) => {
    const { monthly_pay, available_duration: durations } =
      infos.findLast((info) => info.pay_type === payType) ?? {};
    return monthly_pay && durations?.length ? durations : null;
  };
  const { RENT, LEASE } = BUY_TYPES_PARAMS;
  // In the order of `CALCULATOR_BUY_TYPES`: card instalment, instalment, rent, lease, cash.
  return [INSTALLMENT_DURATIONS, INSTALLMENT_DURATIONS, findDurations(RENT), findDurations(LEASE), []];
}

async function fetchDurations(grade: Pick<BuyRequestPrepare, 'id_cargrade'>): Promise<CarDurationTable> {
  const { infos } = (await fetchEstimateCaculatorDurationData(grade)).data;
  return getDurationsByBuyType(requireList(infos));
}

/** The saga that loads for how many months a car can be leased, rented or paid by instalments. */
export function* estimateDurationTask() {
  const loadDurations = createLoadSaga(fetchDurations, handleCarDurationSuccessAction, () =>
    handleCarDurationFailureAction(getDurationsByBuyType([])),
  );
  yield takeLatest([handleCarDurationLoadAction, handleCalculatorReturnAction], function* (action) {
    if (handleCarDurationLoadAction.match(action)) yield* loadDurations(action);
    // `handleCalculatorReturnAction`: the user has returned from one calculator to another, whose durations are in the
    // store again. Nothing has to be loaded. The action is only listed above so that `takeLatest` cancels the request
    // of the other calculator. Otherwise its answer would replace these durations.
  });
}
