import { useEffect, useState, type ReactNode } from 'react';

import { sendLogEvent } from '@/core/analytics/eventLog';
import type { MyCarPriceForm } from '@/core/navigation/routeParams';
import { deepComparison } from '@/core/utils';

import { startLookup, type LookupInputs } from './startLookup';
import { view_events } from '../eventDescriptors';
import { MyCarPriceContext } from '../MyCarPriceContext';
import { changeToPriceUnit, priceConverter } from '../prices';
import { dummyData, isForm, createCarWithoutPrices } from '../records';
import type { MyCarPriceRecord } from '../types';

/**
 * Returns the inputs with the changes. If they are the same as before, returns the same object, which starts no lookup.
 */
function mergeInputs(inputs: LookupInputs, changes: Partial<MyCarPriceForm>): LookupInputs {
  const { licensePlate, userName, distance } = changes;
  // Empty fields are ignored.
  const updatedInputs = {
    plate: licensePlate || inputs.plate,
    company: userName || inputs.company,
    mileage: distance ? String(distance).replaceAll(',', '') : inputs.mileage,
  };
  return deepComparison(updatedInputs, inputs) ? inputs : updatedInputs;
}

/** Logs that the result was opened. Private cars and cars of companies have different events. */
function sendViewEvent({ isPrivately }: MyCarPriceForm): void {
  const event = isPrivately
    ? view_events['viewMycarPriceResult개인 차량 시세 결과']
    : view_events['viewMycarPriceResult리스 또는 법인 시세 결과'];
  const { eventName, eventData } = event.payload;
  sendLogEvent({ braze: eventName }, { braze: { ...eventData } });
}

type Props = { form: MyCarPriceForm; children: ReactNode };

/**
 * Looks up the prices of the car, and provides them to the sections of the result screen.
 *
 * An effect starts a lookup whenever `inputs` is a new object. So a copy of the same inputs repeats the lookup.
 */
export function MyCarPriceProvider({ form, children }: Props) {
  const [inputs, setInputs] = useState<LookupInputs>({ plate: '', company: '', mileage: '' });
  /** The last lookup without prices: the server knows none for the car ('none'), or the request has failed. */
  const [failedLookup, setFailedLookup] = useState<{ inputs: LookupInputs; reason: 'none' | 'failed' }>();
  const [appliedForm, setAppliedForm] = useState<MyCarPriceForm>();
  const [carGrades, setCarGrades] = useState<MyCarPriceRecord[]>([]);
  const [currentCar, setCurrentCar] = useState(dummyData[0]);

  /**
   * Looks up the prices with changed inputs, such as another mileage. With unchanged inputs, this repeats the last lookup
   * only if that has found no prices.
   */
  const fetchData = (changes: Partial<MyCarPriceForm>) =>
    setInputs((currentInputs) => {
      const updatedInputs = mergeInputs(currentInputs, changes);
      const haveSameInputsFailed = updatedInputs === failedLookup?.inputs;
      // A copy counts as new inputs, so it starts a lookup.
      return haveSameInputsFailed ? { ...updatedInputs } : updatedInputs;
    });

  const hasNewForm = form !== appliedForm;
  if (hasNewForm) {
    setAppliedForm(form);
    if (isForm(form)) fetchData(form);
  }

  useEffect(() => {
    if (isForm(form)) sendViewEvent(form);
  }, [form]);

  useEffect(() => {
    const { plate, company, mileage } = inputs;
    const isEmpty = !plate && !company && !mileage;
    if (isEmpty) return;
    return startLookup(inputs, {
      onGrades: (grades) => {
        setCarGrades(grades);
        setCurrentCar(grades[0]!);
      },
      onNone: () => setFailedLookup({ inputs, reason: 'none' }),
      onFailure: () => setFailedLookup({ inputs, reason: 'failed' }),
    });
  }, [inputs]);

  function getPriceState() {
    if (carGrades.length > 0) return 'known';
    const hasLookupFailed = failedLookup?.inputs === inputs;
    return hasLookupFailed ? failedLookup.reason : 'loading';
  }

  const priceState = getPriceState();
  const hasNoPrices = priceState === 'none' || priceState === 'failed';
  const data = {
    carGrades,
    currentCar: hasNoPrices ? createCarWithoutPrices(inputs.plate, inputs.mileage) : currentCar,
    setCurrentCar,
    priceConverter,
    changeToPriceUnit,
    fetchData,
    priceState,
    lookUpAgain: () => setInputs({ ...inputs }),
  } as const;
  return <MyCarPriceContext value={data}>{children}</MyCarPriceContext>;
}
